/*
 * Subscribes one handler, supplied by the subclass, to the damage event of each tank health that
 * the base class collects at round start.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Match.Objectives;

/// <summary>Base of objectives about damage to the player's tanks.</summary>
public abstract class OnTakeDamageObjective : PlayerObjective
{
    protected override void Watch(Health health) => health.onTakeDamage += onTakeDamage;

    /// <summary>
    /// Runs only when the objective is destroyed, so a disabled one still hears damage.
    /// </summary>
    protected override void StopWatching(Health health) => health.onTakeDamage -= onTakeDamage;

    protected abstract void onTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeapn);
}
