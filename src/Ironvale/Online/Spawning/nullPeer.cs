using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Spawning;

/// <summary>The connection of a spawner that doesn't exist yet.</summary>
public sealed class nullPeer : BasePeer
{
    public override bool IsConnected => false;

    public override void Disconnect(string reason) { }

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod) { }
}
