namespace Ironvale.Engine.Maths;

/// <summary>A ray; its direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The point at which the ray reaches a height, or null if it never does.</summary>
    public Vector3? AtHeight(float y)
    {
        var distance = (y - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? At(distance) : null;
    }
}
