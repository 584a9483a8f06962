using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using DM = LiteNetLib.DeliveryMethod;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The transport of online matches, over UDP. Each link has a reliable, ordered stream, and one for packets that may be
/// lost.
/// </summary>
internal sealed class UdpTransport : ITransport, INetEventListener
{
    private const int KeptRoundTrips = 8;

    // How many milliseconds later than usual an acknowledgement may come before the packet is sent again.
    private const int AnswerDelay = 50;

    private readonly NetManager manager;
    private readonly Doorkeeper door;
    private readonly Dictionary<int, LiteNetLib.NetPeer> peers = [];
    private readonly Queue<(TransportEvent Event, NetPacketReader? Reader)> events = [];

    // The links to servers from which no reliable packet has arrived yet.
    private readonly HashSet<int> unanswered = [];

    // The latest round-trip times of each link in milliseconds, and the smallest of them, which is the one used: after a lost
    // ping the network library's values are too large for a while.
    private readonly Dictionary<int, (Queue<int> Last, int Smallest)> roundTrips = [];
    private NetPacketReader? lent;
    private int maxLinks;
    private int nextLink = 1;

    /// <param name="timeOut">Milliseconds without a packet after which a link is closed.</param>
    public UdpTransport(int timeOut = 5000)
    {
        manager = new NetManager(this) { DisconnectTimeout = timeOut, PingInterval = timeOut / 5, AutoRecycle = false };
        door = new Doorkeeper(() => manager.ConnectedPeersCount < maxLinks);
    }

    public int Port => manager.LocalPort;

    public bool Listen(int port, int maxLinks)
    {
        this.maxLinks = maxLinks;
        // Limits the memory for unfinished large packets. Clients only send small ones.
        manager.MaxFragmentsCount = 64;
        return manager.Start(port);
    }

    public int Connect(string address, int port)
    {
        var link = nextLink++;
        string fault;
        try
        {
            if (!manager.IsRunning)
                manager.Start();
            // The library returns null for an address that doesn't exist.
            if (manager.Connect(address, port, "") is { } peer)
            {
                unanswered.Add(link);
                Register(peer, link);
                return link;
            }
            fault = "the address is unknown.";
        }
        catch (Exception e) when (e is SocketException or ArgumentException or InvalidPacketException)
        {
            fault = e.Message;
        }
        NetLog.Warning($"Can't connect to {address}:{port}: {fault}");
        events.Enqueue((new TransportEvent(TransportEventKind.Closed, link, Error: NetError.NoAnswer), null));
        return link;
    }

    public void Send(int link, ReadOnlySpan<byte> packet) => Send(link, packet, DM.ReliableOrdered);

    public void SendOnce(int link, ReadOnlySpan<byte> packet) => Send(link, packet, DM.Sequenced);

    public void Disconnect(int link)
    {
        if (peers.TryGetValue(link, out var peer))
            peer.Disconnect();
    }

    public int RoundTripTime(int link) => roundTrips.TryGetValue(link, out var measured) ? measured.Smallest : 0;

    public bool TryReceive(out TransportEvent next)
    {
        lent?.Recycle();
        lent = null;
        if (events.Count == 0)
        {
            manager.PollEvents();
            door.LetIn();
        }
        var found = events.TryDequeue(out var item);
        (next, lent) = item;
        return found;
    }

    public void Dispose()
    {
        if (maxLinks > 0)
            manager.Stop();
        else
            _ = LeaveAsync();
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        if (!door.Ask(request.RemoteEndPoint.Address, Answer))
            request.RejectForce();

        void Answer(bool isWelcome)
        {
            if (isWelcome)
                request.Accept();
            else
                request.Reject();
        }
    }

    /// <summary>
    /// The library connects the client slightly before the server knows the new link. A message sent in between would be
    /// refused. So the server sends a first packet, and the client's link opens when that arrives.
    /// </summary>
    void INetEventListener.OnPeerConnected(LiteNetLib.NetPeer peer)
    {
        if (peer.Tag is not null)
            return;
        var link = nextLink++;
        Register(peer, link);
        Send(link, [0]);
        Open(peer, link);
    }

    void INetEventListener.OnPeerDisconnected(LiteNetLib.NetPeer peer, DisconnectInfo info)
    {
        // The library passes null here if the address didn't exist. Connect has reported that already.
        if (peer?.Tag is not int link || !peers.Remove(link))
            return;
        roundTrips.Remove(link);
        var error = info.Reason switch
        {
            DisconnectReason.Timeout => NetError.TimedOut,
            DisconnectReason.ConnectionRejected => NetError.Refused,
            DisconnectReason.RemoteConnectionClose or DisconnectReason.DisconnectPeerCalled => NetError.Left,
            DisconnectReason.Reconnect => NetError.TimedOut,
            _ => NetError.NoAnswer,
        };
        events.Enqueue((new TransportEvent(TransportEventKind.Closed, link, Error: error), null));
    }

    void INetEventListener.OnNetworkReceive(LiteNetLib.NetPeer peer, NetPacketReader reader, byte channel, DM method)
    {
        if (peer.Tag is int link && !unanswered.Contains(link))
        {
            events.Enqueue((new TransportEvent(TransportEventKind.Received, link, reader.GetRemainingBytesSegment()), reader));
            return;
        }
        reader.Recycle();
        // Only a reliable packet opens the link, because others can overtake the server's first one.
        if (peer.Tag is int opened && method == DM.ReliableOrdered && unanswered.Remove(opened))
            Open(peer, opened);
    }

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) =>
        NetLog.Warning($"Socket error at {endPoint}: {error}");

    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) =>
        reader.Recycle();

    void INetEventListener.OnNetworkLatencyUpdate(LiteNetLib.NetPeer peer, int latency)
    {
        if (peer.Tag is not int link || !peers.ContainsKey(link))
            return;
        var last = roundTrips.TryGetValue(link, out var measured) ? measured.Last : [];
        last.Enqueue(peer.RoundTripTime);
        if (last.Count > KeptRoundTrips)
            last.Dequeue();
        var smallest = last.Min();
        roundTrips[link] = (last, smallest);
        // By default the library waits for more than two round trips before it repeats a packet, and longer after lost
        // pings. All later packets would wait too.
        peer.ResendRttMultiplier = 0;
        peer.ResendFixedDelay = smallest + AnswerDelay;
    }

    private void Open(LiteNetLib.NetPeer peer, int link) =>
        events.Enqueue((new TransportEvent(TransportEventKind.Opened, link, Address: peer.ToString()), null));

    private void Send(int link, ReadOnlySpan<byte> packet, DM method)
    {
        if (!peers.TryGetValue(link, out var peer))
            return;
        peer.Send(packet, method);
        // Sends the packet now instead of with the library's next update.
        manager.TriggerUpdate();
    }

    // The message that a client leaves can be lost, and the server would then wait for the client to come back. So the client
    // repeats the message until it is acknowledged, for a second at most. A server stops immediately instead, so that its port is
    // free again.
    private async Task LeaveAsync()
    {
        manager.DisconnectAll();
        for (var waited = 0; waited < 1000 && manager.GetPeersCount(ConnectionState.ShutdownRequested) > 0; waited += 10)
            await Task.Delay(10);
        manager.Stop();
    }

    private void Register(LiteNetLib.NetPeer peer, int link)
    {
        peer.Tag = link;
        peers[link] = peer;
    }
}
