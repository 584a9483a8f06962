using System.Globalization;
using System.Text;

namespace Ironvale.Players;

/// <summary>The rules for the names under which players sign in.</summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 16;

    // The most characters, marks included, that the game shows of a name in a match.
    private const int MostCharacters = 32;

    // Letters and symbols that look like nothing.
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>
    /// The name as other players see it, with a single ordinary space for each gap; null if it isn't allowed.
    /// </summary>
    public static string? Tidy(string name)
    {
        if (name.Length > 10 * MostCharacters || !IsText(name))
            return null;
        var tidy = string.Join(' ', name.Normalize().Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        var length = new StringInfo(tidy).LengthInTextElements;
        return length is >= Shortest and <= Longest && tidy.Length <= MostCharacters && tidy.EnumerateRunes().All(IsVisible)
            ? tidy
            : null;
    }

    /// <summary>The text by which names are compared. It is the same for "Anna" and "ANNA".</summary>
    public static string KeyOf(string name) => IsText(name)
        ? string.Join(' ', name.Normalize(NormalizationForm.FormKC).ToUpperInvariant()
            .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        : name;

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

    private static bool IsVisible(Rune rune) => rune.Value == ' ' || (!Blanks.Contains(rune.ToString())
        && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse
            or UnicodeCategory.OtherNotAssigned or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator
            or UnicodeCategory.ParagraphSeparator));
}
