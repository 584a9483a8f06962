/*
 * Turns an authored centre and size into a box form, both multiplied axis by axis by the scale
 * passed to Measure.
 */
namespace Ironvale.Engine.Physics;

public sealed class BoxCollider : Collider
{
    [Authored] private Vector3 centre;
    [Authored] private Vector3 size = Vector3.One;

    /// <summary>In the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value); }

    public Vector3 Size { get => size; set => Set(ref size, value); }

    internal override Form Measure(Vector3 scale) => Form.Box(centre * scale, size * scale);
}
