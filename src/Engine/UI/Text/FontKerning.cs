/*
 * Looks up the kerning of a glyph pair in the font's position table. The constructor walks the
 * lookups once and keeps the offsets of the usable pair tables; Between then reads their data
 * straight from the font file on each call. A table's coverage decides whether it handles the left
 * glyph, and either a sorted pair list or a grid of glyph classes gives the correction.
 */
namespace Ironvale.Engine.UI;

/// <summary>Reads the corrections of the distances between neighbouring glyphs, such as in "AV".</summary>
internal sealed class FontKerning
{
    private readonly FontFile file;
    /// <summary>
    /// Absolute offsets in the font file, in lookup order, which matters because the first match
    /// wins.
    /// </summary>
    private readonly List<int> tables = [];

    /// <param name="file">The font file.</param>
    /// <param name="positions">The start of the font's table of glyph positions.</param>
    public FontKerning(FontFile file, int positions)
    {
        this.file = file;
        var lookups = positions + file.UInt16(positions + 8);
        for (var i = 0; i < file.UInt16(lookups); i++)
        {
            var lookup = lookups + file.UInt16(lookups + 2 + i * 2);
            const int pairs = 2;
            if (file.UInt16(lookup) != pairs)
                continue;
            for (var k = 0; k < file.UInt16(lookup + 4); k++)
            {
                var table = lookup + file.UInt16(lookup + 6 + k * 2);
                // Only tables that change just the width of the first glyph are used.
                if (file.UInt16(table + 4) == 4 && file.UInt16(table + 6) == 0)
                    tables.Add(table);
            }
        }
    }

    /// <summary>The correction for two glyphs, in font units. The first table that contains the pair applies.</summary>
    public int Between(int left, int right)
    {
        foreach (var table in tables)
        {
            var covered = CoverageOf(table + file.UInt16(table + 2), left);
            if (covered < 0)
                continue;
            // A class table has an answer for any right glyph, so even a correction of 0 ends the
            // search here. A pair list without the right glyph lets the next table try.
            if (file.UInt16(table) == 2)
                return BetweenClasses(table, left, right);
            if (FindPair(table + file.UInt16(table + 10 + covered * 2), right) is { } found)
                return found;
        }
        return 0;
    }

    /// <summary>
    /// Binary search over 4-byte records, glyph then correction, sorted by glyph. That size holds
    /// only because the constructor admits no tables with other values.
    /// </summary>
    private int? FindPair(int set, int right)
    {
        var low = 0;
        var high = file.UInt16(set) - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var pair = set + 2 + middle * 4;
            var glyph = file.UInt16(pair);
            if (glyph == right)
                return file.Int16(pair + 2);
            if (glyph < right)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return null;
    }

    /// <summary>
    /// The grid has one row per left class. With 5 right classes, classes 2 and 3 give cell 2 * 5 +
    /// 3 = 13, so the value is 26 bytes after the grid's start.
    /// </summary>
    private int BetweenClasses(int table, int left, int right)
    {
        var first = ClassOf(table + file.UInt16(table + 8), left);
        var second = ClassOf(table + file.UInt16(table + 10), right);
        return file.Int16(table + 16 + (first * file.UInt16(table + 14) + second) * 2);
    }

    /// <summary>
    /// Returns the glyph's coverage index, or -1. A range stores the index of its first glyph: if
    /// 10 to 20 starts at index 5, glyph 12 gives 7.
    /// </summary>
    private int CoverageOf(int table, int glyph)
    {
        var ranges = file.UInt16(table) == 2;
        var low = 0;
        var high = file.UInt16(table + 2) - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var entry = table + 4 + middle * (ranges ? 6 : 2);
            var from = file.UInt16(entry);
            var to = file.UInt16(entry + (ranges ? 2 : 0));
            if (glyph >= from && glyph <= to)
                return ranges ? file.UInt16(entry + 4) + glyph - from : middle;
            if (glyph > to)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return -1;
    }

    /// <summary>
    /// A glyph that is not listed belongs to class 0, which is a normal row or column of the grid.
    /// </summary>
    private int ClassOf(int table, int glyph)
    {
        if (file.UInt16(table) == 1)
        {
            var index = glyph - file.UInt16(table + 2);
            return index >= 0 && index < file.UInt16(table + 4) ? file.UInt16(table + 6 + index * 2) : 0;
        }
        var low = 0;
        var high = file.UInt16(table + 2) - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var range = table + 4 + middle * 6;
            if (glyph >= file.UInt16(range) && glyph <= file.UInt16(range + 2))
                return file.UInt16(range + 4);
            if (glyph > file.UInt16(range + 2))
                low = middle + 1;
            else
                high = middle - 1;
        }
        return 0;
    }
}
