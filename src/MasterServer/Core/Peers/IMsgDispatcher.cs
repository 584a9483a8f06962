namespace Ironvale.MasterServer.Core.Peers;

/// <summary>Something to send messages through: a peer, or a client's socket. How is in <see cref="MsgDispatcher"/>.</summary>
public interface IMsgDispatcher
{
    IPeer Peer { get; }
}
