namespace Ironvale.MasterServer.Core.Messages;

/// <summary>The result of a request. It is sent as one byte.</summary>
public enum ResponseStatus
{
    /// <summary>The status of messages that aren't responses. The responses to a few failed requests also have it.</summary>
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
