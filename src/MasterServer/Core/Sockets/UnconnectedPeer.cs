namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Stands for the connection of a socket that has never been connected. Every request ends immediately with an error.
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
