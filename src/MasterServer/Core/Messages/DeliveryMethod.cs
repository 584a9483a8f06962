namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A wish to the transport. Websockets deliver everything, in order.</summary>
public enum DeliveryMethod
{
    Unreliable = 0,
    Reliable = 1,
    ReliableSequenced = 2,
}
