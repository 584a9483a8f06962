using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Gives the player an advice at the moment when it helps.</summary>
public sealed partial class OwnMoments
{
    /// <summary>The template of an advice beside the tank.</summary>
    public Template m_Advice { get; set; } = null!;

    /// <summary>
    /// Shows an advice until the player has read it. Players who have read it before don't see it again. In the training, the
    /// lessons say the same.
    /// </summary>
    /// <param name="key">The name of the text.</param>
    /// <param name="tank">The player's tank.</param>
    /// <param name="subject">What the advice is about, and so must not cover; null for nothing besides the tank.</param>
    public static void Advise(string key, SceneObject tank, SceneObject? subject = null)
    {
        if (Instance is { IsRunning: true } own && GameSettings.Instance is not { gameType: NetworkGameType.Tutorial })
            TankAdvice.Show(own.m_Advice, key, tank, subject);
    }
}
