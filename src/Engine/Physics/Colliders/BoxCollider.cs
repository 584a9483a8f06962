namespace Ironvale.Engine.Physics;

public sealed class BoxCollider : Collider
{
    [Authored] private Vector3 centre;
    [Authored] private Vector3 size = Vector3.One;
    [Authored] private float corners;
    [Authored] private float ramps;

    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public Vector3 Size { get => size; set => Set(ref size, value); }

    /// <summary>
    /// Metres cut off the four upright edges, so that a vehicle slides past a post that it grazes instead of stopping at it.
    /// </summary>
    public float Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>Metres cut off the lower edges in front and behind: a vehicle drives over steps up to that height.</summary>
    public float Ramps { get => ramps; set => Set(ref ramps, value); }

    internal override Form Measure(Vector3 scale) =>
        Form.Box(centre * scale, size * scale) with { Corners = corners * scale.X, Ramps = ramps * scale.Y };
}
