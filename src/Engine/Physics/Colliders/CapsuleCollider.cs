namespace Ironvale.Engine.Physics;

/// <summary>
/// A cylinder with round ends. When the object is scaled, the length follows the scale along the axis, and the radius the larger
/// scale across it.
/// </summary>
public sealed class CapsuleCollider : Collider
{
    private Vector3 centre;
    private float radius = 0.5f;
    private float length = 2;
    private Vector3 axis = Vector3.UnitY;

    /// <summary>The centre in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>The whole length, including the round ends.</summary>
    public float Length { get => length; set => Set(ref length, value); }

    /// <summary>The longitudinal direction in the object's space.</summary>
    public Vector3 Axis { get => axis; set => Set(ref axis, value); }

    internal override Form Measure(Vector3 scale)
    {
        var along = Vector3.Normalize(axis);
        var across = Vector3.Abs(scale * (Vector3.One - Vector3.Abs(along)));
        return Form.Capsule(
            centre * scale,
            along,
            radius * MathF.Max(across.X, MathF.Max(across.Y, across.Z)),
            length * (along * scale).Length());
    }
}
