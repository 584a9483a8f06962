/*
 * Paints the garage background from formulas and adds it to the UI. The textures call a function
 * with a point whose coordinates run from 0 to 1, with Y downwards; ColourAt picks window, wall or
 * floor by height and then applies the light. Add lays the room over the whole hall and puts beam
 * and lamp on an inset stage. The lamp's group is nested in the hall's group.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The background of the garage: a hall at night with one warm lamp.</summary>
internal static class Hall
{
    // Distances from the top of the picture, as shares of its height.
    private const float Sill = 0.107f;
    private const float Floor = 0.305f;

    private static readonly Color Edge = Color.FromRgb(0x0C111C);
    private static readonly Color Wall = Color.FromRgb(0x2A3655);
    private static readonly Color Ground = Color.FromRgb(0x35415F);
    private static readonly Color Night = Color.FromRgb(0x24406A);
    private static readonly Color Lamplight = Color.FromRgb(0xFFA24E);

    private static readonly Texture Room = new("garage hall", 640, 360, static painter => painter.Fill(ColourAt));

    private static readonly Texture Beam = new("lamp beam", 160, 160, static painter => painter.Fill(static at =>
    {
        // This is 0 on the axis and 1 at the edge of the cone, whose half-width grows from 0.08 at
        // the top to 0.5 at the bottom.
        var across = MathF.Abs(at.X - 0.5f) / (0.08f + 0.42f * at.Y);
        return Lamplight.WithAlpha(0.34f * Smooth(1 - across) * (1 - 0.75f * at.Y) * Smooth(at.Y * 12));
    }));

    /// <summary>
    /// The third shape is an ellipse around Y 0.98 / 1.5 = 0.65. Adding 1 below 0.66 moves those
    /// points outside it, which cuts the shade flat.
    /// </summary>
    private static readonly Texture Lamp = new("lamp", 128, 96, static painter => painter
        .Box(new Rect(0.485f, 0, 0.03f, 0.3f), Color.FromRgb(0x1B2233))
        .Box(new Rect(0.42f, 0.2f, 0.16f, 0.2f), Color.FromRgb(0x6E4A2C), 0.06f)
        .Shape(Color.FromRgb(0xC07A3C), 0, static at =>
            Vector2.Distance(at * new Vector2(1, 1.5f), new Vector2(0.5f, 0.98f)) - 0.42f + (at.Y > 0.66f ? 1 : 0))
        .Shape(Color.FromRgb(0xFFE3B0), 0, static at =>
            Vector2.Distance(at * new Vector2(1, 4.2f), new Vector2(0.5f, 2.77f)) - 0.4f));

    /// <summary>Adds the hall, which fills its parent. The lamp hangs above the garage's vehicles.</summary>
    public static (UiGroup Hall, UiGroup Lamp) Add(UiRect parent)
    {
        var hall = parent.Add("Hall");
        hall.AddImage("Room", Room).TakesPointer = false;
        var stage = hall.Add("Stage").Fill(new Edges(MenuFrame.Side, 0, MenuFrame.Side + MenuFrame.CardRoom, 0));
        var beam = stage.AddImage("Beam", Beam);
        beam.TakesPointer = false;
        // The beam starts just above the rim of the shade, which is at about 0.66 * 84 - 6 = 49.
        // Its top is 0.16 * 620 = 99 wide, close to the shade's 0.84 * 112 = 94.
        beam.Rect.At(Align.Top, 0, 44, 620, 420);
        var lamp = stage.AddImage("Lamp", Lamp);
        lamp.TakesPointer = false;
        lamp.Rect.At(Align.Top, 0, -6, 112, 84);
        var group = hall.Object.Add<UiGroup>();
        return (group, stage.Object.Add<UiGroup>());
    }

    private static Color ColourAt(Vector2 at)
    {
        var colour = at.Y < Sill ? WindowAt(at) : at.Y < Floor ? WallAt(at) : Ground;
        // The line between the wall and the floor.
        if (MathF.Abs(at.Y - Floor) < 0.006f)
            colour = Color.Lerp(colour, Edge, 0.5f);
        var fromLight = (at - new Vector2(0.345f, 0.36f)) * new Vector2(1, 0.85f);
        var light = MathF.Exp(-fromLight.LengthSquared() * 9);
        // Far from the light, 16 percent of the colour remains. The squared light below keeps the
        // warm tint closer to the centre.
        colour = Color.Lerp(Edge, colour, 0.16f + 0.84f * light);
        return Color.Lerp(colour, Lamplight, 0.1f * light * light).WithAlpha(1);
    }

    private static Color WindowAt(Vector2 at)
    {
        var pane = at.X * 11.6f % 1;
        return pane is < 0.06f or > 0.94f || at.Y > Sill - 0.012f ? Edge : Color.Lerp(Night, Wall, at.Y / Sill);
    }

    private static Color WallAt(Vector2 at)
    {
        var rib = MathF.Sin(at.X * MathF.Tau * 44);
        // The sign picks the lighter or darker side, and the strength is 0 where the sign changes,
        // so the ribs have no hard edges.
        return Color.Lerp(Wall, rib > 0 ? Color.FromRgb(0x3A4A70) : Edge, 0.22f * MathF.Abs(rib));
    }

    private static float Smooth(float x)
    {
        // Callers pass values outside 0 to 1, such as at.Y * 12. Without the clamp, the cubic
        // would be large for negative input and light up points beside the beam.
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - 2 * x);
    }
}
