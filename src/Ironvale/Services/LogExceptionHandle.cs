using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Reports errors in the log to analytics, and can exchange log lines between the server and the clients of a match. The first
/// scene creates one, except on servers without a player.
/// </summary>
public sealed partial class LogExceptionHandle : PersistentSingleton<LogExceptionHandle>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsRegistered)
            Log.Written += Report;
    }

    protected override void OnFrame() => TrySendMenssage();

    protected override void OnDestroyed()
    {
        Log.Written -= Report;
        base.OnDestroyed();
    }

    /// <summary>Called on the thread that wrote the line.</summary>
    private static void Report(string text, string stackTrace, LogKind kind)
    {
        if (kind is not (LogKind.Exception or LogKind.Error) || text.CustomStartsWith(k_remote)
            || !KvRemoteSettings.ErrorSaveOnAnallytics)
            return;
        if (kind == LogKind.Exception || KvRemoteSettings.ErrorNoFatalSaveOnAnallytics)
            AnalyticsManager.AnalyticsLogException($"{text}\n{stackTrace}{Environment.StackTrace}", kind == LogKind.Exception);
    }
}
