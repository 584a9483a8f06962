namespace Ironvale.Engine.Physics;

public sealed class BoxCollider : Collider
{
    private Vector3 centre;
    private Vector3 size = Vector3.One;
    private float corners;
    private float ramps;

    /// <summary>The centre in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public Vector3 Size { get => size; set => Set(ref size, value); }

    /// <summary>
    /// Metres cut off the four vertical edges. A vehicle then slides past a post that it touches instead of being stopped
    /// by it.
    /// </summary>
    public float Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>
    /// Metres cut off the lower edges in front and behind. A vehicle can then drive over steps of this height.
    /// </summary>
    public float Ramps { get => ramps; set => Set(ref ramps, value); }

    internal override Form Measure(Vector3 scale) =>
        Form.Box(centre * scale, size * scale) with { Corners = corners * scale.X, Ramps = ramps * scale.Y };
}
