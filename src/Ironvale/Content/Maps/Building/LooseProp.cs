using Ironvale.Combat.Damage;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// An object on a map that vehicles can run over. It falls over, splinters fly, and it stays where it comes to rest.
/// </summary>
/// <param name="Looks">The possible meshes. Each copy on a map gets a random one.</param>
/// <param name="Size">The size of the collision box, in metres.</param>
/// <param name="Mass">The mass in kilograms.</param>
/// <param name="Substance">The material, which decides splinters and sound.</param>
public sealed record LooseProp(Mesh[] Looks, Vector3 Size, float Mass, Substance Substance)
{
    // The distance at which a vehicle knocks the object over, in metres.
    private const float Reach = 0.25f;

    /// <param name="at">The place of its foot.</param>
    /// <param name="turned">Its rotation.</param>
    /// <param name="look">Its mesh, or null if another object shows it.</param>
    /// <param name="scale">Its scale. 1 is the usual size.</param>
    public SceneObject Place(Vector3 at, Quaternion turned, Mesh? look, float scale = 1)
    {
        var made = new SceneObject("Loose") { Layer = GameLayers.Destructible, LocalScale = new Vector3(scale) };
        made.SetPose(at, turned);
        if (look is not null)
            made.Add(new MeshRenderer { Mesh = look });
        made.Add(new Body { Mass = Mass, IsKinematic = true, SpinDamping = 0.6f });
        made.Add(new BoxCollider { Centre = new Vector3(0, Size.Y / 2, 0), Size = Size });
        made.Add(new BoxCollider
        {
            Centre = new Vector3(0, Size.Y / 2, 0),
            Size = new Vector3(Size.X + 2 * Reach, Size.Y, Size.Z + 2 * Reach),
            IsTrigger = true,
        });
        made.Add(new RegMaterialEfect
        {
            prefabEfect = Substance.Splinters,
            impactClipEfect = new(Substance.Sound),
            // Heavier things have a lower sound.
            audioSource = made.Add(new AudioSource { Group = GameMixer.InGameSounds, Pitch = MathF.Pow(50 / Mass, 0.2f) }),
        });
        made.Add<ImpactedEfect>();
        made.Add<GivesWay>();
        return made;
    }
}
