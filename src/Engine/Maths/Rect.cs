namespace Ironvale.Engine.Maths;

/// <summary>
/// A rectangle, given by its corner with the smallest coordinates and its size. Used for the screen, for textures and for
/// the ground.
/// </summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>The whole of a texture.</summary>
    public static readonly Rect One = new(0, 0, 1, 1);

    public float MaxX => X + Width;
    public float MaxY => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < MaxX && point.Y >= Y && point.Y < MaxY;

    /// <summary>Whether the rectangles have an area in common; touching edges aren't enough.</summary>
    public bool Overlaps(Rect other) => X < other.MaxX && other.X < MaxX && Y < other.MaxY && other.Y < MaxY;

    /// <summary>The common area; its width or height is 0 if there is none.</summary>
    public Rect Intersection(Rect other)
    {
        var x = MathF.Max(X, other.X);
        var y = MathF.Max(Y, other.Y);
        return new Rect(x, y, MathF.Max(0, MathF.Min(MaxX, other.MaxX) - x), MathF.Max(0, MathF.Min(MaxY, other.MaxY) - y));
    }

    /// <summary>The smallest rectangle that contains both.</summary>
    public Rect Including(Rect other)
    {
        var x = MathF.Min(X, other.X);
        var y = MathF.Min(Y, other.Y);
        return new Rect(x, y, MathF.Max(MaxX, other.MaxX) - x, MathF.Max(MaxY, other.MaxY) - y);
    }

    public Vector4 ToVector4() => new(X, Y, Width, Height);
}
