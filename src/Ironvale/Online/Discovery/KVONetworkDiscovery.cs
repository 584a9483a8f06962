using System.Globalization;
using System.Text;
using Ironvale.Match;

namespace Ironvale.Online.Discovery;

/// <summary>
/// Announces this device's game on the local network once a second, or listens for the announcements of others. Only games with
/// the same key and the same versions find each other.
/// </summary>
public sealed partial class KVONetworkDiscovery : Component
{
    private const int k_KeyLength = 32;

    // A stranger can invent any number of addresses. The table begins anew when it has more; hosts speak again within a second.
    private const int k_mostAddresses = 1000;

    private readonly Lock m_lock = new();
    private readonly List<MatchGame> m_InternalReceived = [];
    private CancellationTokenSource m_stop = new();
    private bool m_Resume;

    /// <summary>Raised on the main thread with the games that were announced since the last frame.</summary>
    public event Action<List<MatchGame>>? OnReceiverBoardcast;

    public int broadcastPort { get; set; } = 47777;

    public int broadcastKey { get; set; } = 47_777;

    public int broadcastVersion { get; set; } = 1;

    public int broadcastSubVersion { get; set; } = 1;

    /// <summary>The time between two announcements, in milliseconds.</summary>
    public int broadcastInterval { get; set; } = 1000;

    /// <summary>The text that is announced.</summary>
    public string broadcastData { get; set; } = "HELLO";

    /// <summary>The text that is announced once when the game has ended.</summary>
    public string goodbyeData { get; set; } = "";

    /// <summary>Whether <see cref="Initialize"/> starts to announce a game.</summary>
    public bool isServer { get; set; }

    /// <summary>Whether <see cref="Initialize"/> starts to listen, if it doesn't announce a game.</summary>
    public bool isClient { get; set; }

    public bool running { get; private set; }

    /// <summary>
    /// The last game heard from each sender's address since listening began. A game whose end wasn't announced stays here,
    /// but isn't offered to players after some seconds of silence.
    /// </summary>
    public SortedDictionary<string, KVONetworkBroadcastResult> broadcastsReceived { get; } = [];

    private string Prefix => string.Create(CultureInfo.InvariantCulture, $"{broadcastVersion}_{broadcastSubVersion}");

    private byte[] Key
    {
        get
        {
            var text = broadcastKey.ToString(CultureInfo.InvariantCulture);
            return Encoding.UTF8.GetBytes(text.PadRight(k_KeyLength)[..k_KeyLength]);
        }
    }

    /// <summary>Creates another component with the same key and versions, which only listens.</summary>
    public KVONetworkDiscovery MakeListener() => new()
    {
        isClient = true,
        broadcastPort = broadcastPort,
        broadcastKey = broadcastKey,
        broadcastVersion = broadcastVersion,
        broadcastSubVersion = broadcastSubVersion,
    };

    /// <summary>
    /// Stops, and then starts to announce or to listen as <see cref="isServer"/> and <see cref="isClient"/> say.
    /// </summary>
    public void Initialize()
    {
        StopBroadcast();
        if (!isServer && !isClient)
            return;
        running = true;
        m_stop = new CancellationTokenSource();
        if (isServer)
            StartTelling(m_stop.Token);
        else
            StartListening(m_stop.Token);
    }

    /// <summary>
    /// Tells the others that the announced game has ended, so that they stop listing it now instead of some seconds later.
    /// </summary>
    public void SayGoodbye()
    {
        if (!running || !isServer)
            return;
        StopBroadcast();
        if (goodbyeData.Length > 0)
            TellOnce(goodbyeData);
    }

    public void StopBroadcast()
    {
        if (!running)
            return;
        running = false;
        m_stop.Cancel();
        broadcastsReceived.Clear();
        lock (m_lock)
            m_InternalReceived.Clear();
    }

    protected override void OnFrame()
    {
        List<MatchGame> received;
        lock (m_lock)
        {
            if (m_InternalReceived.Count == 0)
                return;
            received = [.. m_InternalReceived.Where(static match => match is { Intranet: true, IsPlayable: true })];
            m_InternalReceived.Clear();
        }
        if (broadcastsReceived.Count > k_mostAddresses)
            broadcastsReceived.Clear();
        foreach (var match in received)
        {
            if (!match.HasEnded)
                broadcastsReceived[match.NetworkAddress] = new KVONetworkBroadcastResult(Clock.RealTime, match);
            // Several games can have the same address.
            else if (broadcastsReceived.TryGetValue(match.NetworkAddress, out var known)
                && known.matchGame.MatchID == match.MatchID)
                broadcastsReceived.Remove(match.NetworkAddress);
        }
        OnReceiverBoardcast?.Invoke(received);
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (paused)
        {
            m_Resume |= running;
            StopBroadcast();
        }
        else if (m_Resume)
        {
            m_Resume = false;
            Initialize();
        }
    }

    protected override void OnDestroyed() => StopBroadcast();

    protected override void OnQuit()
    {
        SayGoodbye();
        StopBroadcast();
    }
}
