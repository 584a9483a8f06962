using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.Online.Matchmaking;

/// <summary>Tells the master with what the player comes to the next match. Game servers ask it there.</summary>
public sealed class PlayerProfilesClient(IClientSocket connection) : GameRequests(connection)
{
    public void SetMyRoundProperts(Dictionary<string, string> properts, ResponseCallback? callback) =>
        SetMyRoundProperts(properts.ToBytes(), callback);

    /// <summary>For a table that was kept as bytes.</summary>
    public void SetMyRoundProperts(byte[] properts, ResponseCallback? callback) =>
        Ask(CustomOpCodes.ProfileSetMyClientData, properts, callback);

    public void SetMyRoundProperts(byte[] properts, ResponseCallback? callback, int timeoutSecs) =>
        Ask(CustomOpCodes.ProfileSetMyClientData, properts, callback, timeoutSecs);
}
