namespace Ironvale.MasterServer.Core.Messages;

/// <summary>How a request ended. One byte on the wire.</summary>
public enum ResponseStatus
{
    /// <summary>The message is no answer.</summary>
    Default = 0,
    Success = 1,
    Timeout = 2,
    Error = 3,
    Unauthorized = 4,
    Invalid = 5,
    Failed = 6,
    NotConnected = 7,
    NotHandled = 8,
}
