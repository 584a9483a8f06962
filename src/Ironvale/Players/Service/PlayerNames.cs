using System.Globalization;
using System.Text;

namespace Ironvale.Players;

/// <summary>
/// The rules for the names under which players sign in. They keep anybody from taking a name that looks like another player's.
/// </summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 16;

    // The most characters, marks included, that the game shows of a name in a match.
    private const int MostCharacters = 32;

    // Longer texts are no names. Some take very long to compare: each mark is put in order among its neighbours.
    private const int LongestText = 10 * MostCharacters;

    // Groups of letters that look the same, as capital or small letters. The first one stands for the others.
    private static readonly Dictionary<char, char> Twins = (
        from twins in (string[])
            [
                "IL1\u0131\u0196\u0399\u0406\u04C0", "O0\u039F\u041E", "A\u0391\u0410", "B\u0392\u0412", "C\u0421", "E\u0395\u0415",
                "H\u0397\u041D", "J\u0408", "K\u039A\u041A", "M\u039C\u041C", "N\u039D", "P\u03A1\u0420", "S\u0405", "T\u03A4\u0422",
                "X\u03A7\u0425", "Y\u03A5\u0423", "Z\u0396",
                // Chinese and Japanese.
                "\u4E00\u30FC", "\u4E8C\u30CB", "\u516B\u30CF", "\u529B\u30AB", "\u535C\u30C8", "\u53E3\u30ED",
                "\u5915\u30BF", "\u5DE5\u30A8", "\u3078\u30D8", "\u3079\u30D9", "\u307A\u30DA",
            ]
        from twin in twins[1..]
        select KeyValuePair.Create(twin, twins[0])).ToDictionary();

    private const string Signs = " -_.'";

    // Letters and marks that look like nothing.
    private const string Blanks = "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u2800\u3164\uFFA0";

    // Latin letters of some languages that stand among phonetic symbols. Many other symbols there look like ordinary letters.
    private const string FurtherLatin = "\u0253\u0254\u0256\u0257\u0259\u025B\u0263\u0272\u028B";

    private enum Alphabet { None, Latin, Greek, Cyrillic, EastAsian, Other }

    /// <summary>
    /// The name as other players see it, with a single ordinary space for each gap; null if a new player can't have it.
    /// </summary>
    public static string? Tidy(string name)
    {
        if (name.Length > LongestText || !IsText(name))
            return null;
        var tidy = Simplify(name);
        var length = new StringInfo(tidy).LengthInTextElements;
        return length is >= Shortest and <= Longest && tidy.Length <= MostCharacters && IsClear(tidy) ? tidy : null;
    }

    /// <summary>The text by which names are compared. It is the same for "Anna" and "ANNA".</summary>
    public static string KeyOf(string name) =>
        name.Length <= LongestText && IsText(name) ? Simplify(name).ToUpperInvariant() : name;

    /// <summary>
    /// The text that all names have in common that look like one with this key, such as "Bill" and "BiII". Gaps and signs don't
    /// matter either.
    /// </summary>
    public static string LookOf(string key) => string.Concat(key
        .Where(static letter => !Signs.Contains(letter))
        .Select(static letter => Twins.GetValueOrDefault(letter, letter)))
        .Replace("RN", "M", StringComparison.Ordinal).Replace("VV", "W", StringComparison.Ordinal);

    /// <summary>Replaces variants of letters, such as wide ones, by the ordinary ones.</summary>
    private static string Simplify(string name) => string.Join(
        ' ', name.Normalize(NormalizationForm.FormKC).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    /// <summary>Adds a number to a name, which is shortened if the game wouldn't show the number otherwise.</summary>
    public static string Number(string name, int number)
    {
        var room = MostCharacters - $" {number}".Length;
        if (name.Length > room)
            name = name[..(char.IsHighSurrogate(name[room - 1]) ? room - 1 : room)];
        return $"{name} {number}";
    }

    /// <summary>Removes everything that players don't see, so that only the visible letters distinguish names.</summary>
    public static string WithoutBlanks(string name) => string.Concat(name.EnumerateRunes()
        .Where(static rune => rune != Rune.ReplacementChar && (Rune.IsWhiteSpace(rune) || IsVisible(rune))));

    /// <summary>Whether the text has no half characters, with which it couldn't be normalised.</summary>
    private static bool IsText(string name) => !name.EnumerateRunes().Contains(Rune.ReplacementChar);

    private static bool IsVisible(Rune rune) => !Blanks.Contains(rune.ToString())
        && rune.Value is not (>= 0xFE00 and < 0xFE10 or >= 0xE0100 and < 0xE01F0)
        && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse
            or UnicodeCategory.OtherNotAssigned or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator
            or UnicodeCategory.ParagraphSeparator);

    /// <summary>
    /// Whether a name has only visible characters, and no letters of different alphabets that look the same. Chinese, Japanese and
    /// Korean players mix their letters with others, which look different.
    /// </summary>
    private static bool IsClear(string name)
    {
        var alphabets = new HashSet<Alphabet>();
        var before = default(Rune);
        foreach (var rune in name.EnumerateRunes())
        {
            var isAllowed = Rune.IsLetterOrDigit(rune)
                ? IsUsual(rune)
                : Signs.Contains(rune.ToString()) || IsNeededMark(rune, before);
            if (!isAllowed)
                return false;
            alphabets.Add(AlphabetOf(rune));
            before = rune;
        }
        alphabets.ExceptWith([Alphabet.None, Alphabet.EastAsian]);
        return alphabets.Count <= 1;
    }

    private static bool IsUsual(Rune rune) =>
        !Blanks.Contains(rune.ToString()) && (AlphabetOf(rune) != Alphabet.None || Rune.IsDigit(rune));

    /// <summary>
    /// Whether a mark belongs to the letter or mark before it. The other alphabets need none: their letters with accents are single
    /// characters after normalisation.
    /// </summary>
    private static bool IsNeededMark(Rune mark, Rune before) =>
        Rune.GetUnicodeCategory(mark) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
        && !Blanks.Contains(mark.ToString()) && AlphabetOf(mark) == Alphabet.Other && mark.Value >> 8 == before.Value >> 8;

    /// <summary>The alphabet of a letter, digit or mark; none for those that all use, and for letters that no name needs.</summary>
    private static Alphabet AlphabetOf(Rune rune) => rune.Value switch
    {
        < 0x80 => Rune.IsLetter(rune) ? Alphabet.Latin : Alphabet.None,
        >= 0xC0 and < 0x1C0 or >= 0x1C4 and < 0x250 or >= 0x1E00 and < 0x1F00 => Alphabet.Latin,
        >= 0x370 and < 0x400 or >= 0x1F00 and < 0x2000 => Alphabet.Greek,
        >= 0x400 and < 0x530 => Alphabet.Cyrillic,
        < 0x530 => FurtherLatin.Contains(rune.ToString()) ? Alphabet.Latin : Alphabet.None,
        // Phonetic symbols, and further letters of the three alphabets above that only old texts have.
        >= 0x1C80 and < 0x1C90 or >= 0x1D00 and < 0x1E00 or >= 0x2000 and < 0x2E80 or >= 0xA640 and < 0xA6A0
            or >= 0xA700 and < 0xA800 or >= 0xAB30 and < 0xAB70 or >= 0xFE00 and < 0xFF00 => Alphabet.None,
        >= 0x2E80 and < 0xA000 or >= 0xAC00 and < 0xD7B0 or >= 0x20000 and < 0x40000 => Alphabet.EastAsian,
        _ => Alphabet.Other,
    };
}
