using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>The look of a land vehicle, with the parts that its rules and effects need.</summary>
public sealed class LandVehicleRender : TurretBaseRender
{
    /// <summary>Names the model.</summary>
    public string m_id { get; set; } = "";

    /// <summary>Where smoke comes out when it is damaged.</summary>
    public SceneObject? smokerPos { get; set; }

    /// <summary>The part that a shot throws back.</summary>
    public SceneObject? recoilItem { get; set; }

    public override void SetDefaults()
    {
        base.SetDefaults();
        PutBack(recoilItem, Object.Template?.Original.Get<LandVehicleRender>()?.recoilItem);
    }

    /// <summary>Where the right track or wheel raises dust.</summary>
    public SceneObject? rightDustTrail { get; set; }

    public SceneObject? leftDustTrail { get; set; }

    /// <summary>Shown over the leader of a match.</summary>
    public SceneObject? leaderFlag { get; set; }

    public List<BlobShadow> shadow { get; set; } = [];

    /// <summary>The front wheels, if they steer.</summary>
    public SceneObject? frontLeftTire { get; set; }

    public SceneObject? frontRightTire { get; set; }

    /// <summary>Loops while it stands; null for the sound that all vehicles have.</summary>
    public AudioClip? engineIdling { get; set; }

    /// <summary>Loops while it drives.</summary>
    public AudioClip? engineDriving { get; set; }

    /// <summary>What its main gun sounds like; null for what the weapon says.</summary>
    public AudioClip? gunClip { get; set; }

    /// <summary>How large the fire at its muzzle is; 1 for a usual gun.</summary>
    public float gunSize { get; set; } = 1;
}
