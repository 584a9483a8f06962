namespace Ironvale.Engine.Physics;

public sealed class CapsuleCollider : Collider
{
    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, the round caps included.</summary>
    public float Length { get; set; } = 2;

    /// <summary>The direction in which it is long, in the object's space.</summary>
    public Vector3 Axis { get; set; } = Vector3.UnitY;

    public override Bounds Bounds => Bounds.Around(Centre, new Vector3(Length)).Transformed(Object.WorldMatrix);
}
