using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.UI.Hud;

/// <summary>Gives the player an advice at the moment when it helps.</summary>
public sealed partial class OwnMoments
{
    // The least number of seconds between two advices, so that they don't disturb the fight.
    private const double k_adviceInterval = 10;

    private double m_advisedAt = double.NegativeInfinity;

    /// <summary>The template of an advice beside the tank.</summary>
    public Template m_Advice { get; set; } = null!;

    /// <summary>
    /// Shows an advice at the next calm moment, if there is one soon. Players who have read it before don't see it again. In the
    /// training, the lessons say the same.
    /// </summary>
    /// <param name="key">The name of the text.</param>
    /// <param name="tank">The player's tank.</param>
    /// <param name="beside">The thing beside which the advice appears; null for the tank.</param>
    public static void Advise(string key, SceneObject tank, SceneObject? beside = null)
    {
        if (Instance is not { IsRunning: true } own || GameSettings.Instance is { gameType: NetworkGameType.Tutorial }
            || !Clock.HasPassed(own.m_advisedAt, k_adviceInterval) || kvPlayerPrefs.HasRead(key))
            return;
        own.m_advisedAt = Clock.GameTime;
        TankAdvice.Show(own.m_Advice, key, tank, beside ?? tank);
    }
}
