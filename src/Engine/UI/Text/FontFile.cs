using System.Buffers.Binary;

namespace Ironvale.Engine.UI;

/// <summary>Reads TrueType fonts: the glyphs of the characters, their widths and their outlines.</summary>
internal sealed class FontFile
{
    private readonly byte[] data;
    private readonly Dictionary<string, int> tables = [];
    private readonly Dictionary<int, int> glyphs = [];
    private readonly int wideGlyphs;
    private readonly bool longOffsets;

    public FontFile(byte[] data)
    {
        this.data = data;
        for (var i = 0; i < UInt16(4); i++)
        {
            var entry = 12 + i * 16;
            tables[System.Text.Encoding.ASCII.GetString(data, entry, 4)] = Int32(entry + 8);
        }
        UnitsPerEm = UInt16(tables["head"] + 18);
        longOffsets = UInt16(tables["head"] + 50) != 0;
        Ascent = Int16(tables["hhea"] + 4);
        Descent = -Int16(tables["hhea"] + 6);
        wideGlyphs = UInt16(tables["hhea"] + 34);
        ReadCharacters();
        Kerning = tables.TryGetValue("GPOS", out var positions) ? new FontKerning(this, positions) : null;
    }

    public int UnitsPerEm { get; }

    /// <summary>How far a line of text reaches above its baseline, in font units.</summary>
    public int Ascent { get; }

    /// <summary>How far a line of text reaches below its baseline, as a positive number of font units.</summary>
    public int Descent { get; }

    public FontKerning? Kerning { get; }

    /// <summary>The number of a character's glyph, or 0 if the font doesn't contain it.</summary>
    public int GlyphOf(int character) => glyphs.GetValueOrDefault(character);

    /// <summary>The width of a glyph including its spacing, in font units.</summary>
    public int AdvanceOf(int glyph) => UInt16(tables["hmtx"] + Math.Min(glyph, wideGlyphs - 1) * 4);

    /// <summary>The position of a glyph's outline in the file, and its length. The length is 0 for a space.</summary>
    public (int Offset, int Length) OutlineOf(int glyph)
    {
        var (from, to) = longOffsets
            ? (Int32(tables["loca"] + glyph * 4), Int32(tables["loca"] + glyph * 4 + 4))
            : (UInt16(tables["loca"] + glyph * 2) * 2, UInt16(tables["loca"] + glyph * 2 + 2) * 2);
        return (tables["glyf"] + from, to - from);
    }

    public byte Byte(int at) => data[at];
    public int Int16(int at) => BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(at));
    public int UInt16(int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));
    public int Int32(int at) => BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(at));

    private void ReadCharacters()
    {
        var cmap = tables["cmap"];
        for (var i = 0; i < UInt16(cmap + 2); i++)
        {
            var table = cmap + Int32(cmap + 4 + i * 8 + 4);
            if (UInt16(table) == 4)
                ReadSegments(table);
            else if (UInt16(table) == 12)
                ReadGroups(table);
        }
    }

    // Format 4: ranges of 16-bit characters, which are mapped by a difference or by a list of glyphs.
    private void ReadSegments(int table)
    {
        var bytes = UInt16(table + 6);
        var ends = table + 14;
        var starts = table + 16 + bytes;
        var differences = table + 16 + bytes * 2;
        var offsets = table + 16 + bytes * 3;
        for (var i = 0; i < bytes; i += 2)
        {
            var offset = UInt16(offsets + i);
            for (var c = UInt16(starts + i); c <= UInt16(ends + i) && c < 0xFFFF; c++)
            {
                var glyph = offset == 0 ? c : UInt16(offsets + i + offset + (c - UInt16(starts + i)) * 2);
                if (glyph != 0)
                    glyphs.TryAdd(c, glyph + UInt16(differences + i) & 0xFFFF);
            }
        }
    }

    // Format 12: ranges of 32-bit characters.
    private void ReadGroups(int table)
    {
        for (var i = 0; i < Int32(table + 12); i++)
        {
            var group = table + 16 + i * 12;
            for (int c = Int32(group), glyph = Int32(group + 8); c <= Int32(group + 4); c++, glyph++)
                glyphs.TryAdd(c, glyph);
        }
    }
}
