namespace Ironvale.Match.Objectives;

/// <summary>The player must not pick up any item.</summary>
public sealed class NoPowerUp : Objective
{
    private bool m_hearsOfItems;

    public override string objectiveDescription => Strings.GetValue("NoPowerUp.Description");

    public override string objectiveSummary => Strings.GetValue("NoPowerUp.Summary");

    public override bool Forbids => true;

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
        if (payload is not uint netId || !GameManager.s_Tanks.Exists(tank => tank.m_Health?.NetId == netId))
            return;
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
