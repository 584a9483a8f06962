using Ironvale.Engine.Platform;
using Ironvale.Profile;

namespace Ironvale.UI.Framework;

// Ends the program when the player goes back from the main menu or closes the window.
public sealed partial class WindowsManager
{
    private const string k_QuitReason = "the player left the menus";
    private const float k_WarningSeconds = 3;

    // The seconds after a step back in which another one doesn't lead out of the program.
    private const double k_PauseBeforeQuit = 0.8;

    private double m_LastStepBack = double.NegativeInfinity;
    private double m_warnedUntil;

    /// <summary>Whether the player has asked to quit, and the next step back does it. The button to quit then says so.</summary>
    public bool QuitsNext => Clock.RealTime < m_warnedUntil && currentPanel == m_MainPanel;

    private static string QuitQuestion => Strings.GetValue("Saving.Quit", DataFolder.Path);

    /// <summary>Ends the program. If progress would be lost, the player is asked first.</summary>
    public void Quit()
    {
        if (IsProgressSafe())
            GameLoop.Quit(k_QuitReason);
    }

    /// <summary>
    /// Called when the player goes back from the first menu, by whatever key, button or link. The first step warns, and the next
    /// one ends the program. Steps that follow a step between menus too quickly do nothing, because a player who goes back several
    /// times in a row only wants to reach the first menu.
    /// </summary>
    private void StepOut()
    {
        if (Clock.RealTime < m_LastStepBack + k_PauseBeforeQuit)
            m_LastStepBack = Clock.RealTime;
        else if (QuitsNext)
            Quit();
        else
            m_warnedUntil = Clock.RealTime + k_WarningSeconds;
    }

    /// <summary>
    /// Whether the window may close. Closing it again while the question is shown counts as the answer to quit anyway.
    /// </summary>
    private bool MayCloseWindow() =>
        m_infoPanel is { Object.Active: true } box && box.infoText.Text == QuitQuestion || IsProgressSafe();

    /// <summary>Saves the player's data. If that fails, the player is asked what to do, and the result is false.</summary>
    private bool IsProgressSafe()
    {
        if (PlayerDataManager.Instance is not { } player || player.SaveDataAsync().Result || m_infoPanel is null)
            return true;
        ShowGenericQuestion(
            QuitQuestion, Strings.GetValue("Saving.TryAgain"), Quit, Strings.GetValue("Saving.QuitAnyway"),
            static () => GameLoop.Quit(k_QuitReason));
        return false;
    }
}
