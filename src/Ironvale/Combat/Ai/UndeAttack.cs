using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Whether the unit's health has changed since the last check. Damage lowers it, and the alert of a comrade raises it by a tiny
/// amount so that this task notices the alert.
/// </summary>
public sealed class UndeAttack : ConditionTask
{
    /// <summary>Receives the unit that caused the last damage, or null.</summary>
    public Shared<SceneObject>? Attacker;

    private float m_health;

    protected override void OnWake() => m_health = Object.Get<IHealth>()?.currentHealth ?? 0;

    protected override TaskResult OnTick()
    {
        if (Object.Get<IHealth>() is not { } health || Numbers.AreClose(health.currentHealth, m_health))
            return TaskResult.Failure;
        m_health = health.currentHealth;
        Attacker?.Value = (health as HealthCustom)?.m_LastEnemyAttack.Alive()!;
        return TaskResult.Success;
    }
}
