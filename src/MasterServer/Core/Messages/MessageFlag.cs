namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Tells which fields follow the data in an encoded message.</summary>
[Flags]
public enum MessageFlag : byte
{
    /// <summary>The id of a request to which the sender expects a response.</summary>
    AckRequest = 1,

    /// <summary>The id of the request to which this is the response, and a status.</summary>
    AckResponse = 2,
}
