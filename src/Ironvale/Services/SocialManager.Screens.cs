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

    public void ShowAchievementsUI()
    {
        if (!authenticated)
            return;
        AnalyticsManager.ScreenVisitAchievements();
        WindowsManager.Instance!.ShowAchievements();
    }
}
