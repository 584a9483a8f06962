namespace Ironvale.Engine.Graphics;

/// <summary>
/// Common pictures for effects. They are white, and share one texture so that many effects can be drawn together.
/// </summary>
public static class Sprites
{
    public static readonly TextureAtlas Atlas = new("effects", 128,
        ("soft", painter => painter.Fill(at => Light(1 - 2 * Vector2.Distance(at, new(0.5f))))),
        ("puff", PaintPuff),
        ("ring", painter => painter.Fill(Color.White.WithAlpha(0)).Ring(new(0.5f), 0.44f, 0.07f, Color.White)),
        ("band", painter => painter.Fill(at => Color.White.WithAlpha(Smooth(14 * MathF.Min(at.X, 1 - at.X))))),
        ("beam", painter => painter.Fill(at => Light(2 * MathF.Min(at.X, 1 - at.X)))),
        ("full", painter => painter.Fill(Color.White)),
        ("star", PaintStar));

    /// <summary>A round glow, brightest in the middle.</summary>
    public static readonly Rect Soft = Atlas.Find("soft")!.Value;

    /// <summary>A cloud of smoke or dust with an uneven edge.</summary>
    public static readonly Rect Puff = Atlas.Find("puff")!.Value;

    public static readonly Rect Ring = Atlas.Find("ring")!.Value;

    /// <summary>Opaque, with smooth edges on the left and right, for example for lines.</summary>
    public static readonly Rect Band = Atlas.Find("band")!.Value;

    /// <summary>Brightest in the middle, fading to the left and right, for example for trails.</summary>
    public static readonly Rect Beam = Atlas.Find("beam")!.Value;

    public static readonly Rect Full = Atlas.Find("full")!.Value;

    /// <summary>A flash with rays.</summary>
    public static readonly Rect Star = Atlas.Find("star")!.Value;

    private static Color Light(float closeness) => Color.White.WithAlpha(MathF.Pow(Math.Clamp(closeness, 0, 1), 1.6f));

    private static void PaintPuff(Painter painter)
    {
        painter.Fill(at =>
        {
            var from = at - new Vector2(0.5f);
            var angle = MathF.Atan2(from.Y, from.X);
            var edge = 0.38f + 0.05f * MathF.Sin(angle * 5 + 1) + 0.03f * MathF.Sin(angle * 9);
            return Color.White.WithAlpha(Smooth((edge - from.Length()) * 6) * 0.95f);
        });
    }

    private static void PaintStar(Painter painter)
    {
        painter.Fill(at =>
        {
            var from = at - new Vector2(0.5f);
            var rays = 0.6f + 0.4f * MathF.Cos(MathF.Atan2(from.Y, from.X) * 7);
            return Light(1 - 2 * from.Length() / MathF.Max(rays, 0.3f));
        });
    }

    private static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }
}
