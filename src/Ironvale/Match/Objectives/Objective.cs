using Ironvale.Match.Rules;
using Ironvale.Profile;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Something to reach in a level, or to keep from happening. It watches one kind of event and tells the level's rules. While it
/// is enabled it hears of targets that were destroyed and of zones that were entered.
/// </summary>
public abstract partial class Objective : Component
{
    [Authored] private SinglePlayerRulesProcessor? m_RulesProcessor;
    private bool m_listens;

    /// <summary>Whether its result ends the level.</summary>
    public bool isPrimaryObjective { get; set; }

    /// <summary>Granted when the level is over.</summary>
    public Reward reward { get; set; } = new(RewardType.None);

    public LockState lockState { get; private set; }

    /// <summary>What is to be done, in the player's language.</summary>
    public abstract string objectiveDescription { get; }

    /// <summary>The same for where there is little room.</summary>
    public virtual string objectiveSummary => objectiveDescription;

    /// <summary>How many there are and how many are wanted, for what can be counted.</summary>
    public virtual (int Done, int Needed)? Count => null;

    /// <summary>The short text as it stands in a running level: how many there are, or how much time is left.</summary>
    public virtual string currentSummary =>
        Count is var (done, needed) ? $"{objectiveSummary}: {done} / {needed}" : objectiveSummary;

    /// <summary>Whether it asks for that one's end, or for its safety, so that marks shall lead there.</summary>
    public virtual bool IsAbout(SceneObject target) => false;

    /// <summary>Each play of the level begins with it, and with nothing achieved in that play; it may come twice.</summary>
    public virtual void OnRoundStart() => TrySetLocked();

    public void SetRulesProcessor(SinglePlayerRulesProcessor rulesProcessor) => m_RulesProcessor = rulesProcessor;

    public void SetPreviouslyUnlocked() => lockState = LockState.PreviouslyUnlocked;

    protected virtual void EntersZone(SceneObject zoneObject, TargetZone zone) { }

    protected virtual void DestroyNpc(Npc npc) { }

    protected void TrySetLocked() => TrySetLockState(LockState.Locked, LockState.PreviouslyUnlocked);

    protected void TrySetNewlyUnlocked() => TrySetLockState(LockState.NewlyUnlocked, LockState.PreviouslyUnlocked);

    protected void TrySetLockState(LockState newState, LockState blockingState)
    {
        if (lockState != blockingState)
            lockState = newState;
    }

    protected override void OnEnabled()
    {
        if (m_listens)
            return;
        m_listens = true;
        TimeEventManager.addListener(GameConsts.K_EVENT_ZONE_OBJECT, HearZone);
        TimeEventManager.addListener(GameConsts.k_EVENT_DESTROY_NPC, HearDeath);
    }

    protected override void OnDisabled() => StopListening();

    protected override void OnDestroyed() => StopListening();

    private void StopListening()
    {
        if (!m_listens)
            return;
        m_listens = false;
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_ZONE_OBJECT, HearZone);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_DESTROY_NPC, HearDeath);
    }

    private void HearZone(object? payload)
    {
        if (payload is EntersZoneArg entered)
            EntersZone(entered.zoneObject, entered.zone);
    }

    private void HearDeath(object? payload)
    {
        if (payload is Npc npc)
            DestroyNpc(npc);
    }

    /// <summary>Something has entered a zone.</summary>
    public sealed record EntersZoneArg(SceneObject zoneObject, TargetZone zone);
}
