/*
 * Listens for the event of a used item and fails the objective when the event's network id belongs
 * to a tank in GameManager.s_Tanks. It listens from the start of a round until the first failure
 * or its own destruction.
 */
using Ironvale.Combat.Items;

namespace Ironvale.Match.Objectives;

/// <summary>The player must not pick up any item.</summary>
public sealed class NoPowerUp : Objective
{
    private bool m_hearsOfItems;
    /// <summary>
    /// The end of the key that LossText reads, such as "NoPowerUp.TakenShield".
    /// </summary>
    private string m_taken = "Other";

    /// <summary>Whether the chosen level has this objective. The crates of such a level hold only coins.</summary>
    public static bool IsInLevel => GameSettings.Instance is { isSinglePlayer: true, map.rulesProcessor.Original: { } rules }
        && rules.Get<NoPowerUp>() is not null;

    public override string objectiveDescription => Strings.GetValue("NoPowerUp.Description");

    public override string objectiveSummary => Strings.GetValue("NoPowerUp.Summary");

    public override bool Forbids => true;

    public override string LossText => Strings.GetValue($"NoPowerUp.Taken{m_taken}");

    public override void OnRoundStart()
    {
        // Rounds can start repeatedly, and the flag keeps the listener from being added twice.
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
        // The event names only the tank, so the item is taken to be the used one nearest to it.
        // With no used item, MinBy gives null and the result is "Other". This must precede Failed,
        // so that LossText already names the right item.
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
