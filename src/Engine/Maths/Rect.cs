namespace Ironvale.Engine.Maths;

/// <summary>
/// A rectangle by its corner with the smallest coordinates and its size: on the screen, in a texture or on the ground.
/// </summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>A whole texture.</summary>
    public static readonly Rect One = new(0, 0, 1, 1);

    public float MaxX => X + Width;
    public float MaxY => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < MaxX && point.Y >= Y && point.Y < MaxY;

    /// <summary>Touching edges don't count.</summary>
    public bool Overlaps(Rect other) => X < other.MaxX && other.X < MaxX && Y < other.MaxY && other.Y < MaxY;

    /// <summary>The common part; its size is 0 when there is none.</summary>
    public Rect Intersection(Rect other)
    {
        var x = MathF.Max(X, other.X);
        var y = MathF.Max(Y, other.Y);
        return new Rect(x, y, MathF.Max(0, MathF.Min(MaxX, other.MaxX) - x), MathF.Max(0, MathF.Min(MaxY, other.MaxY) - y));
    }

    /// <summary>The smallest one around both.</summary>
    public Rect Including(Rect other)
    {
        var x = MathF.Min(X, other.X);
        var y = MathF.Min(Y, other.Y);
        return new Rect(x, y, MathF.Max(MaxX, other.MaxX) - x, MathF.Max(MaxY, other.MaxY) - y);
    }

    public Vector4 ToVector4() => new(X, Y, Width, Height);
}
