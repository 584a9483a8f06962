using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The model of a land vehicle, with the parts that the vehicle's code needs.</summary>
public sealed class LandVehicleRender : TurretBaseRender
{
    /// <summary>The name of the model's template.</summary>
    public string m_id { get; set; } = "";

    /// <summary>The place of the smoke from a damaged vehicle.</summary>
    public SceneObject? smokerPos { get; set; }

    /// <summary>The part that moves back with a shot.</summary>
    public SceneObject? recoilItem { get; set; }

    public override void SetDefaults()
    {
        base.SetDefaults();
        PutBack(recoilItem, Object.Template?.Original.Get<LandVehicleRender>()?.recoilItem);
    }

    /// <summary>The place where the right track or wheel raises dust.</summary>
    public SceneObject? rightDustTrail { get; set; }

    public SceneObject? leftDustTrail { get; set; }

    /// <summary>The flag for the vehicle of the player who leads the score table. A fixed name that nothing uses.</summary>
    public SceneObject? leaderFlag { get; set; }

    public List<BlobShadow> shadow { get; set; } = [];

    /// <summary>The left front wheel; null if the wheels don't steer.</summary>
    public SceneObject? frontLeftTire { get; set; }

    public SceneObject? frontRightTire { get; set; }

    /// <summary>
    /// The engine's sound while the vehicle stands. If this or <see cref="engineDriving"/> is null, a vehicle that gets this
    /// model keeps the engine sounds that it had before.
    /// </summary>
    public AudioClip? engineIdling { get; set; }

    /// <summary>The engine's sound while the vehicle drives.</summary>
    public AudioClip? engineDriving { get; set; }

    /// <summary>The sound of the main gun; null for the usual sound of what it fires.</summary>
    public AudioClip? gunClip { get; set; }

    /// <summary>The size of the flash at the muzzle; 1 for a usual gun.</summary>
    public float gunSize { get; set; } = 1;
}
