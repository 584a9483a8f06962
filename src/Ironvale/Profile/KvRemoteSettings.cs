using Ironvale.Engine.Services;

namespace Ironvale.Profile;

/// <summary>Values that can be changed from afar while the game runs. Read them at each use.</summary>
public static class KvRemoteSettings
{
    /// <summary>A page that answers with the caller's public address and nothing else.</summary>
    public static string ServerGetExternalIPAddress =>
        RemoteSettings.GetText("GAME.EXTERNAL_IP_ADDRESS", "https://api.ipify.org");

    public static string NtpServer => RemoteSettings.GetText("CONFIG.NTPSERVER", "pool.ntp.org");
}
