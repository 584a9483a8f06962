using System.Net;
using System.Net.Sockets;

namespace Ironvale.Net;

/// <summary>Asks a time server once for the time. The fields of its answer can be read afterwards.</summary>
public sealed partial class NTPClient : IDisposable
{
    private const int k_Port = 123;
    private static readonly TimeSpan k_Patience = TimeSpan.FromSeconds(7);

    private readonly int port;
    private UdpClient? m_udpClient;

    /// <param name="host">The server's name or address.</param>
    public NTPClient(string host) : this(host, k_Port)
    {
    }

    internal NTPClient(string host, int port)
    {
        TimeServer = host;
        this.port = port;
    }

    /// <summary>The server that <see cref="GetTime()"/> asks.</summary>
    public static string DefaultTimeServer { get; set; } = "pool.ntp.org";

    public string TimeServer { get; }

    /// <summary>The request, until the answer replaces it.</summary>
    public byte[] NTPData { get; internal set; } = new byte[NTPDataLength];

    /// <summary>The device's local time when a usable answer came.</summary>
    public DateTime ReceptionTimestamp { get; private set; }

    public static NTPClient GetTime(string server)
    {
        var client = new NTPClient(server);
        client.Connect();
        return client;
    }

    public static NTPClient GetTime() => GetTime(DefaultTimeServer);

    /// <summary>
    /// Looks up the server, which may take a while, sends the request and returns. Throws if the server can't be found. Otherwise
    /// the callback runs once on another thread, whether a usable answer came or not.
    /// </summary>
    public void AsyncGet(Action<NTPClient> callback)
    {
        Send("IP");
        _ = Receive(callback);
    }

    /// <summary>Sends the request and waits for the answer. Throws if no usable one comes.</summary>
    public void Connect()
    {
        Send(TimeServer);
        var sender = new IPEndPoint(IPAddress.Any, 0);
        m_udpClient!.Client.ReceiveTimeout = (int)k_Patience.TotalMilliseconds;
        NTPData = m_udpClient.Receive(ref sender);
        if (!IsResponseValid())
            throw new InvalidDataException($"Invalid response from {TimeServer}");
        ReceptionTimestamp = Clock.UtcNow.ToLocalTime();
    }

    public void Dispose() => m_udpClient?.Dispose();

    private void Send(string label)
    {
        var address = Dns.GetHostAddresses(TimeServer)[0];
        Log.Info($"RemoteTime {label} {address}");
        m_udpClient?.Dispose();
        m_udpClient = new UdpClient(address.AddressFamily);
        m_udpClient.Connect(address, port);
        NTPData = new byte[NTPDataLength];
        NTPData[0] = 0x1B; // version 3, from a client
        TransmitTimestamp = Clock.UtcNow.ToLocalTime();
        m_udpClient.Send(NTPData);
    }

    private async Task Receive(Action<NTPClient> callback)
    {
        using (var patience = new CancellationTokenSource(k_Patience))
        {
            try
            {
                NTPData = (await m_udpClient!.ReceiveAsync(patience.Token).ConfigureAwait(false)).Buffer;
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or OperationCanceledException)
            {
                // NTPData still holds the request, which is not a valid answer.
            }
        }
        Dispose();
        if (IsResponseValid())
        {
            Log.Info("RemoteTime time OK");
            ReceptionTimestamp = Clock.UtcNow.ToLocalTime();
        }
        else
        {
            Log.Info($"RemoteTime Callback Is invalid ->{this}");
        }
        Guard.Call((callback, this), static answer => answer.callback(answer.Item2));
    }
}
