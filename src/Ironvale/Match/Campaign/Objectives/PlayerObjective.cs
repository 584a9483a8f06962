using Ironvale.Combat.Damage;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Base of objectives that fail when a certain thing happens to players' tanks. Until then they count as achieved.
/// </summary>
public abstract class PlayerObjective : Objective
{
    private readonly List<Health> m_watched = [];

    public override bool Forbids => true;

    public override void OnRoundStart()
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.m_Health is not { } health || m_watched.Contains(health))
                continue;
            m_watched.Add(health);
            Watch(health);
        }
        TrySetNewlyUnlocked();
    }

    protected IEnumerable<Health> PlayerHealths => m_watched.Where(static health => health.IsAlive());

    /// <summary>Starts to listen to events of a tank.</summary>
    protected abstract void Watch(Health health);

    protected abstract void StopWatching(Health health);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_watched.ForEach(StopWatching);
    }
}
