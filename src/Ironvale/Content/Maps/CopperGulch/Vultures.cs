using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Life;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>
/// Vultures that circle over the land, and some that sit on the large bones until a vehicle or soldier comes near.
/// </summary>
internal static class Vultures
{
    // The distance in metres at which sitting vultures fly off. It is small, because the trigger reacts to everything that can be
    // knocked over, so a cactus within it would also make them fly off.
    private const float Reach = 6;

    private static readonly Mesh Sitting = new MeshBuilder().Vary(0.04f)
        .Plain(0x3A3230)
        .Block(default, new(0.24f, 0.3f), new(0.5f, 0.56f), 0.55f, 0.08f)
        .Box(new(0, 0.1f, -0.34f), new(0.2f, 0.08f, 0.4f), 0.02f)
        .Plain(0xEADCC8).Cylinder(new(0, 0.5f, 0.12f), new(0, 0.6f, 0.2f), 0.17f, sides: 7)
        .Plain(0xD97B5A)
        .Cylinder(new(0, 0.56f, 0.16f), new(0, 0.78f, 0.34f), 0.07f, sides: 6)
        .Box(new(0, 0.8f, 0.42f), new(0.14f, 0.14f, 0.28f), 0.03f)
        .Build("sitting vulture");

    private static readonly ParticleSettings Feathers = ParticleKinds.Debris with
    {
        Burst = 14,
        Speed = new(1, 3),
        Size = new(0.06f, 0.16f),
        Lifetime = new(1.2f, 2.4f),
        ColourOverLife = new((0, Color.FromRgb(0x3A3230))),
    };

    /// <param name="at">The centre of the vulture's circle.</param>
    public static SceneObject Fly(Vector3 at)
    {
        var bird = new SceneObject("Vulture") { Position = at };
        bird.Add(new MeshRenderer { Mesh = StreetThings.Vulture });
        bird.Add(new Circling { Radius = 9 + MathF.Abs(at.X) % 5 });
        return bird;
    }

    /// <param name="on">The object on which the vultures sit.</param>
    /// <param name="seats">The places of the vultures, in the object's space.</param>
    public static void Sit(SceneObject on, params ReadOnlySpan<Vector3> seats)
    {
        var feathers = new SceneObject("Feathers", on)
        {
            Active = false,
            LocalPosition = seats[0],
            LocalRotation = Rotations.Look(Vector3.UnitY),
        };
        feathers.Add(new ParticleSystem { Settings = Feathers });
        var birds = new SceneObject[seats.Length];
        for (var i = 0; i < seats.Length; i++)
        {
            var flying = Fly(on.Position + new Vector3(3 * i, 11, -3 * i));
            flying.Active = false;
            birds[i] = new SceneObject("Vulture", on)
            {
                LocalPosition = seats[i],
                LocalRotation = Rotations.FromEuler(0, 70 * i, 0),
            };
            birds[i].Add(new MeshRenderer { Mesh = Sitting });
            birds[i].Add(new EnableOnDisable { m_ObjectoToEnable = [flying] });
        }
        var fright = new SceneObject("Fright", on) { Layer = GameLayers.IgnoreRaycast };
        fright.Add(new SphereCollider { Radius = Reach, IsTrigger = true });
        fright.Add(new DisableOnTrigger { m_ObjectoToEnable = birds });
        fright.Add(new EnableOnTrigger { m_ObjectoToEnable = [feathers] });
    }
}
