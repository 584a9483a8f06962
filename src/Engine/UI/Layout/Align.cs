namespace Ironvale.Engine.UI;

/// <summary>A corner, edge or the middle of a rectangle.</summary>
public enum Align
{
    TopLeft, Top, TopRight,
    Left, Centre, Right,
    BottomLeft, Bottom, BottomRight,
}

public static class Alignment
{
    /// <summary>From (0, 0), left bottom, to (1, 1), right top.</summary>
    public static Vector2 Fraction(this Align align) => new((int)align % 3 / 2f, 1 - (int)align / 3 / 2f);

    /// <summary>How much of the free room goes before the content along an axis that starts left or on top.</summary>
    public static float Share(this Align align, int axis) => (axis == 0 ? (int)align % 3 : (int)align / 3) / 2f;
}
