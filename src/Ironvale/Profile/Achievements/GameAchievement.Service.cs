using Ironvale.Players;

namespace Ironvale.Profile;

public sealed partial class GameAchievement
{
    /// <summary>
    /// Reports the progress to the online-games service, which isn't the game's own server, if the player is signed in there and
    /// the progress isn't reported yet.
    /// </summary>
    public void Report()
    {
        if (GamesService.User is null || Reported || (TotalSteps < 2 && !IsUnlocked))
            return;
        var percent = TotalSteps < 2 ? 100 : CurrentSteps * 100.0 / TotalSteps;
        var steps = CurrentSteps;
        // Progress counts as reported only if the report succeeded and no further step was made meanwhile.
        GamesService.ReportAchievement(ID, percent, success => Reported |= success && steps == CurrentSteps);
    }
}
