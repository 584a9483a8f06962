namespace Ironvale.Engine.Physics;

/// <summary>Its round caps grow with the object's scale across its axis, its length with the scale along it.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored] private Vector3 centre;
    [Authored] private float radius = 0.5f;
    [Authored] private float length = 2;
    [Authored] private Vector3 axis = Vector3.UnitY;

    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>From end to end, with the round caps.</summary>
    public float Length { get => length; set => Set(ref length, value); }

    /// <summary>The direction in which it is long, in the object's space.</summary>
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
