using Ironvale.Engine.Services;

namespace Ironvale.Profile;

/// <summary>
/// Values such as prices and rewards. The game can read them again and again from a file or web address, so that they can be
/// changed while it runs. Read a value at each use instead of keeping it. The event
/// <see cref="GameConsts.K_EVENT_REMOVECONFIGCHANG"/> tells of changes. Code that keeps a result computed from a value must then
/// compute it again.
/// </summary>
public static partial class KvRemoteSettings
{
    private const float k_retrayConnection = 5;
    private const int K_sucessHttpCode = 200;
    private const int K_NoDataHttpCode = 0;

    private static bool s_initHandles;

    static KvRemoteSettings()
    {
        GameLoop.Resetting += static () =>
        {
            s_initHandles = false;
            remoteInit = false;
        };
        startHandles();
    }

    /// <summary>
    /// Whether a fetch has succeeded since the program started. Without a file or address to read, every fetch succeeds.
    /// </summary>
    public static bool remoteInit { get; private set; }

    /// <summary>
    /// Starts to listen for changes. Only the first call has an effect. <see cref="RemoteSettings"/> makes its first fetch in the
    /// next frame because it now has a listener; a process without a window fetches the values immediately.
    /// </summary>
    public static void startHandles()
    {
        if (s_initHandles)
            return;
        s_initHandles = true;
        RemoteSettings.BeforeFetch += static () => Log.Info("KvRemoteSetings.BeforeFetchFromServer");
        RemoteSettings.Completed += RemoteSettings_Completed;
        RemoteSettings.Updated += RemoteSettings_Updated;
        if (KvSystemInfo.IsHeadless())
            forceUpdate();
    }

    /// <summary>Fetches the values now.</summary>
    public static void forceUpdate()
    {
        Log.Info("force update");
        RemoteSettings.Fetch();
    }

    private static void RemoteSettings_Completed(FetchResult result)
    {
        Log.Info($"KvRemoteSetings.RemoteSettings_Completed {result.Status} {result.FromServer}");
        if (result.Status == K_sucessHttpCode || result.FromServer)
            remoteInit = true;
        if (result.Status == K_NoDataHttpCode && !remoteInit)
            KvQueueRunner.ExecuteAfterTime(k_retrayConnection, RetryFirstFetch);
        if (result is { FromServer: true, Changed: true })
            PostChange();
    }

    private static void RetryFirstFetch()
    {
        if (!remoteInit)
            forceUpdate();
    }

    private static void RemoteSettings_Updated()
    {
        Log.Info("KvRemoteSetings.RemoteSettings_Updated");
        PostChange();
    }

    private static void PostChange() =>
        GameLoop.Post(static () => TimeEventManager.PostNotification(GameConsts.K_EVENT_REMOVECONFIGCHANG));
}
