using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Sails, wheels and lenses that turn for the eye alone.</summary>
internal static class Turning
{
    private static readonly Quaternion FromXToZ = Rotations.FromEuler(0, -90, 0);

    /// <param name="to">What carries it.</param>
    /// <param name="at">Its middle, in the carrier's space.</param>
    /// <param name="mesh">It turns about its z axis.</param>
    /// <param name="speed">Degrees per second.</param>
    /// <param name="turned">Its rotation, if it isn't the carrier's.</param>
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
