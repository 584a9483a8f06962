using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

// The screens of the online-games service, which isn't the game's own server. They open only for players who are signed in.
public sealed partial class SocialManager
{
    public void ShowLeaderboardUI()
    {
        if (!authenticated)
            return;
        AnalyticsManager.ScreenVisitLeaderboard();
        WindowsManager.Instance!.ShowLeaderboards();
    }

    /// <summary>
    /// Shows all achievements that the game can award, with the player's progress. Others are shown only if the player has
    /// progress with them.
    /// </summary>
    public void ShowAchievementsUI()
    {
        if (!authenticated || PlayerDataManager.Instance is not { } data)
            return;
        AnalyticsManager.ScreenVisitAchievements();
        var mine = data.GetUnlockAchievements().ToDictionary(static one => one.ID);
        var lines = Achievements.GetListAchievements()
            .Where(one => one.Deed is not null || mine.ContainsKey(one.ID))
            .Select(one => (one.localizedDescriptin, one.TotalSteps, Mine: mine.GetValueOrDefault(one.ID)))
            .OrderByDescending(static one => one.Mine is { IsUnlocked: true })
            .ThenByDescending(static one => one.Mine?.CurrentSteps / (float)one.TotalSteps ?? 0)
            .Select(static one => one.Mine is { IsUnlocked: true }
                ? $"<color=#{Theme.Accent.ToHex()}>{Icons.Check}  {one.localizedDescriptin}</color>"
                : one.TotalSteps > 1
                    ? $"{Icons.Trophy}  {one.localizedDescriptin} ({one.Mine?.CurrentSteps ?? 0}/{one.TotalSteps})"
                    : $"{Icons.Trophy}  {one.localizedDescriptin}");
        WindowsManager.Instance!.ShowReadme(
            $"<size=24>{Strings.GetValue("UserPanel.bb_achievement")}</size>\n\n{string.Join("\n<size=8> </size>\n", lines)}");
    }
}
