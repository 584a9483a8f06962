namespace Ironvale.Engine.Multiplayer;

/// <summary>The handlers of messages by id. Setting a second one for an id replaces the first.</summary>
internal sealed class MessageHandlers
{
    private readonly Dictionary<short, MessageHandler> handlers = [];

    public void Set(short id, MessageHandler handler)
    {
        if (id < SystemMessage.FirstFree)
            throw new ArgumentException($"Message {id} can't be handled: the game's ids begin at {SystemMessage.FirstFree}.");
        handlers[id] = handler;
    }

    public void Clear() => handlers.Clear();

    public void Handle(NetMessage message)
    {
        if (handlers.TryGetValue(message.Id, out var handler))
            handler(message);
        else
            message.Connection.Blame($"Unknown message ID {message.Id} from {message.Connection}.");
    }
}
