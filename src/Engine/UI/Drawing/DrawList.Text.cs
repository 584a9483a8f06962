namespace Ironvale.Engine.UI;

internal sealed partial class DrawList
{
    // Elements whose scale differs from the canvas's by less than this factor, such as a pulsing button, use the glyphs of their
    // usual size.
    private const float KeptScale = 1.3f;

    /// <summary>The canvas's scale, for which glyphs are drawn, except in elements whose own scale differs a lot.</summary>
    public float TextScale { get; set; } = 1;

    /// <summary>Draws a text. <paramref name="corner"/> is its top left corner, relative to the element's pivot.</summary>
    public void Text(TextLayout text, Vector2 corner, Color colour)
    {
        var atlas = GlyphAtlas.Shared;
        var ratio = Scale / TextScale;
        var pixels = TextScale
            * (ratio is > 1 / KeptScale and < KeptScale ? 1 : MathF.Pow(2, MathF.Round(MathF.Log2(ratio) * 2) / 2));
        var sharp = IsUpright && MathF.Abs(ratio - 1) < 0.001f;
        var own = Inked(colour);
        foreach (ref readonly var glyph in text.Glyphs)
        {
            if (glyph.Glyph.Font is null || glyph.Character == ' ')
                continue;
            var pen = new Vector2(corner.X + glyph.X, corner.Y - glyph.Y);
            var ink = glyph.Colour is { } given ? Inked(given with { A = given.A * colour.A }) : own;
            if (sharp)
                AddSharp(atlas, glyph, Vector2.Transform(pen, Transform), pixels, ink);
            else
                AddLoose(atlas, glyph, pen, pixels, ink);
        }
    }

    // Draws a glyph with its baseline on a whole pixel. Its horizontal position is rounded too, to one of those for which the
    // atlas keeps pictures.
    private void AddSharp(GlyphAtlas atlas, in PlacedGlyph glyph, Vector2 pen, float scale, Vector4 ink)
    {
        var column = MathF.Floor(pen.X);
        var place = atlas.Get(glyph.Glyph, glyph.Size * scale, pen.X - column);
        var corner = new Vector2(column + place.Left, MathF.Floor(pen.Y + 0.5f) + place.Top);
        AddGlyph(place, corner, Vector2.UnitX * place.Width, -Vector2.UnitY * place.Height, ink);
    }

    private void AddLoose(GlyphAtlas atlas, in PlacedGlyph glyph, Vector2 pen, float scale, Vector4 ink)
    {
        var place = atlas.Get(glyph.Glyph, glyph.Size * scale, 0);
        var corner = Vector2.Transform(pen + new Vector2(place.Left, place.Top) / scale, Transform);
        var right = Vector2.TransformNormal(new Vector2(place.Width / scale, 0), Transform);
        var down = Vector2.TransformNormal(new Vector2(0, -place.Height / scale), Transform);
        AddGlyph(place, corner, right, down, ink);
    }

    private void AddGlyph(in AtlasGlyph place, Vector2 corner, Vector2 right, Vector2 down, Vector4 ink)
    {
        if (place.Width == 0)
            return;
        var start = new Vector2(place.X, place.Y) / GlyphAtlas.Side;
        var size = new Vector2(place.Width, place.Height) / GlyphAtlas.Side;
        // The shader draws every quad as a part of a box with rounded corners. This quad is in the middle of a very large box, so
        // nothing is cut off.
        var vertex = new DrawVertex
        {
            Colour = ink,
            HalfSize = new Vector2(1000),
            Paint = (int)Ink.Glyph,
            Position = corner,
            TexCoord = start,
        };
        Add(null,
            vertex,
            vertex with { Position = corner + right, TexCoord = start with { X = start.X + size.X } },
            vertex with { Position = corner + right + down, TexCoord = start + size },
            vertex with { Position = corner + down, TexCoord = start with { Y = start.Y + size.Y } });
    }
}
