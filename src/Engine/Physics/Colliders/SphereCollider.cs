namespace Ironvale.Engine.Physics;

/// <summary>A sphere. If the object's scale is uneven, its largest component applies.</summary>
public sealed class SphereCollider : Collider
{
    private Vector3 centre;
    private float radius = 0.5f;

    /// <summary>The centre in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    internal override Form Measure(Vector3 scale)
    {
        var x = MathF.Abs(scale.X);
        var y = MathF.Abs(scale.Y);
        var z = MathF.Abs(scale.Z);
        return Form.Capsule(centre * scale, Vector3.UnitY, radius * MathF.Max(x, MathF.Max(y, z)), 0);
    }
}
