/*
 * Swaps a whole crate for a set of loose pieces, and back again when the component is enabled.
 * DestryCrater makes the swap with sound and effect, and AddExplosionForce calls it before pushing
 * the pieces. Whether m_Crate is active tells both paths if the burst is still to come.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Profile;

namespace Ironvale.Garage.Rewards;

/// <summary>A crate with a reward. It turns slowly until it bursts into pieces.</summary>
public sealed class UIPeakupCrate : Component
{
    private const float k_torque = 60;
    private const float k_pieceForce = 0.005f;

    /// <summary>
    /// Null until the first OnEnabled, which records where each piece sits before a burst can move
    /// it. Later enablings put the pieces back from this record.
    /// </summary>
    private (Body Body, Vector3 Position, Quaternion Rotation)[]? m_rigidBodys;
    private MaterialEnum m_Material;

    /// <summary>The whole crate.</summary>
    public SceneObject m_Crate { get; set; } = null!;

    /// <summary>The burst crate. Its children are the pieces, each with a body.</summary>
    public SceneObject m_CrateDestroyed { get; set; } = null!;

    public Material? m_MaterialWood { get; set; }

    public Material? m_MaterialIron { get; set; }

    public Material? m_MaterialSteel { get; set; }

    /// <summary>The effect that is shown when the crate bursts.</summary>
    public ParticleSystem? m_Effect { get; set; }

    public AudioSource? m_Audio { get; set; }

    public AudioClip? m_Clip { get; set; }

    public void SetMaterial(MaterialEnum material)
    {
        m_Material = material;
        var look = material switch
        {
            MaterialEnum.steel => m_MaterialSteel,
            MaterialEnum.iron => m_MaterialIron,
            _ => m_MaterialWood,
        };
        // Without a material for this choice, the renderers keep the look they have.
        if (look is null)
            return;
        foreach (var part in Object.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Material = look;
    }

    /// <summary>Bursts the crate and throws its pieces away from a point.</summary>
    public void AddExplosionForce(float force, Vector3 position, float radius)
    {
        // The swap comes first so that the pieces are active when they are pushed. On a crate that
        // has already burst it does nothing, but the pieces still get the push.
        DestryCrater();
        foreach (var (body, _, _) in m_rigidBodys ?? [])
            body.Blast(force * k_pieceForce, position, radius);
    }

    public void DestryCrater()
    {
        // Keeps a second call from repeating the sound and the effect.
        if (!m_Crate.Active)
            return;
        m_Audio?.PlayOnce(m_Clip);
        m_Effect?.Play();
        Object.Require<Body>().IsKinematic = true;
        Object.Require<Collider>().IsTrigger = true;
        m_Crate.Active = false;
        m_CrateDestroyed.Active = true;
    }

    /// <summary>
    /// The random sign and size make crates turn in different directions and at different speeds.
    /// </summary>
    protected override void OnCreated() =>
        Object.Require<Body>().AddTorque(Object.Up * RandomSource.Shared.Between(-k_torque, k_torque));

    protected override void OnEnabled()
    {
        SetMaterial(m_Material);
        m_Crate.Active = true;
        m_CrateDestroyed.Active = false;
        m_rigidBodys ??= [.. m_CrateDestroyed.GetAllInTree<Body>(includeInactive: true)
            .Select(static body => (body, body.Object.LocalPosition, body.Object.LocalRotation))];
        foreach (var (body, position, rotation) in m_rigidBodys)
        {
            body.Object.LocalPosition = position;
            body.Object.LocalRotation = rotation;
            // Puts the piece to rest, so that it doesn't carry on with the motion of an earlier
            // burst.
            body.Sleep();
        }
    }

    protected override void OnDisabled() => m_Crate.Active = false;
}
