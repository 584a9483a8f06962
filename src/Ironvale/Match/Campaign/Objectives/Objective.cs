using Ironvale.Match.Rules;
using Ironvale.Profile;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Base of a level's objectives: something to achieve or to prevent. An objective watches one kind of event and reports its
/// result to the level's rules. While it is enabled, it is told about destroyed targets and entered zones.
/// </summary>
public abstract partial class Objective : Component
{
    private SinglePlayerRulesProcessor? m_RulesProcessor;
    private bool m_listens;

    /// <summary>Whether the result of this objective ends the level.</summary>
    public bool isPrimaryObjective { get; set; }

    /// <summary>The reward for a victory in which the objective is achieved. The player gets it when the level is over.</summary>
    public Reward reward { get; set; } = new(RewardType.None);

    /// <summary>
    /// Whether another victory can pay the reward. The objective that wins the level pays each time, and the others only once.
    /// </summary>
    public bool CanPay => isPrimaryObjective || lockState != LockState.PreviouslyUnlocked;

    public LockState lockState { get; private set; }

    /// <summary>
    /// Whether the objective is achieved in this play, also if it was already achieved in an earlier one.
    /// </summary>
    public bool IsMet { get; private set; }

    /// <summary>The task in the player's language.</summary>
    public abstract string objectiveDescription { get; }

    /// <summary>A short form of <see cref="objectiveDescription"/>, for small displays.</summary>
    public virtual string objectiveSummary => objectiveDescription;

    /// <summary>How much is achieved and how much is needed; null if the task can't be counted.</summary>
    public virtual (int Done, int Needed)? Count => null;

    /// <summary>The short text in a running level, with the present count or the remaining time.</summary>
    public virtual string currentSummary =>
        Count is var (done, needed) ? $"{objectiveSummary}: {done} / {needed}" : objectiveSummary;

    /// <summary>
    /// Whether the objective forbids something. It then counts as achieved until that happens, and can't be achieved after it.
    /// </summary>
    public virtual bool Forbids => false;

    /// <summary>What a player reads who has just done what the objective forbids.</summary>
    public virtual string LossText => Strings.GetValue("Campaign.StarLost", objectiveSummary);

    /// <summary>
    /// Whether the target matters for this objective. If it does, the game shows the player where the target is.
    /// </summary>
    public virtual bool IsAbout(SceneObject target) => false;

    /// <summary>Resets the objective at the start of each play of the level.</summary>
    public virtual void OnRoundStart() => TrySetLocked();

    public void SetRulesProcessor(SinglePlayerRulesProcessor rulesProcessor) => m_RulesProcessor = rulesProcessor;

    public void SetPreviouslyUnlocked() => lockState = LockState.PreviouslyUnlocked;

    protected virtual void EntersZone(SceneObject zoneObject, TargetZone zone) { }

    protected virtual void DestroyNpc(Npc npc) { }

    protected void TrySetLocked()
    {
        IsMet = false;
        TrySetLockState(LockState.Locked, LockState.PreviouslyUnlocked);
    }

    protected void TrySetNewlyUnlocked()
    {
        IsMet = true;
        TrySetLockState(LockState.NewlyUnlocked, LockState.PreviouslyUnlocked);
    }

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

    /// <summary>The event that an object has entered a zone.</summary>
    public sealed record EntersZoneArg(SceneObject zoneObject, TargetZone zone);
}
