/*
 * Lists the states that a client socket reports through its Status.
 */
namespace Ironvale.MasterServer.Core.Sockets;

public enum ConnectionStatus
{
    None = 0,
    Connecting = 1,
    Connected = 2,
    Disconnected = 3,
}
