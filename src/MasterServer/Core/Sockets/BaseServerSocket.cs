/*
 * Holds the two events and raises them through Guard.Call, while listening and stopping are left
 * to derived classes.
 */
namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>The base class of server sockets for all transports.</summary>
public abstract class BaseServerSocket : IServerSocket
{
    public event PeerActionHandler? Connected;

    public event PeerActionHandler? Disconnected;

    public abstract bool IsListening { get; }

    public abstract void Listen(int port);

    public abstract void Stop();

    /// <summary>
    /// The delegate and the peer are passed as a tuple, so the static lambda captures nothing.
    /// </summary>
    protected void RaiseConnected(IPeer peer) => Guard.Call((Connected, peer), static call => call.Connected?.Invoke(call.peer));

    protected void RaiseDisconnected(IPeer peer) =>
        Guard.Call((Disconnected, peer), static call => call.Disconnected?.Invoke(call.peer));
}
