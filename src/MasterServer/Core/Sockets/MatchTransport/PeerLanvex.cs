using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>The peer of a <see cref="ClientSocketLanvex"/> or <see cref="ServerSocketLanvex"/>.</summary>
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

    /// <summary>Handles a packet, which consists of the channel's number and a frame.</summary>
    internal void HandlePacket(ReadOnlySpan<byte> packet)
    {
        if (packet.Length is > 1 and <= SorvaneTopology.LongestFrame + 1)
            HandleDataReceived(packet, 1);
    }

    /// <summary>Ends the peer and raises its last event. Open requests are dropped.</summary>
    internal void End()
    {
        Dispose();
        SetIsConnected(false);
        NotifyDisconnectEvent();
    }
}
