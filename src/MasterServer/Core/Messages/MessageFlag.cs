namespace Ironvale.MasterServer.Core.Messages;

/// <summary>What follows a frame's data.</summary>
[Flags]
public enum MessageFlag : byte
{
    /// <summary>The id under which the sender waits for an answer.</summary>
    AckRequest = 1,

    /// <summary>The id of the request that this message answers, and a status.</summary>
    AckResponse = 2,
}
