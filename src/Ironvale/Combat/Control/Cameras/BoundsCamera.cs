namespace Ironvale.Combat.Control;

/// <summary>
/// Four points on the ground, in order around an area. The match camera avoids showing what lies beyond it. A map can have
/// several areas. The points are at the height of this component's object, which is 0 on every map.
/// </summary>
public sealed class BoundsCamera : Component
{
    private const float k_Thickness = 0.01f;
    private const float k_Margin = 1;

    private Vector3[] m_Bounds = new Vector3[4];

    static BoundsCamera() => GameLoop.Resetting += static () => s_BoundsCamera.Clear();

    /// <summary>The areas of all enabled components.</summary>
    public static List<Vector3[]> s_BoundsCamera { get; } = [];

    public Vector3[] bounds
    {
        get => m_Bounds;
        set
        {
            var isListed = s_BoundsCamera.Remove(m_Bounds);
            m_Bounds = value;
            if (isListed)
                s_BoundsCamera.Add(value);
        }
    }

    /// <summary>
    /// Returns a rectangle around an area, with a small margin, whose sides are parallel to those of the screen. A vehicle in a
    /// corner of the area stays visible.
    /// </summary>
    public static Vector3[] Around(Rect area, Quaternion view)
    {
        var turned = Rotations.FromEuler(0, Rotations.ToEuler(view).Y, 0);
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (area.X, area.Y), (area.MaxX, area.Y), (area.MaxX, area.MaxY), (area.X, area.MaxY),
        ])
        {
            var seen = Vector3.Transform(new Vector3(x, 0, z), Quaternion.Conjugate(turned));
            min = Vector2.Min(min, new(seen.X, seen.Z));
            max = Vector2.Max(max, new(seen.X, seen.Z));
        }
        min = min - new Vector2(k_Margin);
        max = max + new Vector2(k_Margin);
        return [Corner(min.X, min.Y), Corner(max.X, min.Y), Corner(max.X, max.Y), Corner(min.X, max.Y)];

        Vector3 Corner(float x, float z) => Vector3.Transform(new Vector3(x, 0, z), turned);
    }

    /// <summary>Whether a point lies within the area or on its edge, at the same height.</summary>
    public static bool pointInBounds(Vector3[] bounds, Vector3 point) =>
        IsInTriangle(bounds[0], bounds[1], bounds[2], point) || IsInTriangle(bounds[0], bounds[2], bounds[3], point);

    protected override void OnEnabled() => s_BoundsCamera.Add(m_Bounds);

    protected override void OnDisabled() => s_BoundsCamera.Remove(m_Bounds);

    private static bool IsInTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 p) =>
        AreOnSameSide(a, b, c, p) && AreOnSameSide(b, c, a, p) && AreOnSameSide(c, a, b, p)
        && MathF.Abs(Vector3.Dot(p - a, Vector3.Cross(b - a, c - a))) <= k_Thickness;

    private static bool AreOnSameSide(Vector3 from, Vector3 to, Vector3 one, Vector3 other) =>
        Vector3.Dot(Vector3.Cross(to - from, other - from), Vector3.Cross(to - from, one - from)) >= 0;
}
