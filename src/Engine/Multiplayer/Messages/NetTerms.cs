namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// What a kind of message of a match must keep to. A message that doesn't is dropped before its handler gets it, so handlers
/// needn't check it.
/// </summary>
/// <param name="From">Who may send it to the server.</param>
/// <param name="LongestBody">The most bytes of its body.</param>
/// <param name="LongestText">The most bytes of each text in its body. Reading stops at a longer one.</param>
public sealed record NetTerms(NetSender From, int LongestBody, int LongestText = 0)
{
    /// <summary>
    /// For messages of an object's owner: which of the packed numbers at the beginning of the body is the object's id, from 0.
    /// </summary>
    public int OwnedId { get; init; }

    /// <summary>Returns whether the handler may get a message. Throws if no honest sender can have sent it.</summary>
    internal bool Admit(NetMessage message)
    {
        var sender = message.Connection;
        // Messages of a client that isn't admitted yet aren't its fault: it can't know when it is.
        if (!sender.IsToServer && From != NetSender.Anybody && !NetServer.Admits(sender))
            return false;
        if (message.Reader.BytesLeft > LongestBody)
            throw new MalformedMessageException($"it has {message.Reader.BytesLeft} bytes, and {LongestBody} are the most");
        message.Reader.LongestText = LongestText;
        // The object may just have been removed, or given to somebody else.
        return sender.IsToServer || From != NetSender.Owner || sender.Owns(message.Reader.PeekPacked(OwnedId));
    }
}
