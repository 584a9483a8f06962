using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Records what destroyed this device's player in a level, so that the panel after a lost level can give advice.
/// </summary>
public sealed class Losses
{
    private readonly List<LossCause> m_causes = [];
    private Health? m_health;

    /// <summary>
    /// The most frequent cause, and of equally frequent ones the latest; null if the player was never destroyed.
    /// </summary>
    public LossCause? MainCause => m_causes.Count == 0
        ? null
        : m_causes.AsEnumerable().Reverse().GroupBy(static cause => cause).MaxBy(static same => same.Count())!.Key;

    /// <summary>Clears the record, and starts to watch the player's tank.</summary>
    public void Watch(Health? health)
    {
        Stop();
        m_causes.Clear();
        m_health = health;
        m_health?.onDeath += Note;
    }

    public void Stop()
    {
        m_health?.onDeath -= Note;
        m_health = null;
    }

    private void Note(uint killer, Weapon weapon) => m_causes.Add(FindCause(m_health!.m_LastEnemyAttack.Alive(), weapon));

    private static LossCause FindCause(SceneObject? killer, Weapon weapon)
    {
        if (Util.isMine(weapon))
            return LossCause.Mine;
        if (weapon is Weapon.Fire or Weapon.Barrel or Weapon.FuelTruck)
            return LossCause.Fire;
        if (killer is { Layer: GameLayers.Terrorist or GameLayers.Military })
            return LossCause.Soldier;
        if (killer?.Get<TurretLeader>() is not null)
            return LossCause.GunPost;
        if (killer?.Get<Heli>() is not null)
            return LossCause.Helicopter;
        return weapon == Weapon.none && killer?.Get<LandVehicle>() is null ? LossCause.Accident : LossCause.Tank;
    }
}
