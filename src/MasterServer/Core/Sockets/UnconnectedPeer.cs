namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Stands in for a connection that doesn't exist, such as that of a client socket before its first attempt to connect. The base
/// class answers every request immediately with an error, because <see cref="IsConnected"/> is false.
/// </summary>
internal sealed class UnconnectedPeer : BasePeer
{
    public override bool IsConnected => false;

    public override void Disconnect(string reason)
    {
    }

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
    }
}
