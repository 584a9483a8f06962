namespace Ironvale.Engine.Graphics;

/// <summary>A ribbon along the way of its object, such as the wake of a shell, or tracks on the ground.</summary>
public sealed class Trail : Component
{
    internal static readonly List<Trail> Running = [];

    // A point stays when it lies farther than this, in metres, from the straight line between the point before it and the object.
    private const float MaxOffset = 0.03f;

    private TrailPoint[] points = new TrailPoint[32];
    private int count;

    /// <summary>Seconds that each part of the trail stays. It fades during the second half of them.</summary>
    public float Time { get; set; } = 1;

    /// <summary>The width of the newest part in metres.</summary>
    public float Width { get; set; } = 0.2f;

    /// <summary>The width of the oldest part, relative to that of the newest.</summary>
    public float EndWidth { get; set; } = 1;

    public Color Colour { get; set; } = Color.White;

    /// <summary>How much the trail adds light instead of covering what is behind it, from 0 to 1.</summary>
    public float Glow { get; set; }

    /// <summary>
    /// Whether the trail is painted on the ground instead of facing the camera. Its width then extends to the object's right and
    /// left.
    /// </summary>
    public bool IsOnGround { get; set; }

    public Texture Texture { get; set; } = Sprites.Atlas.Texture;

    public Rect Region { get; set; } = Sprites.Beam;

    /// <summary>
    /// Metres after which the texture repeats along the trail. With 0 the middle row of the region is stretched along it.
    /// </summary>
    public float Repeat { get; set; }

    public void Clear() => count = 0;

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Clear();
    }

    internal static void AdvanceAll()
    {
        if (!Window.IsOpen)
            return;
        foreach (var trail in Running)
            trail.Advance();
    }

    internal void Draw(QuadList quads, Vector3 forward)
    {
        for (var i = 0; i + 1 < count; i++)
            DrawPiece(quads, forward, i);
    }

    /// <summary>Draws either the parts below bridges or all others.</summary>
    internal void DrawOnGround(QuadList quads, bool belowDecks)
    {
        for (var i = 0; i + 1 < count; i++)
        {
            if (GroundDeck.IsAbove(points[i].Position) == belowDecks)
                DrawPiece(quads, -Vector3.UnitY, i);
        }
    }

    private void DrawPiece(QuadList quads, Vector3 forward, int i)
    {
        var a = points[i];
        var b = points[i + 1];
        var way = b.Position - a.Position;
        if (way.LengthSquared() < 1e-8f)
            return;
        var (sideA, sideB) = IsOnGround ? (a.Side, b.Side) : (SideOf(i, forward), SideOf(i + 1, forward));
        var ageA = AgeOf(a);
        var ageB = AgeOf(b);
        var colourA = ColourAt(ageA);
        var colourB = ColourAt(ageB);
        sideA *= Width / 2 * (1 + (EndWidth - 1) * ageA);
        sideB *= Width / 2 * (1 + (EndWidth - 1) * ageB);
        var (from, to) = Repeat > 0 ? (a.Along / Repeat, b.Along / Repeat) : (Region.Centre.Y, Region.Centre.Y);
        quads.Add(Texture,
            new(b.Position - sideB, new(Region.X, to), colourB), new(b.Position + sideB, new(Region.MaxX, to), colourB),
            new(a.Position + sideA, new(Region.MaxX, from), colourA), new(a.Position - sideA, new(Region.X, from), colourA));
    }

    private void Advance()
    {
        var gone = 0;
        while (gone < count && Clock.GameTime - points[gone].Born > Time)
            gone++;
        if (gone > 0)
        {
            points.AsSpan(gone, count - gone).CopyTo(points);
            count -= gone;
        }
        var here = new TrailPoint(Object.Position, Object.Right, Clock.GameTime, 0);
        if (count > 0)
            here = here with { Along = points[count - 1].Along + Vector3.Distance(points[count - 1].Position, here.Position) };
        // The newest point moves with the object until the way bends or the segment is long enough.
        if (count >= 2 && !IsBend(points[count - 2], points[count - 1], here))
            points[count - 1] = here with
            {
                Along = points[count - 2].Along + Vector3.Distance(points[count - 2].Position, here.Position),
            };
        else
            Add(here);
    }

    private bool IsBend(in TrailPoint a, in TrailPoint b, in TrailPoint c)
    {
        var first = b.Position - a.Position;
        var second = c.Position - a.Position;
        var length = second.Length();
        if (length < 0.05f)
            return false;
        return length > MathF.Max(Width * 4, 0.5f) || Vector3.Cross(first, second / length).Length() > MaxOffset;
    }

    private void Add(in TrailPoint point)
    {
        if (count == points.Length)
            Array.Resize(ref points, count * 2);
        points[count++] = point;
    }

    private Vector3 SideOf(int index, Vector3 forward)
    {
        var way = points[Math.Min(index + 1, count - 1)].Position - points[Math.Max(index - 1, 0)].Position;
        var side = Vector3.Cross(forward, way);
        return side.LengthSquared() < 1e-8f ? Vector3.Zero : Vector3.Normalize(side);
    }

    private float AgeOf(in TrailPoint point) => Math.Clamp((float)(Clock.GameTime - point.Born) / MathF.Max(Time, 0.001f), 0, 1);

    private Rgba ColourAt(float age) => QuadList.Blend(Colour.WithAlpha(Colour.A * MathF.Min(1, 2 * (1 - age))), Glow);

    private readonly record struct TrailPoint(Vector3 Position, Vector3 Side, double Born, float Along);
}
