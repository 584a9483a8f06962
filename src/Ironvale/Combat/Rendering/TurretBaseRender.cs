using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Rendering;

/// <summary>The look of something that carries a gun.</summary>
public class TurretBaseRender : BaseRender
{
    /// <summary>The muzzle, looking where it shoots, for a gun with only one.</summary>
    public SceneObject? m_FireTransform { get; set; }

    /// <summary>The muzzles or missile mounts, in the order in which they shoot.</summary>
    public List<SceneObject> m_FiresTransform { get; set; } = [];

    /// <summary>The part that turns to aim, if any.</summary>
    public SceneObject? m_Turrent { get; set; }

    /// <summary>The part that raises and lowers the barrel, if any.</summary>
    public SceneObject? m_Cradle { get; set; }

    public SceneObject? fireTransform => m_FireTransform;

    public override SceneObject? FliesOff => m_Turrent;

    /// <summary>Where the first shot comes from.</summary>
    protected virtual SceneObject? Muzzle => m_FireTransform ?? m_FiresTransform.FirstOrDefault();

    public override void SetDefaults()
    {
        base.SetDefaults();
        m_Turrent?.LocalRotation = Quaternion.Identity;
        // Where it stands now is where the next gun takes it to rest.
        PutBack(m_Cradle, Object.Template?.Original.Get<TurretBaseRender>()?.m_Cradle);
    }

    /// <summary>Puts a part where the template has it.</summary>
    protected static void PutBack(SceneObject? part, SceneObject? asMade)
    {
        if (asMade is null)
            return;
        part?.LocalPosition = asMade.LocalPosition;
        part?.LocalRotation = asMade.LocalRotation;
    }

    /// <summary>Metres that a shot carries over level ground, for the data sheets of the garage.</summary>
    /// <param name="maxLaunchForce">How fast it leaves, in metres per second.</param>
    public float CalcMaxDist(float maxLaunchForce)
    {
        if (Muzzle is not { } muzzle)
            return 0;
        var atRest = Rotations.Angle(Object.Forward, muzzle.Forward);
        var elevation = MathF.Max(atRest, GunLaying.k_MaxElevation) * Rotations.ToRadians;
        var height = MathF.Abs(Vector3.Dot(muzzle.Position - Position, Object.Up)) / Object.Scale.Y;
        return PhysicsUtil.LaunchOblique_DistanceX(maxLaunchForce, elevation, height, 0);
    }
}
