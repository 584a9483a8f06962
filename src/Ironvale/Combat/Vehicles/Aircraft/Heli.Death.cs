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

    /// <summary>On the killer's own device: reports the achievement. Players get none for destroying their own drones.</summary>
    private void ReportKill(uint pKiller)
    {
        if (!m_health.IsDeath() || NetClient.Find(pKiller)?.Object is not { } killer || killer == owner
            || killer.Get<PlayerIdentity>() is not { IsLocalPlayer: true } player)
            return;
        PlayerDataManager.Instance?.ReportAchievement(player.m_UserID, m_HeliType switch
        {
            HeliType.Attack => GameConsts.achievement_air_destroyer_ii,
            HeliType.Transport => GameConsts.achievement_air_destroyer_i,
            _ => GameConsts.achievement_drone_destroyer,
        }, pSilent: false);
    }
}
