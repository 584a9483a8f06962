using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Rendering;

/// <summary>The model of an object with a gun.</summary>
public class TurretBaseRender : BaseRender
{
    /// <summary>The muzzle, or the first of several places of missiles. Its forward direction is that of the shots.</summary>
    public SceneObject? m_FireTransform { get; set; }

    /// <summary>
    /// The places from which the gun fires: its only muzzle, or the places of several missiles, of which the last is fired first.
    /// If the list is empty, the gun uses <see cref="m_FireTransform"/>.
    /// </summary>
    public List<SceneObject> m_FiresTransform { get; set; } = [];

    /// <summary>The part that turns to aim; null for none.</summary>
    public SceneObject? m_Turrent { get; set; }

    /// <summary>The part that raises and lowers the barrel; null for none.</summary>
    public SceneObject? m_Cradle { get; set; }

    public SceneObject? fireTransform => m_FireTransform;

    public override SceneObject? FliesOff => m_Turrent;

    /// <summary>The muzzle, or the place of one of the missiles.</summary>
    protected virtual SceneObject? Muzzle => m_FireTransform ?? m_FiresTransform.FirstOrDefault();

    public override void SetDefaults()
    {
        base.SetDefaults();
        m_Turrent?.LocalRotation = Quaternion.Identity;
        // The gun takes the present rotation of this part as its resting one, so it is reset too.
        PutBack(m_Cradle, Object.Template?.Original.Get<TurretBaseRender>()?.m_Cradle);
    }

    /// <summary>Resets a part to the pose that it has in the template.</summary>
    protected static void PutBack(SceneObject? part, SceneObject? asMade)
    {
        if (asMade is null)
            return;
        part?.LocalPosition = asMade.LocalPosition;
        part?.LocalRotation = asMade.LocalRotation;
    }

    /// <summary>Returns the distance in metres that a shot reaches on level ground, for the data sheets in the garage.</summary>
    /// <param name="maxLaunchForce">The speed of the shot in metres per second.</param>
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
