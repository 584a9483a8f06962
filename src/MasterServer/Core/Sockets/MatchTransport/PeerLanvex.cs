using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The other end of a connection over the match network's transport, as <see cref="ClientSocketLanvex"/> and
/// <see cref="ServerSocketLanvex"/> see it.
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

    /// <summary>Takes a packet apart into its channel and its frame.</summary>
    internal void HandlePacket(ReadOnlySpan<byte> packet)
    {
        if (packet.Length is > 1 and <= SorvaneTopology.LongestFrame + 1)
            HandleDataReceived(packet, 1);
    }

    /// <summary>Its last event; requests under way are dropped.</summary>
    internal void End()
    {
        Dispose();
        SetIsConnected(false);
        NotifyDisconnectEvent();
    }
}
