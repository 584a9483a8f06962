using System.Reflection;

namespace Ironvale.Engine.UI;

/// <summary>
/// A weight of the text font. Icons are characters too; they look the same in every weight. Text can be measured without
/// a window.
/// </summary>
public sealed class FontFace
{
    public static readonly FontFace Regular = new("Inter-Regular");
    public static readonly FontFace SemiBold = new("Inter-SemiBold");
    public static readonly FontFace Bold = new("Inter-Bold");

    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "fonts");
    private static readonly Lazy<Dictionary<string, byte[]>> TextFonts = new(ReadTextFonts);
    private static readonly Lazy<Typeface> Icons = new(() =>
        new Typeface(File.ReadAllBytes(Path.Combine(Folder, "fa-solid-900.ttf"))));

    private readonly Lazy<Typeface> file;
    private readonly Dictionary<int, Glyph> glyphs = [];

    private FontFace(string name) => file = new Lazy<Typeface>(() => new Typeface(TextFonts.Value[name]));

    /// <summary>The height above the baseline, for a font size of 1.</summary>
    internal float Ascent => file.Value.Ascent / file.Value.UnitsPerEm;

    /// <summary>The depth below the baseline, for a font size of 1.</summary>
    internal float Descent => file.Value.Descent / file.Value.UnitsPerEm;

    /// <summary>Whether the fonts contain the character.</summary>
    public bool Has(int character) => GlyphOf(character).Number > 0;

    /// <summary>The glyph for a character; a box if the fonts don't contain it.</summary>
    internal Glyph GlyphOf(int character)
    {
        if (glyphs.TryGetValue(character, out var known))
            return known;
        var from = IsIcon(character) ? Icons.Value : file.Value;
        var number = from.GlyphOf(character);
        return glyphs[character] = new Glyph(from, character, number, (float)from.AdvanceOf(number) / from.UnitsPerEm);
    }

    /// <summary>
    /// The correction of the distance between two neighbouring glyphs, for a font size of 1; usually negative.
    /// </summary>
    internal float Kerning(in Glyph left, in Glyph right) =>
        left.Font is { } font && font == right.Font
            ? (float)font.KerningBetween(left.Character, right.Character) / font.UnitsPerEm
            : 0;

    private static bool IsIcon(int character) => character is >= 0xE000 and < 0xF900;

    // The file inter.bin is a .NET library that contains the fonts in one resource: a table of names, offsets and lengths,
    // followed by the font files.
    private static Dictionary<string, byte[]> ReadTextFonts()
    {
        var package = Assembly.Load(File.ReadAllBytes(Path.Combine(Folder, "inter.bin")));
        using var reader = new BinaryReader(package.GetManifestResourceStream("!AvaloniaResources")!);
        var start = 4 + reader.ReadInt32();
        reader.ReadInt32();
        var entries = new (string Name, int At, int Length)[reader.ReadInt32()];
        for (var i = 0; i < entries.Length; i++)
            entries[i] = (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        var files = new Dictionary<string, byte[]>();
        foreach (var (name, at, length) in entries)
        {
            reader.BaseStream.Position = start + at;
            files[Path.GetFileNameWithoutExtension(name)] = reader.ReadBytes(length);
        }
        return files;
    }
}

/// <summary>The shape of a character, and its width for a font size of 1.</summary>
internal readonly record struct Glyph(Typeface Font, int Character, ushort Number, float Advance);
