using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Vehicles;

public sealed partial class Heli
{
    private void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        StopDust();
        ReportKill(pNetIDByEnemy);
        checkDetonaterSelf(pWeaponType, pNetIDByEnemy);
        if (HasAuthority)
            Util.RemoveNetworkInstance(Object);
    }

    /// <summary>On the killer's own device: reports what counts for an achievement. Nothing counts for destroying their own drones.</summary>
    private void ReportKill(uint pKiller)
    {
        if (!m_health.IsDeath() || NetClient.Find(pKiller)?.Object is not { } killer || killer == owner
            || killer.Get<PlayerIdentity>() is not { IsLocalPlayer: true } player)
            return;
        PlayerDataManager.Instance?.ReportDeed(player.m_UserID, m_HeliType switch
        {
            HeliType.Attack => Deed.ShootDownAttackHelicopter,
            HeliType.Transport => Deed.ShootDownTransportHelicopter,
            _ => Deed.ShootDownDrone,
        });
    }
}
