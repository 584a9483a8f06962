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
    /// Splits "10.0.0.5:7777" or "[fe80::1]:7777" into address and port. The port is empty if there is none. Returns null for any
    /// other text.
    /// </summary>
    public static List<string>? ParseHostPort(string text) =>
        hostPortMatch.Match(text) is { Success: true } match ? [match.Groups["ip"].Value, match.Groups["port"].Value] : null;

    public static bool isIP(string text) => IPAddress.TryParse(text, out _);

    /// <summary>
    /// Whether the device is on any network. A call from another thread than the main one waits for the next frame.
    /// </summary>
    public static bool hasConnection() => KvQueueRunner.RunFuncOnGameThread(static () => Device.HasNetwork);

    /// <summary>
    /// Returns the IPv4 address at which other machines of its network reach the device, or the loopback address without a
    /// network.
    /// </summary>
    public static string GetLocalIP() => (m_LocalIP ??= FindLocalIP()) ?? IPAddress.Loopback.ToString();

    /// <summary>
    /// Returns the address that the internet sees for this network, or an empty text until <see cref="InitIPAddressAsync"/> has
    /// found it.
    /// </summary>
    public static string GetExternalIP() => m_ExternalIP ?? "";

    /// <summary>
    /// A routine that finds the local and the external address. It asks for the external one until an answer comes.
    /// </summary>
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

    /// <summary>Returns a TCP port that is free right now.</summary>
    public static int FreeTcpPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>
    /// Returns the lowest UDP port from 5000 on that no program listens to, or 0. A fixed name that nothing uses.
    /// </summary>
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

    /// <summary>
    /// Stores the answer if it is an address. Returns false for anything else, such as the login page of a hotel's network.
    /// </summary>
    internal static bool TakeExternalIP(string answer)
    {
        if (!isIP(answer.Trim()))
            return false;
        m_ExternalIP = answer.Trim();
        return true;
    }

    // Network cards with a gateway come first. Virtual networks, through which other machines can't reach the device, usually
    // have none.
    private static string? FindLocalIP() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(card =>
            card is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .Select(card => card.GetIPProperties())
        .OrderByDescending(card => card.GatewayAddresses.Count > 0)
        .SelectMany(card => card.UnicastAddresses)
        .FirstOrDefault(address => address.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString();
}
