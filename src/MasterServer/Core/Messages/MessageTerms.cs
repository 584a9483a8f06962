namespace Ironvale.MasterServer.Core.Messages;

/// <summary>
/// What a kind of message must keep to. A message that doesn't is refused before its handler gets it, so handlers needn't check it.
/// </summary>
/// <param name="From">Who may send it.</param>
/// <param name="LongestBody">The most bytes of its data.</param>
/// <param name="LongestText">
/// The most bytes of each text in its data. Reading stops at a longer one, before it is made a string.
/// </param>
public sealed record MessageTerms(Sender From, int LongestBody, int LongestText)
{
    /// <summary>When the message counts: at other times it is ignored. Null for always.</summary>
    public Func<bool>? While { get; init; }

    /// <summary>The terms of a message that has no data or only a number.</summary>
    public static MessageTerms Number(Sender from) => new(from, sizeof(int), 0);

    /// <summary>The terms of a message whose data is one text.</summary>
    public static MessageTerms Text(Sender from, int longest) => new(from, longest, longest);

    /// <summary>Returns whether the handler may get a message. If not, a sender who waits for an answer gets the reason.</summary>
    internal bool Admit(IIncommingMessage message)
    {
        if (!From.May(message.Peer))
        {
            From.Refused?.Invoke(message.Peer);
            return Refuse(message, From.Refusal, ResponseStatus.Unauthorized);
        }
        if (message.AsBytes().Length > LongestBody)
            return Refuse(message, Refusals.TooLong, ResponseStatus.Invalid);
        if (While?.Invoke() == false)
            return Refuse(message, Refusals.NoReason, ResponseStatus.Failed);
        message.LongestText = LongestText;
        return true;
    }

    private static bool Refuse(IIncommingMessage message, string reason, ResponseStatus status)
    {
        if (message.IsExpectingResponse)
            message.Respond(reason, status);
        return false;
    }
}
