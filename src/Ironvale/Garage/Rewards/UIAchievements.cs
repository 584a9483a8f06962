using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Shows the badges of all achievements that the game can award: first those that the player has reached, then those with the most
/// progress. Others are shown only if the player has progress with them.
/// </summary>
public sealed class UIAchievements : ScrolledPanel
{
    public UiRect m_Badges { get; set; } = null!;

    public Template m_BadgePrefab { get; set; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        foreach (var old in m_Badges.Object.GetAllInTree<UIAchievement>())
            old.Object.Destroy();
        var mine = PlayerDataManager.Instance?.GetUnlockAchievements().ToDictionary(static one => one.ID) ?? [];
        var shown = Achievements.GetListAchievements()
            .Where(one => one.Deed is not null || mine.ContainsKey(one.ID))
            .Select(one => (Goal: one, Mine: mine.GetValueOrDefault(one.ID)))
            .OrderByDescending(static one => one.Mine is { IsUnlocked: true })
            .ThenByDescending(static one => one.Mine?.CurrentSteps / (float)one.Goal.TotalSteps ?? 0);
        foreach (var (goal, progress) in shown)
            m_BadgePrefab.Make(m_Badges.Object).Require<UIAchievement>().Show(goal, progress);
    }
}
