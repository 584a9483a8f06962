using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.Online.Matchmaking;

/// <summary>The base of classes that send the requests which this game adds to the master server's general ones.</summary>
public abstract class GameRequests(IClientSocket connection) : SvmBaseClient(connection)
{
    private const int k_TimeoutSecs = 60;

    /// <summary>Sends a request. Without a connection the callback is called immediately, with a status that says so.</summary>
    protected void Ask(short opCode, byte[] data, ResponseCallback? callback, int timeoutSecs = k_TimeoutSecs)
    {
        if (!Connection.IsConnected)
            Logs.Error(Refusals.NotConnected);
        Connection.SendMessage(opCode, data, (status, response) => callback?.Invoke(status, response), timeoutSecs);
    }
}
