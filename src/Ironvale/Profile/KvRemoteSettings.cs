using Ironvale.Engine.Services;

namespace Ironvale.Profile;

/// <summary>Values that can be changed from afar while the game runs. Read them at each use.</summary>
public static class KvRemoteSettings
{
    /// <summary>A page that answers with the caller's public address and nothing else.</summary>
    public static string ServerGetExternalIPAddress =>
        RemoteSettings.GetText("GAME.EXTERNAL_IP_ADDRESS", "https://api.ipify.org");

    public static string NtpServer => RemoteSettings.GetText("CONFIG.NTPSERVER", "pool.ntp.org");

    /// <summary>Whether analytics hear of exceptions, and by the next one of other errors too.</summary>
    public static bool ErrorSaveOnAnallytics => RemoteSettings.GetBool("ERROR.SAVE_ON_ANALLYTICS", true);

    public static bool ErrorNoFatalSaveOnAnallytics => RemoteSettings.GetBool("ERROR.SAVE_NO_FATAL_ON_ANALLYTICS", true);

    /// <summary>Whether tanks can hurt themselves with their own shells.</summary>
    public static bool FriendlyFire => RemoteSettings.GetBool("GAME.FRIENDLY_FIRE", false);
}
