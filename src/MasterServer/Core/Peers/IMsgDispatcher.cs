namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// Something through which messages can be sent: a connection, or a client's socket. The methods are in
/// <see cref="MsgDispatcher"/>.
/// </summary>
public interface IMsgDispatcher
{
    IPeer Peer { get; }
}
