/*
 * Paints and places what a battle leaves on the ground: craters, the ring around a tank and
 * tracks. The textures are painted once in static fields and shared by the marks that use them.
 * Craters are objects of their own, while ring and tracks belong to a tank and move with it.
 */
namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>The marks of a battle on the ground.</summary>
internal static class Marks
{
    /// <summary>
    /// AddCrater takes its picture by position, Atlas[0], so the crater must stay the first entry.
    /// </summary>
    private static readonly TextureAtlas Atlas = new("marks", 256, ("crater", PaintCrater));

    /// <summary>
    /// A faint band with a darker bar across it. The bar fills less than half of the height, so the
    /// repeated texture shows a row of separate prints; without Repeats there would be no such row.
    /// </summary>
    private static readonly Texture Tread = new("tread", 32, 32, painter => painter
        .Fill(Color.Black.WithAlpha(0))
        .Box(new Rect(0.04f, 0, 0.92f, 1), new Color(0.25f, 0.17f, 0.1f, 0.28f))
        .Box(new Rect(0.06f, 0.2f, 0.88f, 0.45f), new Color(0.2f, 0.13f, 0.08f, 0.5f), 0.1f)) { Repeats = true };

    public static void AddCrater(HeightField land, float x, float z, float size, float turn = 0)
    {
        var crater = new SceneObject("Crater") { LocalPosition = land.On(x, z), LocalRotation = Rotations.FromEuler(0, turn, 0) };
        crater.Add(new GroundMark { Texture = Atlas.Texture, Region = Atlas[0], Size = new Vector2(size) });
    }

    public static void AddRing(SceneObject around)
    {
        around.Add(new GroundMark { Region = Sprites.Ring, Size = new Vector2(4.4f), Colour = new Color(1, 1, 1, 0.9f) });
    }

    /// <summary>Adds two ribbons behind a tank, as wide as its tracks.</summary>
    public static void AddTracks(SceneObject tank)
    {
        // Takes the values -1 and 1, for ribbons 0.8 to the left and right, and one unit behind
        // the middle of the tank. The prints stay for 30 seconds.
        for (var side = -1; side <= 1; side += 2)
        {
            var track = new SceneObject("Track", tank) { LocalPosition = new(side * 0.8f, 0, -1) };
            track.Add(new Trail
            {
                IsOnGround = true,
                Width = 0.42f,
                Time = 30,
                Texture = Tread,
                Region = Rect.One,
                Repeat = 0.24f,
            });
        }
    }

    private static void PaintCrater(Painter painter)
    {
        painter.Fill(at =>
        {
            var from = at - new Vector2(0.5f);
            // Doubled, so that 1 is the middle of a side of the picture and 0 its centre.
            var distance = from.Length() * 2;
            var angle = MathF.Atan2(from.Y, from.X);
            // A ragged outline between 0.48 and 0.84. The angle is multiplied by whole numbers
            // only, so the outline closes without a step where Atan2 jumps from pi to -pi.
            var edge = 0.66f + 0.07f * MathF.Sin(angle * 5 + 1) + 0.05f * MathF.Sin(angle * 11)
                + 0.06f * MathF.Sin(angle * 3 + 2);
            // The power of 6 leaves narrow spikes. A full turn adds 13 pi to the angle, which
            // flips the sign of the sine; the absolute value hides that, so 13 rays meet without a
            // seam.
            var rays = 0.16f * MathF.Pow(MathF.Abs(MathF.Sin(angle * 6.5f + 1.4f * MathF.Sin(angle * 2))), 6);
            // Fades out over a third of a unit. Edge and rays together reach 1 at most, so the
            // scorch is gone before the border of the picture and no square shows.
            var scorch = Math.Clamp((edge + rays - distance) * 3, 0, 1);
            // A lighter ring, strongest at distance 0.5 and gone about 0.14 to either side.
            var rim = Math.Clamp(1 - MathF.Abs(distance - 0.5f) * 7, 0, 1);
            return Color.Lerp(new Color(0.27f, 0.2f, 0.14f), new Color(0.62f, 0.48f, 0.33f), rim).WithAlpha(scorch * 0.72f);
        });
        // Painted last, over the ground colour: the dark pit. Its radius of 0.22 is 0.44 in the
        // doubled distance above, just inside the rim.
        painter.Disc(new(0.5f), 0.22f, new Color(0.13f, 0.1f, 0.08f, 0.85f), 0.12f);
    }
}
