namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Takes the place of a client socket's connection while there is none, such as before the first attempt to connect. The base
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
