/*
 * Seats the gun's shells at the model's missile places, and the side with authority removes the
 * turret when it dies.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>A turret that fires missiles, which are visible on it. It works without a soldier.</summary>
public sealed class RLauncher : TurretLeader
{
    protected override void OnCreated()
    {
        base.OnCreated();
        // The health is only set in OnInitRender, which the base call may run.
        m_health?.addCameraControlTargets();
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        if (Object.Get<Shooting>() is not { } gun)
            return;
        // Must follow the base call, because MountGun there clears or replaces these places.
        gun.shellPosicion = [.. ((RLauncherRender)pRenderType).m_MisselesTransform];
        gun.SpawLocalPoolShell();
    }

    protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        base.OnDeath(pNetIDByEnemy, pWeaponType);
        if (HasAuthority)
            Util.RemoveNetworkInstance(Object);
    }
}
