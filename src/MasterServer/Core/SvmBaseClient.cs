namespace Ironvale.MasterServer.Core;

/// <summary>
/// The base class of classes that send requests to the master server. It has the connection, and the handlers for messages that
/// the master server sends without being asked.
/// </summary>
public abstract class SvmBaseClient(IClientSocket connection)
{
    private readonly Dictionary<short, IPacketHandler> _handlers = [];

    public IClientSocket Connection { get; private set; } = connection;

    public void SetHandler(IPacketHandler handler)
    {
        _handlers[handler.OpCode] = handler;
        Connection.SetHandler(handler);
    }

    public void SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handler) =>
        SetHandler(new PacketHandler(opCode, terms, handler));

    /// <summary>Uses another connection. The handlers are added to it, and also stay on the old one.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void ChangeConnection(IClientSocket socket)
    {
        Connection = socket;
        foreach (var handler in _handlers.Values)
            socket.SetHandler(handler);
    }
}
