using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Infantry;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// Gives players points for what they destroy, and ranks for their points. Kills only bring points in scenes that have this
/// component.
/// </summary>
public sealed partial class ScoreManager : Singleton<ScoreManager>
{
    /// <summary>The points for the tank of a player or bot.</summary>
    internal static uint PointsOfTank => PointsPer("PLAYER", 400);

    /// <summary>
    /// Gives points and achievements for a destroyed object. Called on the server and on each client, but only the killer's own
    /// device counts them.
    /// </summary>
    public static void ComputerScoreOnDeath(SceneObject dead, SceneObject? byEnemy, Weapon weapon)
    {
        if (!InstanceExists || GameManager.Instance is { IsDecided: true } || !byEnemy.IsAlive() || byEnemy == dead
            || PlayerDataManager.Instance is not { } data
            || byEnemy.Get<PlayerIdentity>() is not { IsLocalPlayer: true } killer)
            return;
        data.AddRoundPoints(killer.m_UserID, CalcPoints(dead));
        if (dead.Get<Heli>() is { } heli && heli.owner != byEnemy)
        {
            data.ReportDeed(killer.m_UserID, heli.m_HeliType switch
            {
                HeliType.Attack => Deed.ShootDownAttackHelicopter,
                HeliType.Transport => Deed.ShootDownTransportHelicopter,
                _ => Deed.ShootDownDrone,
            });
        }
        if (dead.Get<LandVehicle>() is not { } vehicle)
            return;
        if (vehicle.m_VehicleType == VehicleType.Transport)
            data.ReportDeed(killer.m_UserID, Deed.DestroyTransport);
        if (weapon == Weapon.Barrel)
            data.ReportDeed(killer.m_UserID, Deed.DestroyWithBarrel);
    }

    /// <summary>Returns the points for destroying an object.</summary>
    public static uint CalcPoints(SceneObject dead)
    {
        if (dead.Get<artefactUnit>() is { artefactType: var kind })
            return (uint)Math.Max(
                0, KvRemoteSettings.GetPointsPerAterfact(kind, ArtefactLibrary.Instance?.GetDataForId(kind).poins ?? 0));
        if (dead.Get<Soldier>() is not null)
            return PointsPer("SOLDIER", 10);
        if (GameManager.FindTankByInstance(dead) is not null)
            return PointsOfTank;
        if (dead.Get<LandVehicle>() is { m_VehicleType: var vehicle })
        {
            return vehicle switch
            {
                VehicleType.AttackTank or VehicleType.AttackVehicle => PointsPer("LANDVEHICLE_ATTACK", 200),
                VehicleType.Transport => PointsPer("LANDVEHICLE_TRASNPORT", 60),
                _ => 0,
            };
        }
        return dead.Get<Heli>()?.m_HeliType switch
        {
            HeliType.Attack => PointsPer("HELI_ATTACK", 300),
            HeliType.Transport => PointsPer("HELI_TRASNPORT", 100),
            _ => 0,
        };
    }

    // A setting below zero counts as zero.
    private static uint PointsPer(string kind, int usual) => (uint)Math.Max(0, KvRemoteSettings.GetPointsPerItem(kind, usual));
}
