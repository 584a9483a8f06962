using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tutorial;

namespace Ironvale.UI.Framework;

public sealed partial class WindowsManager
{
    private const float k_fadeMenuIn = 1.5f;
    private const float k_timeToFindProfile = 30;

    /// <summary>The program has loaded: the main menu appears, and new players can go straight into battle.</summary>
    public void StartWindowsManager()
    {
        ChangeTo(m_MainPanel, fade: k_fadeMenuIn);
        if (PlayerDataManager.Instance is { } player)
            StartRoutine(coEquipNewPlayer(player));
    }

    /// <summary>Who is new on this device only has a profile in the cloud, which comes first.</summary>
    private IEnumerator<Wait?> coEquipNewPlayer(PlayerDataManager player)
    {
        var limit = Clock.GameTime + k_timeToFindProfile;
        var isFirstStart = player.ShowInitialTutorial;
        var isWaiting = isFirstStart && IsExpectingProfile(player);
        if (isWaiting)
            ShowWait();
        while (IsExpectingProfile(player) && Clock.GameTime < limit)
            yield return null;
        if (isWaiting)
            CloseWait();
        StarterKit.GiveTo(player);
        if (!isFirstStart)
            yield break;
        // The first steps were made elsewhere if a profile was found; it is to be kept here too.
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }

    private static bool IsExpectingProfile(PlayerDataManager player) =>
        SocialManager.Instance is { Authenticating: true } || player.inGetRemoteData;
}
