namespace Ironvale.MasterServer.Core;

/// <summary>
/// The base of all groups of requests: the connection they go over, and the handlers of what comes back unasked.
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

    public void SetHandler(short opCode, IncommingMessageHandler handler) => SetHandler(new PacketHandler(opCode, handler));

    /// <summary>The handlers stay on the old connection too.</summary>
    public void ChangeConnection(IClientSocket socket)
    {
        Connection = socket;
        foreach (var handler in _handlers.Values)
            socket.SetHandler(handler);
    }
}
