using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>Something light that vehicles run over: it falls, splinters fly, and it stays where it comes to rest.</summary>
/// <param name="Looks">One of them is chosen by chance for each place.</param>
/// <param name="Size">Of its box.</param>
/// <param name="Mass">In kilograms.</param>
/// <param name="Substance">What it is made of.</param>
public sealed record LooseProp(Mesh[] Looks, Vector3 Size, float Mass, Substance Substance)
{
    // How near a vehicle comes before the thing gives way.
    private const float Reach = 0.25f;

    /// <param name="at">Its foot.</param>
    /// <param name="turned">Its rotation.</param>
    /// <param name="look">None if something else shows it.</param>
    /// <param name="scale">1 for its usual size.</param>
    public SceneObject Place(Vector3 at, Quaternion turned, Mesh? look, float scale = 1)
    {
        var made = new SceneObject("Loose") { Layer = Layers.Number("Destructible"), LocalScale = new Vector3(scale) };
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
            // Heavier things sound lower.
            audioSource = made.Add(new AudioSource { Group = GameMixer.InGameSounds, Pitch = MathF.Pow(50 / Mass, 0.2f) }),
        });
        made.Add<ImpactedEfect>();
        made.Add<GivesWay>();
        return made;
    }
}
