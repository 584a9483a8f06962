namespace Ironvale.Engine.Physics;

/// <summary>Under an uneven scale it keeps its shape and takes the largest of the three.</summary>
public sealed class SphereCollider : Collider
{
    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 0.5f;

    public override Bounds Bounds => Bounds.Around(Centre, new Vector3(Radius * 2)).Transformed(Object.WorldMatrix);
}
