using Ironvale.Engine.Platform;
using Ironvale.Profile;

namespace Ironvale.UI.Framework;

// Ends the program when the player goes back from the main menu or closes the window.
public sealed partial class WindowsManager
{
    private const string k_QuitReason = "the player left the menus";

    private static string QuitQuestion => Strings.GetValue("Saving.Quit", DataFolder.Path);

    /// <summary>Ends the program. If progress would be lost, the player is asked first.</summary>
    public void Quit()
    {
        if (IsProgressSafe())
            GameLoop.Quit(k_QuitReason);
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
