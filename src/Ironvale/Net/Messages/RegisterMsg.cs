using System.Reflection;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Connects the game's messages with their handlers, which are found by their <see cref="HandlesMessageAttribute"/>. Every match
/// scene has one such component.
/// </summary>
public sealed class RegisterMsg : KvoNetworkBehaviour
{
    private static readonly Dictionary<short, (HandlesMessageAttribute Mark, MessageHandler Handler)> Marked = FindMarked();

    /// <summary>Registers the handlers on a server, when it starts. A second call does no harm.</summary>
    public static void RegisterServeMsg()
    {
        foreach (var (id, marked) in Marked)
            NetServer.Handle(id, marked.Mark.Terms, marked.Handler);
    }

    /// <summary>Registers the clients' handlers on a new connection to a server.</summary>
    public static void RegisterClientMsg(NetConnection connection)
    {
        foreach (var (id, marked) in Marked)
        {
            if (marked.Mark.OnClients)
                connection.Handle(id, marked.Mark.Terms, marked.Handler);
        }
    }

    /// <summary>
    /// Adds a handler to the given table, and replaces the one that the table has for the same message.
    /// A fixed name that nothing uses.
    /// </summary>
    public static void RegisterMsgHandlers(Dictionary<short, MessageHandler> handlers, short id, MessageHandler? handler)
    {
        if (handler is null)
        {
            NetLog.Error($"RegisterHandler id:{id} handler is null");
            return;
        }
        if (id < 32)
        {
            NetLog.Error($"RegisterHandler: Cannot replace system message handler {id}");
            return;
        }
        if (handlers.Remove(id))
            NetLog.Debug($"RegisterHandler replacing {id}");
        NetLog.Debug($"RegisterHandler id:{id} handler:{handler.Method.Name}");
        handlers.Add(id, handler);
    }

    protected override void OnServerStart()
    {
        base.OnServerStart();
        RegisterServeMsg();
    }

    private static Dictionary<short, (HandlesMessageAttribute, MessageHandler)> FindMarked()
    {
        const BindingFlags ownStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.DeclaredOnly;
        var found = new Dictionary<short, (HandlesMessageAttribute, MessageHandler Handler)>();
        foreach (var method in typeof(RegisterMsg).Assembly.GetTypes().SelectMany(type => type.GetMethods(ownStatic)))
        {
            if (method.GetCustomAttribute<HandlesMessageAttribute>() is not { } mark)
                continue;
            if (!found.TryAdd(mark.Id, (mark, method.CreateDelegate<MessageHandler>())))
            {
                var other = found[mark.Id].Handler.Method;
                throw new InvalidOperationException(
                    $"Message {mark.Id} has two handlers: {method.DeclaringType}.{method.Name} "
                        + $"and {other.DeclaringType}.{other.Name}.");
            }
        }
        return found;
    }
}
