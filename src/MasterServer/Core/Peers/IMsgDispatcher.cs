namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// Something through which messages can be sent: a connection, or a client's socket. The methods that send them are extension
/// methods in <see cref="MsgDispatcher"/>.
/// </summary>
public interface IMsgDispatcher
{
    IPeer Peer { get; }
}
