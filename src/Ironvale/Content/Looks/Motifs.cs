/*
 * Pairs the name of each sticker with a function that paints it, in coordinates from 0 to 1 with y
 * pointing down. Stickers puts the whole list into its atlas, while Picture paints a single entry
 * for menus. Simple motifs are painted within the list, and the private methods hold those that
 * need a loop.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Looks;

/// <summary>The pictures of all stickers. To add a sticker, paint it here and list it in "Catalogue/stickers.json".</summary>
public static class Motifs
{
    private static readonly Color White = Color.White;
    private static readonly Color Ink = Color.FromRgb(0x2A2C30);
    private static readonly Color Red = Color.FromRgb(0xD8412F);
    private static readonly Color Yellow = Color.FromRgb(0xF5C63C);
    private static readonly Color Blue = Color.FromRgb(0x2C5FA8);
    private static readonly Color Green = Color.FromRgb(0x2F8F4E);

    /// <summary>
    /// Later shapes cover earlier ones, so their order matters. The roundel, for example, paints
    /// discs of radius 0.48, 0.33 and 0.17 from the largest to the smallest, which leaves two rings
    /// around the red centre.
    /// </summary>
    public static readonly (string Name, Action<Painter> Paint)[] All =
    [
        ("Star", static painter => painter.Star(new(0.5f, 0.53f), 0.48f, 5, White)),
        ("Arrows", static painter => Arrows(painter)),
        ("Sights", static painter => Sights(painter)),
        ("Roundel", static painter =>
            painter.Disc(new(0.5f), 0.48f, Blue).Disc(new(0.5f), 0.33f, White).Disc(new(0.5f), 0.17f, Red)),
        ("Lightning", static painter => painter.Polygon(
            Yellow, new(0.62f, 0.03f), new(0.2f, 0.56f), new(0.46f, 0.56f), new(0.36f, 0.97f), new(0.8f, 0.4f),
            new(0.54f, 0.4f))),
        ("Heart", static painter => painter.Disc(new(0.31f, 0.34f), 0.23f, Red).Disc(new(0.69f, 0.34f), 0.23f, Red)
            .Polygon(Red, new(0.11f, 0.45f), new(0.5f, 0.25f), new(0.89f, 0.45f), new(0.5f, 0.92f))),
        ("Warning", static painter => painter.Polygon(Ink, new(0.5f, 0.04f), new(0.98f, 0.92f), new(0.02f, 0.92f))
            .Polygon(Yellow, new(0.5f, 0.17f), new(0.87f, 0.85f), new(0.13f, 0.85f))
            .Line(new(0.5f, 0.42f), new(0.5f, 0.62f), 0.1f, Ink).Disc(new(0.5f, 0.75f), 0.055f, Ink)),
        ("Brazil", static painter => Flag(painter, false, Green)
            .Polygon(Yellow, new(0.5f, 0.26f), new(0.92f, 0.5f), new(0.5f, 0.74f), new(0.08f, 0.5f))
            .Disc(new(0.5f), 0.13f, Blue)),
        ("Japan", static painter => Flag(painter, false, White).Disc(new(0.5f), 0.18f, Red)),
        ("Germany", static painter => Flag(painter, false, Ink, Red, Yellow)),
        ("France", static painter => Flag(painter, true, Blue, White, Red)),
        ("Italy", static painter => Flag(painter, true, Green, White, Red)),
        ("Ukraine", static painter => Flag(painter, false, Blue, Yellow)),
    ];

    /// <summary>Returns the picture of a sticker for menus, or null for an unknown name.</summary>
    public static Texture? Picture(string name)
    {
        // The entries are value tuples, so a failed search returns one with null fields instead of
        // null. That is why the next line tests Paint. Names must match exactly, including case,
        // and each call with a known name makes a new texture.
        var motif = Array.Find(All, motif => motif.Name == name);
        return motif.Paint is null ? null : new Texture($"sticker {name}", 128, 128, motif.Paint);
    }

    private static void Arrows(Painter painter)
    {
        // Three chevrons that point up, with their tips at y = 0.1, 0.37 and 0.64. The arms of the
        // lowest end at 0.88, still within the picture.
        for (var i = 0; i < 3; i++)
        {
            var tip = new Vector2(0.5f, 0.1f + i * 0.27f);
            painter.Line(tip, tip + new Vector2(-0.38f, 0.24f), 0.12f, White)
                .Line(tip, tip + new Vector2(0.38f, 0.24f), 0.12f, White);
        }
    }

    private static void Sights(Painter painter)
    {
        painter.Ring(new(0.5f), 0.32f, 0.08f, White).Disc(new(0.5f), 0.07f, White);
        for (var i = 0; i < 4; i++)
        {
            // Gives left, up, right and down for i = 0 to 3: (-1, 0), (0, -1), (1, 0) and (0, 1).
            // Each line runs from 0.2 to 0.45 from the centre and so crosses the ring at 0.32.
            var outwards = new Vector2(i % 2 == 0 ? i - 1 : 0, i % 2 == 0 ? 0 : i - 2);
            painter.Line(new Vector2(0.5f) + outwards * 0.2f, new Vector2(0.5f) + outwards * 0.45f, 0.08f, White);
        }
    }

    /// <summary>Draws a flag of equal stripes, vertical or horizontal ones.</summary>
    private static Painter Flag(Painter painter, bool isUpright, params ReadOnlySpan<Color> stripes)
    {
        // The flag fills the full width and the heights from 0.2 to 0.8. Three horizontal stripes
        // are thus 0.2 high each and start at 0.2, 0.4 and 0.6. A single colour gives a plain
        // field, on which Brazil and Japan go on painting through the returned painter.
        var share = 1f / stripes.Length;
        for (var i = 0; i < stripes.Length; i++)
            painter.Box(
                isUpright ? new Rect(i * share, 0.2f, share, 0.6f) : new Rect(0, 0.2f + i * share * 0.6f, 1, share * 0.6f),
                stripes[i]);
        return painter;
    }
}
