using Ironvale.Combat.Items;
using Ironvale.Match.Rules;

namespace Ironvale.Match.Objectives;

/// <summary>The player must not pick up any item.</summary>
public sealed class NoPowerUp : Objective
{
    private bool m_hearsOfItems;
    private string m_taken = "Other";

    /// <summary>Whether the player would lose a star by taking an item.</summary>
    public static bool IsAtStake => GameManager.Instance?.rulesProcessor is SinglePlayerRulesProcessor level
        && Array.Exists(level.objectives, static goal => goal is NoPowerUp { lockState: LockState.NewlyUnlocked });

    public override string objectiveDescription => Strings.GetValue("NoPowerUp.Description");

    public override string objectiveSummary => Strings.GetValue("NoPowerUp.Summary");

    public override bool Forbids => true;

    public override string LossText => Strings.GetValue($"NoPowerUp.Taken{m_taken}");

    public override void OnRoundStart()
    {
        if (!m_hearsOfItems)
            TimeEventManager.addListener(GameConsts.K_EVENT_USINGITEM, OnItemUsed);
        m_hearsOfItems = true;
        TrySetNewlyUnlocked();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopHearing();
    }

    private void OnItemUsed(object? payload)
    {
        if (payload is not uint netId || GameManager.s_Tanks.Find(one => one.m_Health?.NetId == netId) is not { } tank)
            return;
        m_taken = Scenes.FindAll<PeakupObject>()
            .Where(static item => item.hasUsed)
            .MinBy(item => Vector3.DistanceSquared(item.Position, tank.m_Instance.Position)) switch
        {
            PeakupAmmoBox => "Ammunition",
            PeakupShield => "Shield",
            _ => "Other",
        };
        Failed();
        StopHearing();
    }

    private void StopHearing()
    {
        if (m_hearsOfItems)
            TimeEventManager.RemoveListener(GameConsts.K_EVENT_USINGITEM, OnItemUsed);
        m_hearsOfItems = false;
    }
}
