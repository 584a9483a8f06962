using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Adds decoration that turns, such as wheels and the sails of windmills.</summary>
internal static class Turning
{
    private static readonly Quaternion FromXToZ = Rotations.FromEuler(0, -90, 0);

    /// <param name="to">The object that carries the wheel.</param>
    /// <param name="at">The middle of the wheel, in the carrier's space.</param>
    /// <param name="mesh">The mesh of the wheel, which turns about its z axis.</param>
    /// <param name="speed">The speed in degrees per second.</param>
    /// <param name="turned">The rotation of the wheel in the carrier's space.</param>
    public static void Add(SceneObject to, Vector3 at, Mesh mesh, float speed, Quaternion? turned = null)
    {
        if (!Window.IsOpen)
            return;
        var axle = new SceneObject("Axle", to)
        {
            LocalPosition = at,
            LocalRotation = (turned ?? Quaternion.Identity) * FromXToZ,
        };
        axle.Add(new WindmillRotation { rotationSpeed = -speed });
        new SceneObject("Wheel", axle) { LocalRotation = Quaternion.Inverse(FromXToZ) }.Add(new MeshRenderer { Mesh = mesh });
    }
}
