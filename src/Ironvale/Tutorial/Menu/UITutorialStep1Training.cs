using Ironvale.Profile;

namespace Ironvale.Tutorial;

/// <summary>
/// Offers the training. The step is skipped for players who have played since the program started, have ever finished the
/// training, own a vehicle, or have got the coins for one.
/// </summary>
public sealed class UITutorialStep1Training : TutorialMoveBase
{
    protected override void OnEnabled()
    {
        var player = PlayerDataManager.Instance!;
        if (Object.GetInAncestors<MenuTutorial>() is { HasFought: true }
            || player.IsAnyTankUnlocked
            || StarterKit.HasCoins(player)
            || player.GetUnlockAchievements().Exists(static one => one.ID == GameConsts.achievement_apprentice))
            tutorialManager.Next();
    }
}
