using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tutorial;

namespace Ironvale.UI.Framework;

public sealed partial class WindowsManager
{
    private const float k_fadeMenuIn = 1.5f;
    private const float k_timeToFindProfile = 30;

    // Percent of the way to the second rank.
    private const float k_untouchedRank = 90;

    /// <summary>The program has loaded: the main menu appears, and new players can go straight into battle.</summary>
    public void StartWindowsManager()
    {
        ChangeTo(m_MainPanel, fade: k_fadeMenuIn);
        CheckShowRate();
        if (PlayerDataManager.Instance is { } player)
            StartRoutine(coEquipNewPlayer(player));
    }

    /// <summary>Asks for a rating once a player has come some way, and again some days after "later".</summary>
    public void CheckShowRate()
    {
        if (PlayerDataManager.Instance is not { ShowInitialTutorial: false, IsMsgRateShow: false } player)
            return;
        ScoreManager.ToNextLevel(player.Score, out var remaining, out _, out _);
        if ((player.Level > 1 || remaining < k_untouchedRank) && player.DateNextRate < Clock.UtcNow.ToLocalTime())
            ShowFormRate();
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
