using Ironvale.Engine.Platform;
using Ironvale.Profile;

namespace Ironvale.UI.Framework;

// The ways out of the program: back on the main menu, and closing the window.
public sealed partial class WindowsManager
{
    private const string k_QuitReason = "the player left the menus";

    private static string QuitQuestion => Strings.GetValue("Saving.Quit", DataFolder.Path);

    /// <summary>Ends the program, after a question when that would lose progress.</summary>
    public void Quit()
    {
        if (IsProgressSafe())
            GameLoop.Quit(k_QuitReason);
    }

    /// <summary>Closing the window a second time, while the question is shown, answers it.</summary>
    private bool MayCloseWindow() =>
        m_infoPanel is { Object.Active: true } box && box.infoText.Text == QuitQuestion || IsProgressSafe();

    /// <summary>Saves, and asks what to do when that fails.</summary>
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
