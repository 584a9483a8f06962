using Ironvale.UI.Framework;

namespace Ironvale.Profile;

// Warns the player and saves again while the local file can't be written, for example because the disk is full or the files belong
// to another user.
public sealed partial class PlayerDataManager
{
    private const float k_RetrySeconds = 10;
    private const float k_WarningSeconds = 10;
    private const float k_ReliefSeconds = 4;

    private bool m_isUnsaved;
    private string m_warning = "";
    private Routine? m_retry;

    /// <param name="isWritten">Whether the last save was written.</param>
    /// <param name="reason">The key of the text that tells the player why it wasn't.</param>
    private void NoteSave(bool isWritten, string reason)
    {
        if (isWritten != m_isUnsaved)
            return;
        m_isUnsaved = !isWritten;
        if (isWritten)
        {
            WindowsManager.TakeBack(m_warning);
            WindowsManager.Toast(Strings.GetValue("Saving.WorksAgain"), k_ReliefSeconds);
            return;
        }
        m_warning = Strings.GetValue(reason);
        WindowsManager.Toast(m_warning, k_WarningSeconds);
        m_retry?.Stop();
        m_retry = StartRoutine(Retry());
    }

    private IEnumerator<Wait?> Retry()
    {
        while (m_isUnsaved)
        {
            yield return Wait.RealSeconds(k_RetrySeconds);
            if (m_isUnsaved)
                SaveDataAsync();
        }
    }
}
