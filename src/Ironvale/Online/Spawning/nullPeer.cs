using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Spawning;

/// <summary>Stands in for the connection to a rented machine that hasn't reported to the master server yet.</summary>
public sealed class nullPeer : BasePeer
{
    public override bool IsConnected => false;

    public override void Disconnect(string reason) { }

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod) { }
}
