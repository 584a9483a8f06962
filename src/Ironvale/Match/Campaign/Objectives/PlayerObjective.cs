using Ironvale.Combat.Damage;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Base of objectives about things that must not happen to the tanks of players. They count as achieved until it
/// happens.
/// </summary>
public abstract class PlayerObjective : Objective
{
    private readonly List<Health> m_watched = [];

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
