using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;
using Ironvale.Services;
using Ironvale.Tutorial;

namespace Ironvale.UI.Framework;

/// <summary>
/// What happens when the program has loaded. Who is new here may have a profile in the cloud, from another device or an earlier
/// installation; that one takes the place of the first steps. Without a cloud, or without an account there, nobody waits.
/// </summary>
public sealed partial class WindowsManager
{
    private const float k_fadeMenuIn = 1.5f;

    // Percent of the way to the second rank.
    private const float k_untouchedRank = 90;

    private const double k_secondsToSignIn = 30;
    private const double k_secondsToConnect = 15;
    private const double k_secondsToFetch = 80;
    private const float k_toastSeconds = 4;

    /// <summary>The first steps in the menus.</summary>
    public MenuTutorial? m_MenuTutorial { get; set; }

    private static bool HasCloud =>
        NetworkUtil.hasConnection() && CloudStore.Opener is not null && CloudBackend.State != CloudState.Failed;

    /// <summary>The program has loaded: the main menu appears, and new players are led from there.</summary>
    public void StartWindowsManager()
    {
        ChangeTo(m_MainPanel, fade: k_fadeMenuIn);
        CheckShowRate();
        if (PlayerDataManager.Instance is { ShowInitialTutorial: true } player)
            StartRoutine(coFirstStart(player));
        else
            m_MenuTutorial?.Begin();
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

    private IEnumerator<Wait?> coFirstStart(PlayerDataManager player)
    {
        if (HasCloud && SocialManager.InstanceExists)
        {
            Log.Info("wait firebase connected");
            ShowWait();
            var search = coFindProfile(player);
            while (search.MoveNext())
                yield return search.Current;
            CloseWait();
        }
        m_MenuTutorial?.Begin();
    }

    /// <summary>Waits for the player's data from the cloud, as long as there is hope for them.</summary>
    private IEnumerator<Wait?> coFindProfile(PlayerDataManager player)
    {
        var limit = Clock.GameTime + k_secondsToSignIn;
        while (SocialManager.Instance is { Authenticating: true } && Clock.GameTime <= limit)
            yield return null;
        if (SocialManager.Instance is { authenticated: true } account)
            Toast(Strings.GetValue("Global.Wealcome", account.userName), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToConnect;
        while (HasCloud && player is { databaseReady: true, connected: false } && Clock.GameTime <= limit)
            yield return null;
        if (!HasCloud || player is not { databaseReady: true, connected: true }
            || CloudBackend.User is not { IsAnonymous: false })
        {
            Log.Info("firebase -> not connected or is anonymous");
            yield break;
        }
        Toast(Strings.GetValue("Global.checkPreviousData"), k_toastSeconds, ignoreRepeat: true);
        Log.Info("check remote database");
        var reading = CloudStore.Database!.Read($"{FireBaseSaver.s_instance!.referenceUsers}/timestamp");
        while (!reading.IsCompleted)
            yield return null;
        if (!FireBaseSaver.LogTaskCompletion(reading, "GetValueAsync timestamp") || reading.Result is null)
        {
            Log.Info("not existe any remote data, show tutorial");
            yield break;
        }
        Toast(Strings.GetValue("Global.getPreviousData"), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToFetch;
        while (player.inGetRemoteData && Clock.GameTime <= limit)
            yield return null;
        // Whoever got nothing needs the first steps after all: without them there is nothing to drive.
        if (!player.IsAnyTankUnlocked)
            yield break;
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }
}
