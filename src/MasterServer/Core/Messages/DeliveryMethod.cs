namespace Ironvale.MasterServer.Core.Messages;

/// <summary>How a message should be delivered. Websockets ignore it and deliver everything in order.</summary>
public enum DeliveryMethod
{
    Unreliable = 0,
    Reliable = 1,
    ReliableSequenced = 2,
}
