namespace Ironvale.Engine.UI;

/// <summary>A corner or side of a rectangle, or its centre.</summary>
public enum Align
{
    TopLeft, Top, TopRight,
    Left, Centre, Right,
    BottomLeft, Bottom, BottomRight,
}

public static class Alignment
{
    /// <summary>The position as a fraction, from (0, 0) at the bottom left to (1, 1) at the top right.</summary>
    public static Vector2 Fraction(this Align align) => new((int)align % 3 / 2f, 1 - (int)align / 3 / 2f);

    /// <summary>
    /// The share of the free space that is before the content. Axis 0 starts on the left, axis 1 at the top.
    /// </summary>
    public static float Share(this Align align, int axis) => (axis == 0 ? (int)align % 3 : (int)align / 3) / 2f;
}
