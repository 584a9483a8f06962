using Ironvale.Online;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Startup;

/// <summary>
/// Starts the program's services in the order in which they depend on each other. The first scene adds this component to an
/// object that is never destroyed.
/// </summary>
public sealed class KvInit : Singleton<KvInit>
{
    // Seconds until the services schedule their events. By then the saved events are loaded, so that none is scheduled twice.
    private const float k_timeDelay = 2;

    // Real seconds that the start waits for the first remote settings.
    private const double k_secondsForSettings = 15;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        KvSystemInfo.init();
        JsonSaver.Init();
        AnalyticsManager.appStart();
    }

    protected override void OnFirstFrame()
    {
        StartRoutine(coFindMaster());
        SyncTime();
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, _ => SyncTime());
        if (KvSystemInfo.IsGameServer())
            return;
        Durability.Init();
        ConsumableCalc.Init();
        RewardByTime.Init();
        AdManager.InitListener();
        UILevelEndPanel.InitListener();
        WindowsManager.InitListener();
        GeoCountry.Init();
        RSSManager.onNews += AnalyticsManager.reportAnalyticsNewRss;
        RSSManager.onReady += AnalyticsManager.onRSSManagerReady;
        StartRoutine(coDelayInit());
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (!paused && RemoteTime.init)
            SyncTime();
    }

    private static void SyncTime() => RemoteTime.StartTaskGetRemoteTime(KvRemoteSettings.NtpServer);

    private static IEnumerator<Wait?> coFindMaster()
    {
        // The remote settings may name the master server, which keeps the players' accounts.
        var limit = Clock.RealTime + k_secondsForSettings;
        while (CloudBackend.State == CloudState.Starting && !KvRemoteSettings.remoteInit && Clock.RealTime < limit)
            yield return null;
        CloudBackend.Start();
    }

    private static IEnumerator<Wait?> coDelayInit()
    {
        yield return Wait.Seconds(k_timeDelay);
        Durability.ScheduleEvent();
        ConsumableCalc.ScheduleEvent();
        RewardByTime.ScheduleEvent();
        AdManager.ScheduleEvent();
        UILevelEndPanel.ScheduleEvent();
    }
}
