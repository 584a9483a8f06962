using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Looks;

/// <summary>
/// The patterns of camouflage and of the scratches on worn vehicles, and the material of all armour, which shows them. The
/// patterns of camouflage are drawn in black, red, green and blue; "Catalogue/paints.json" has their real colours.
/// </summary>
public static class Camouflage
{
    private static readonly Color Black = Color.Black;
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);
    private static readonly Color Blue = new(0, 0, 1);

    public static readonly TextureAtlas Patterns = new("patterns", 256,
        ("Blotches", static painter =>
            painter.Fill(static at => ByHeight(Wave(at.X * 13 + 2 * Wave(at.Y * 9)) + Wave(at.Y * 11 + at.X * 4)))),
        ("Stripes", static painter => painter.Fill(static at => ByHeight(2 * Wave((at.X + at.Y * 0.6f) * 14 + Wave(at.Y * 16))))),
        ("Splinters", static painter =>
            painter.Fill(static at => ByHeight(Saw(at.X * 3.1f + at.Y * 1.7f) + Saw(at.Y * 4.3f - at.X * 2.2f)))),
        ("Pixels", static painter => painter.Fill(static at => ByHeight(Blotch(Steps(at, 24))))),
        ("Waves", static painter => painter.Fill(static at => ByHeight(2 * Wave(at.Y * 24 + 1.6f * Wave(at.X * 12))))),
        ("Dazzle", static painter =>
            painter.Fill(static at => Wave(at.X * 34 + (at.Y > 0.5f ? 1 : -1) * at.Y * 24) > 0 ? Black : Red)),
        ("Chequers", static painter => painter.Fill(static at => (int)(at.X * 8) % 2 == (int)(at.Y * 8) % 2 ? Black : Red)),
        // The more opaque a scratch is, the earlier it appears as a vehicle wears.
        (GameConsts.k_DecalDurability, static painter => painter.Fill(Scratch)));

    public static readonly Material Armour = new("armour") { Patterns = Patterns.Texture };

    private static Color ByHeight(float height) => height switch
    {
        > 1.1f => Red,
        > 0.3f => Green,
        < -1.1f => Blue,
        _ => Black,
    };

    private static float Blotch(Vector2 at) => 1.3f * (Wave(at.X * 11 + 2 * Wave(at.Y * 7)) + Wave(at.Y * 13 + at.X * 5) * 0.8f);

    private static Vector2 Steps(Vector2 at, int count) =>
        new(MathF.Floor(at.X * count) / count, MathF.Floor(at.Y * count) / count);

    private static float Wave(float at) => MathF.Sin(at);

    // A triangle wave between -1 and 1.
    private static float Saw(float at) => MathF.Abs(at - MathF.Floor(at) - 0.5f) * 4 - 1;

    private static Color Scratch(Vector2 at)
    {
        var rough = Wave(at.X * 17 + 3 * Wave(at.Y * 9)) * Wave(at.Y * 21 + 2 * Wave(at.X * 13))
            * (0.8f + 0.2f * Wave(at.X * 90 + at.Y * 50));
        return Color.Lerp(Color.FromRgb(0x3A2E28), Color.FromRgb(0x8A5434), rough)
            .WithAlpha(Math.Clamp(0.2f + rough * 0.9f, 0, 1));
    }
}
