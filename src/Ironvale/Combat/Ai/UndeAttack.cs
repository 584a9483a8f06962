using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Whether the unit's health has changed since the last check: an enemy has damaged the unit, or a comrade has alerted it.
/// </summary>
public sealed class UndeAttack : ConditionTask
{
    private float m_health;

    protected override void OnWake() => m_health = Object.Get<IHealth>()?.currentHealth ?? 0;

    protected override TaskResult OnTick()
    {
        if (Object.Get<IHealth>() is not { } health || Numbers.AreClose(health.currentHealth, m_health))
            return TaskResult.Failure;
        m_health = health.currentHealth;
        return TaskResult.Success;
    }
}
