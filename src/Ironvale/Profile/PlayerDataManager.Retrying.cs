using Ironvale.UI.Framework;

namespace Ironvale.Profile;

// Warns the player and saves again while the local file can't be written, for example because the disk is full.
public sealed partial class PlayerDataManager
{
    private const float k_RetrySeconds = 10;
    private const float k_WarningSeconds = 10;
    private const float k_ReliefSeconds = 4;

    private bool m_isUnsaved;
    private Routine? m_retry;

    private void NoteSave(bool isWritten)
    {
        if (isWritten != m_isUnsaved)
            return;
        m_isUnsaved = !isWritten;
        var warning = Strings.GetValue("Saving.Failed");
        if (isWritten)
        {
            WindowsManager.TakeBack(warning);
            WindowsManager.Toast(Strings.GetValue("Saving.WorksAgain"), k_ReliefSeconds);
            return;
        }
        WindowsManager.Toast(warning, k_WarningSeconds);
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
