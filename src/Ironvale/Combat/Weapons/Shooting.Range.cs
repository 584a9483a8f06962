namespace Ironvale.Combat.Weapons;

/// <summary>How far it shoots.</summary>
public sealed partial class Shooting
{
    private bool m_HasComplained;
    [Authored] private SceneObject? m_Turret;

    /// <summary>The part that turns to aim. The display of the charge turns with it.</summary>
    public SceneObject? turret
    {
        get => m_Turret;
        set
        {
            m_Turret = value;
            if (value is null || m_AimSlider?.Object.Parent is not { } holder)
                return;
            holder.Active = true;
            holder.SetParent(value);
        }
    }

    /// <summary>Whether its best shot, once aimed, would carry as far as that.</summary>
    public bool TargetInRange(Vector3 pTarget) => TargetInRange(pTarget, out _);

    public bool TargetInRange(Vector3 pTarget, out float maxDistance)
    {
        maxDistance = 0;
        if (GetFireTransform() is not { } muzzle)
            return shellPosicion.Length == 0 && Complain("muzzle");
        if (m_Turret.Alive() is not { } pivot)
            return Complain("turret");
        var towards = (pTarget - muzzle.Position) with { Y = 0 };
        var angle = PhysicsUtil.AngleSigned(pivot.Forward with { Y = 0 }, towards, Vector3.UnitY);
        var turn = Rotations.AboutAxis(pivot.Up, angle);
        var from = Vector3Util.RotatePointAroundPivot(muzzle.Position, pivot.Position, turn);
        maxDistance = PhysicsUtil.LaunchOblique_DistanceX(FullForce, Vector3.Transform(muzzle.Forward, turn), from.Y, pTarget.Y);
        return Vector3.Distance(pTarget, pivot.Position) - Vector3.Distance(pivot.Position, muzzle.Position) <= maxDistance;
    }

    // Whoever aims asks in every step.
    private bool Complain(string pMissing)
    {
        if (!m_HasComplained)
            Log.Error($"{Name} can't aim its {weapon}: it has no {pMissing}.");
        m_HasComplained = true;
        return false;
    }
}
