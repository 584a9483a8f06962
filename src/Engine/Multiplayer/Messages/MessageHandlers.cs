namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The handlers of messages by id, with the terms of the messages. Setting a second one for an id replaces the first.
/// </summary>
internal sealed class MessageHandlers
{
    private readonly Dictionary<short, (NetTerms Terms, MessageHandler Run)> handlers = [];

    public void Set(short id, NetTerms terms, MessageHandler handler)
    {
        if (id < SystemMessage.FirstFree)
            throw new ArgumentException($"Message {id} can't be handled: the game's ids begin at {SystemMessage.FirstFree}.");
        handlers[id] = (terms, handler);
    }

    public void Clear() => handlers.Clear();

    public void Handle(NetMessage message)
    {
        if (!handlers.TryGetValue(message.Id, out var handler))
            message.Connection.Blame($"Unknown message ID {message.Id} from {message.Connection}.");
        else if (handler.Terms.Admit(message))
            handler.Run(message);
    }
}
