using Ironvale.Players;

namespace Ironvale.Profile;

public sealed partial class Achievements
{
    /// <summary>
    /// Merges the player's progress with that at the online-games service, which isn't the game's own server: for each
    /// achievement the higher progress counts.
    /// </summary>
    public void SyncSocialAchievement() => GamesService.LoadAchievements(theirs =>
    {
        foreach (var achievement in theirs)
        {
            if (ReturnUnlokedAchievement(achievement.Id) is { } mine)
                Sync(mine, (int)(achievement.Percent * mine.TotalSteps / 100), achievement.IsCompleted);
        }
    });

    private static void Sync(GameAchievement mine, int remoteSteps, bool isCompleted)
    {
        if (remoteSteps == mine.CurrentSteps && isCompleted == mine.IsUnlocked)
            return;
        mine.Reported = mine.CurrentSteps <= remoteSteps && !mine.IsUnlocked;
        mine.CurrentSteps = Math.Max(remoteSteps, Math.Min(mine.TotalSteps, mine.CurrentSteps));
        mine.IsUnlocked |= isCompleted;
        mine.Report();
    }
}
