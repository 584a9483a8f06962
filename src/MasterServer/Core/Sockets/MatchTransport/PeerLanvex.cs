using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A connection between the master server and a client. Instead of a websocket, it uses the kind of transport that also carries
/// matches between game servers and players.
/// </summary>
public sealed class PeerLanvex(ITransport transport, int connectionId, HostTopology topology) : BasePeer
{
    private bool _isConnected;

    public override bool IsConnected => _isConnected;

    public void SetIsConnected(bool isConnected) => _isConnected = isConnected;

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
        if (IsConnected)
            transport.Send(connectionId, [topology.ChannelOf(deliveryMethod), .. message.ToBytes()]);
    }

    public override void Disconnect(string reason) => transport.Disconnect(connectionId);

    /// <summary>Handles a received packet, which consists of the channel's number and an encoded message.</summary>
    internal void HandlePacket(ReadOnlySpan<byte> packet)
    {
        if (packet.Length is > 1 and <= SorvaneTopology.LongestFrame + 1)
            HandleDataReceived(packet, 1);
    }

    /// <summary>
    /// Marks the connection as ended and raises its event Disconnected. Callbacks that still wait for a response are never
    /// called.
    /// </summary>
    internal void End()
    {
        Dispose();
        SetIsConnected(false);
        NotifyDisconnectEvent();
    }
}
