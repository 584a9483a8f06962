namespace Ironvale.Engine.Maths;

/// <summary>A rectangle by its corner with the smallest coordinates and its size: on the screen, in a texture or on the ground.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>A whole texture.</summary>
    public static readonly Rect One = new(0, 0, 1, 1);

    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    /// <summary>Touching edges don't count.</summary>
    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

    /// <summary>The common part; its size is 0 when there is none.</summary>
    public Rect Intersection(Rect other)
    {
        var (x, y) = (MathF.Max(X, other.X), MathF.Max(Y, other.Y));
        return new Rect(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }

    public Vector4 ToVector4() => new(X, Y, Width, Height);
}
