namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>Stands for the other side before there is one: every request ends at once.</summary>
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
