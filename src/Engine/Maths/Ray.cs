namespace Ironvale.Engine.Maths;

/// <summary>A half-line; the direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where it meets the horizontal plane at that height, or null when it never does.</summary>
    public Vector3? AtHeight(float y)
    {
        var distance = (y - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? At(distance) : null;
    }
}
