using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text.RegularExpressions;
using Ironvale.Profile;

namespace Ironvale.Net;

public static partial class NetworkUtil
{
    private const int k_FirstUdpPort = 5000;
    private const int k_LastUdpPort = 65534;

    private static string? m_LocalIP;
    private static string? m_ExternalIP;

    static NetworkUtil() => GameLoop.Resetting += static () => m_LocalIP = m_ExternalIP = null;

    [GeneratedRegex(@"^(?<ip>\[[0-9a-fA-F:]+\]|([0-9]{1,3}\.){3}[0-9]{1,3})(:(?<port>[0-9]+))?\z", RegexOptions.ExplicitCapture)]
    private static partial Regex hostPortMatch { get; }

    /// <summary>
    /// Splits "10.0.0.5:7777" or "[fe80::1]:7777" into address and port; without a port that is empty. Null for any other text.
    /// </summary>
    public static List<string>? ParseHostPort(string text) =>
        hostPortMatch.Match(text) is { Success: true } match ? [match.Groups["ip"].Value, match.Groups["port"].Value] : null;

    public static bool isIP(string text) => IPAddress.TryParse(text, out _);

    /// <summary>Whether the device is on any network. Off the main thread this waits for the next frame.</summary>
    public static bool hasConnection() => KvQueueRunner.RunFuncOnGameThread(static () => Device.HasNetwork);

    /// <summary>
    /// The IPv4 address at which others on its network reach the device. Without a network nobody else can, and it is the
    /// one that only the device itself knows.
    /// </summary>
    public static string GetLocalIP() => (m_LocalIP ??= FindLocalIP()) ?? IPAddress.Loopback.ToString();

    /// <summary>Under which the internet sees this network; empty until <see cref="InitIPAddressAsync"/> has found it.</summary>
    public static string GetExternalIP() => m_ExternalIP ?? "";

    /// <summary>A routine that finds both addresses, however long it takes to get online.</summary>
    public static IEnumerator<Wait?> InitIPAddressAsync()
    {
        m_LocalIP = FindLocalIP();
        var pause = Wait.Seconds(0.5);
        while (true)
        {
            if (hasConnection())
            {
                var download = Download.Start(KvRemoteSettings.ServerGetExternalIPAddress);
                yield return download;
                if (download.Succeeded && TakeExternalIP(download.Text))
                    yield break;
            }
            yield return pause;
        }
    }

    /// <summary>A port that the system finds free right now.</summary>
    public static int FreeTcpPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>The lowest port from 5000 on that nobody listens to, or 0.</summary>
    public static int FreeUdpPort()
    {
        var taken = IPGlobalProperties.GetIPGlobalProperties().GetActiveUdpListeners().Select(point => point.Port).ToHashSet();
        for (var port = k_FirstUdpPort; port <= k_LastUdpPort; port++)
        {
            if (!taken.Contains(port))
                return port;
        }
        return 0;
    }

    /// <summary>False for anything but an address: the login page of a hotel's network answers too.</summary>
    internal static bool TakeExternalIP(string answer)
    {
        if (!isIP(answer.Trim()))
            return false;
        m_ExternalIP = answer.Trim();
        return true;
    }

    // The way out of the house comes first: others reach the device there, not on the networks inside it.
    private static string? FindLocalIP() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(card =>
            card is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .Select(card => card.GetIPProperties())
        .OrderByDescending(card => card.GatewayAddresses.Count > 0)
        .SelectMany(card => card.UnicastAddresses)
        .FirstOrDefault(address => address.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString();
}
