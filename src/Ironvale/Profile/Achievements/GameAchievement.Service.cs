using Ironvale.Engine.Services;

namespace Ironvale.Profile;

public sealed partial class GameAchievement
{
    /// <summary>Tells the online-games service, if the player is signed in there and it doesn't know yet.</summary>
    public void Report()
    {
        if (GamesService.User is null || Reported || (TotalSteps < 2 && !IsUnlocked))
            return;
        var percent = TotalSteps < 2 ? 100 : CurrentSteps * 100.0 / TotalSteps;
        var steps = CurrentSteps;
        // What failed, or was passed by a later step, is reported again.
        GamesService.ReportAchievement(ID, percent, success => Reported |= success && steps == CurrentSteps);
    }
}
