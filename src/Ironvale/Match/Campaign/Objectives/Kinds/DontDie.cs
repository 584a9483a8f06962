/*
 * Counts the deaths reported by each Health passed to Watch and fails the objective at the first
 * one beyond the limit. The count starts again at zero with each round.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Match.Objectives;

/// <summary>The player's tank may be destroyed at most <see cref="m_MaxDie"/> times.</summary>
public sealed class DontDie : PlayerObjective
{
    private int m_CountDie;

    public float m_MaxDie { get; set; } = 1;

    public override string objectiveDescription =>
        m_MaxDie == 0 ? Strings.GetValue("DontDie.Description0") : Strings.GetValue("DontDie.Description1", m_MaxDie);

    public override string objectiveSummary =>
        m_MaxDie == 0 ? objectiveDescription : Strings.GetValue("DontDie.Summary", m_MaxDie);

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        m_CountDie = 0;
    }

    protected override void Watch(Health health) => health.onDeath += OnDied;

    protected override void StopWatching(Health health) => health.onDeath -= OnDied;

    private void OnDied(uint killer, Weapon weapon)
    {
        // The count rises before the comparison: with a limit of 1 the first death gives 1 > 1 and
        // is allowed, and the second gives 2 > 1 and fails.
        if (++m_CountDie > m_MaxDie)
            Failed();
    }
}
