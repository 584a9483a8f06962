namespace Ironvale.Engine.Physics;

public sealed class BoxCollider : Collider
{
    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    public override Bounds Bounds => Bounds.Around(Centre, Size).Transformed(Object.WorldMatrix);
}
