namespace Ironvale.Engine.Graphics;

/// <summary>A line through several points, for laser beams, aiming aids and rings on the ground.</summary>
public sealed class Line : Component
{
    internal static readonly List<Line> Running = [];

    /// <summary>The points, in the object's space.</summary>
    public List<Vector3> Points { get; } = [];

    public float Width { get; set; } = 0.05f;

    public Color Colour { get; set; } = Color.White;

    /// <summary>How much the line adds light instead of covering what is behind it, from 0 to 1.</summary>
    public float Glow { get; set; }

    /// <summary>Whether the line gets ever fainter towards its last point.</summary>
    public bool Fades { get; set; }

    /// <summary>Whether the line is painted on the ground instead of facing the camera.</summary>
    public bool IsOnGround { get; set; }

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    internal void Draw(QuadList quads, Vector3 forward)
    {
        if (Points.Count < 2)
            return;
        var colour = ColourOf(0);
        var from = Object.ToWorld(Points[0]);
        var side = SideOf(0, forward);
        for (var i = 1; i < Points.Count; i++)
        {
            var to = Object.ToWorld(Points[i]);
            var nextSide = SideOf(i, forward);
            var nextColour = ColourOf(i);
            Draw(quads, from, to, side, nextSide, colour, nextColour);
            from = to;
            side = nextSide;
            colour = nextColour;
        }
    }

    internal static void Draw(QuadList quads, Vector3 from, Vector3 to, float width, Rgba colour, Vector3 forward)
    {
        var side = Vector3.Cross(forward, to - from);
        if (side.LengthSquared() < 1e-10f)
            return;
        side = Vector3.Normalize(side) * width / 2;
        Draw(quads, from, to, side, side, colour, colour);
    }

    private static void Draw(
        QuadList quads, Vector3 from, Vector3 to, Vector3 side, Vector3 nextSide, Rgba colour, Rgba nextColour)
    {
        var left = Sprites.Band.X;
        var right = Sprites.Band.MaxX;
        var middle = Sprites.Band.Centre.Y;
        quads.Add(Sprites.Atlas.Texture,
            new(to - nextSide, new(left, middle), nextColour), new(to + nextSide, new(right, middle), nextColour),
            new(from + side, new(right, middle), colour), new(from - side, new(left, middle), colour));
    }

    private Rgba ColourOf(int index) => QuadList.Blend(
        Fades ? Colour.WithAlpha(Colour.A * (1 - (float)index / (Points.Count - 1))) : Colour, Glow);

    // Neighbouring segments share the width vector at their joint, so that bends have no gaps.
    private Vector3 SideOf(int index, Vector3 forward)
    {
        var way = Object.ToWorld(Points[Math.Min(index + 1, Points.Count - 1)]) - Object.ToWorld(Points[Math.Max(index - 1, 0)]);
        var side = Vector3.Cross(forward, way);
        return side.LengthSquared() < 1e-10f ? Vector3.Zero : Vector3.Normalize(side) * Width / 2;
    }
}
