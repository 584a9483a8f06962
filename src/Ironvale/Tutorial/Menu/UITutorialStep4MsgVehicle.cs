using Ironvale.Garage;
using Ironvale.Profile;

namespace Ironvale.Tutorial;

/// <summary>
/// Introduces the garage. A player who has a vehicle already continues with the step in which a mine is bought.
/// </summary>
public sealed class UITutorialStep4MsgVehicle : TutorialMoveBase
{
    private const int k_stepsToMine = 5;

    public UIUpgradePanel m_UIUpgradePanel { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (PlayerDataManager.Instance is { IsAnyTankUnlocked: true })
            StartRoutine(m_UIUpgradePanel.OpenMine(() => tutorialManager.MoveBy(k_stepsToMine)));
    }
}
