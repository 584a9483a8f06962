using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.Online.Matchmaking;

/// <summary>What the game's own questions to the master have in common.</summary>
public abstract class GameRequests(IClientSocket connection) : SvmBaseClient(connection)
{
    private const int k_TimeoutSecs = 60;

    /// <summary>Without a connection the answer comes at once, and says so.</summary>
    protected void Ask(short opCode, byte[] data, ResponseCallback? callback, int timeoutSecs = k_TimeoutSecs)
    {
        if (!Connection.IsConnected)
            Logs.Error("Not connected");
        Connection.SendMessage(opCode, data, (status, response) => callback?.Invoke(status, response), timeoutSecs);
    }
}
