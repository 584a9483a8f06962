/*
 * Accepts connections on one transport and keeps a PeerLanvex for each, keyed by the transport's
 * link number. Listen creates the transport and registers with SvUpdateRunner; Update then drains
 * the transport's events and turns them into new peers, handled packets and removals. Remove is
 * the shared way out, for a closed link as well as for Stop.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A server socket that uses, instead of websockets, the kind of transport that also carries matches between game servers and
/// players. A fixed name that nothing uses.
/// </summary>
public sealed class ServerSocketLanvex(HostTopology topology) : BaseServerSocket, IUpdatable
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(ServerSocketLanvex));

    private readonly Dictionary<int, PeerLanvex> _connectedPeers = [];
    private ITransport? _transport;

    public ServerSocketLanvex() : this(SorvaneTopology.Topology)
    {
    }

    public override bool IsListening => _transport is not null;

    public override void Listen(int port)
    {
        // Ends the earlier transport and its connections first, even if the new port then can't be
        // opened.
        Stop();
        var transport = NetSession.MakeTransport();
        if (!transport.Listen(port, topology.MaxConnections))
        {
            transport.Dispose();
            Logger.Error($"Error listening on port {port}. Another application may be using it.");
            return;
        }
        // Set only after success, so IsListening stays false when the port is taken.
        _transport = transport;
        SvUpdateRunner.Add(this);
    }

    /// <summary>Stops listening. This also ends all connections, because they use the same port.</summary>
    public override void Stop()
    {
        SvUpdateRunner.Remove(this);
        _transport?.Dispose();
        _transport = null;
        // The keys are copied because Remove changes the dictionary during the loop.
        foreach (var connection in _connectedPeers.Keys.ToArray())
            Remove(connection);
    }

    void IUpdatable.Update()
    {
        // The field is read again before each event, because a handler may call Stop, which ends
        // the loop.
        while (_transport is { } transport && transport.TryReceive(out var happened))
        {
            switch (happened.Kind)
            {
                case TransportEventKind.Opened:
                    Add(new PeerLanvex(transport, happened.Link, topology), happened.Link);
                    break;
                case TransportEventKind.Received:
                    _connectedPeers.GetValueOrDefault(happened.Link)?.HandlePacket(happened.Packet);
                    break;
                case TransportEventKind.Closed:
                    Remove(happened.Link);
                    break;
            }
        }
    }

    private void Add(PeerLanvex peer, int connection)
    {
        // Must precede the event, because the peer's SendMessage drops messages while this is
        // false.
        peer.SetIsConnected(true);
        _connectedPeers[connection] = peer;
        RaiseConnected(peer);
    }

    private void Remove(int connection)
    {
        // Only the call that takes the peer out goes on, so its end is reported once.
        if (!_connectedPeers.Remove(connection, out var peer))
            return;
        Guard.Call(peer, static lost => lost.End());
        RaiseDisconnected(peer);
    }
}
