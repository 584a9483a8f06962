using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Weapons;

/// <summary>Checks on the server the shots and the upgrades of guns that clients report.</summary>
public sealed partial class Shooting
{
    /// <summary>Seconds of fire that a bad connection may delay and then deliver all together.</summary>
    private const float k_LateFire = 1;

    /// <summary>Metres by which a muzzle may be away from where the server sees it, since hull and turret move.</summary>
    private const float k_Misplaced = 1.5f;

    /// <summary>
    /// Metres from the middle of a vehicle to the assumed muzzle of an empty launcher. The muzzle of a loaded one is its next
    /// missile.
    /// </summary>
    private const float k_UsualBarrel = 2;

    private readonly Action<ushort, ushort, ushort> CallCmdSendAddOnToServer;
    private readonly Allowance m_Shots = new();

    // Limits the shots of launchers, which have to be loaded in between.
    private readonly Allowance m_Missiles = new();

    private void CmdSendAddOnToServer(ushort pAddOnExplosion, ushort pAddMaxLaunchForce, ushort pAddFiresPerSecond)
    {
        var explosion = NetworkUtil.DecompressFloat(pAddOnExplosion);
        var force = NetworkUtil.DecompressFloat(pAddMaxLaunchForce);
        var rate = NetworkUtil.DecompressFloat(pAddFiresPerSecond);
        if (!float.IsFinite(explosion + force + rate))
            return;
        if (FairPlay.IsOfStranger(this))
        {
            var best = BestUpgrades.OfVehicles;
            var own = TankLibrary.GetTankDataForId(m_LandVehicle?.vehicleID ?? "").primaryWeapon.addOnExplosion;
            explosion = FairPlay.Limit(explosion, own + best.addOnExplosionForce);
            force = FairPlay.Limit(force, best.addOnFireLaucher);
            rate = FairPlay.Limit(rate, best.addOnFiresPerSecond);
        }
        addOnExplosion = explosion;
        addMaxLaunchForce = force;
        addFiresPerSecond = rate;
    }

    /// <summary>
    /// Refuses shots of destroyed vehicles and shots that come too fast. Limits the others to what this gun can do. Only shots of
    /// vehicles that another device controls are checked.
    /// </summary>
    private bool IsPossible(ref float pForce, ref Vector3 pForward, ref Vector3 pFirePosition)
    {
        if (!FairPlay.IsOfStranger(this))
            return true;
        var length = pForward.Length();
        if (length < 1e-3f || !FairPlay.CouldFire(Object) || !IsLoaded())
            return false;
        pForward /= length;
        pForce = Math.Clamp(pForce, 0, FullForce);
        StartAtGun(ref pFirePosition);
        return true;
    }

    /// <summary>
    /// Moves the start of a shot to where the muzzle can have been when the client fired. If the barrel reaches into something,
    /// the shot starts in front of that.
    /// </summary>
    private void StartAtGun(ref Vector3 pStart)
    {
        var muzzle = GetFireTransform()?.Position - Position ?? new Vector3(0, k_UsualBarrel / 2, k_UsualBarrel);
        var vehicle = FairPlay.NearestPlace(Object, pStart);
        var most = muzzle.Length() + k_Misplaced;
        if (!FairPlay.WasNear(Net, pStart, most, "fires from elsewhere than its gun"))
            pStart = vehicle + Vector3.Normalize(pStart - vehicle) * most;
        pStart = EndOfBarrel(vehicle + Vector3.UnitY * MathF.Max(muzzle.Y, 1), pStart);
    }

    private bool IsLoaded()
    {
        m_Shots.PerSecond = FireRate * 1.05;
        m_Shots.Most = 1 + FireRate * k_LateFire;
        if (!m_Shots.Take())
            return false;
        if (shellPosicion.Length == 0)
            return true;
        m_Missiles.Most = shellPosicion.Length + 1;
        m_Missiles.PerSecond = shellPosicion.Length / (m_ReloadTime * 0.9 + shellPosicion.Length / FireRate);
        return m_Missiles.Take();
    }
}
