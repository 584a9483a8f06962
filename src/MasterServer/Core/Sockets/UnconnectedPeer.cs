namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Stands for the connection of a socket that has never been connected. The base class answers every request immediately with an
/// error, because <see cref="IsConnected"/> is false.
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
