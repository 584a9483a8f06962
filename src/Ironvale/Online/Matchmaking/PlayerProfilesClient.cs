using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.Online.Matchmaking;

/// <summary>Sends the player's properties for the next match to the master server, where game servers read them.</summary>
public sealed class PlayerProfilesClient(IClientSocket connection) : GameRequests(connection)
{
    public void SetMyRoundProperts(Dictionary<string, string> properts, ResponseCallback? callback) =>
        SetMyRoundProperts(properts.ToBytes(), callback);

    /// <summary>Sends properties that were stored as bytes.</summary>
    public void SetMyRoundProperts(byte[] properts, ResponseCallback? callback) =>
        Ask(CustomOpCodes.ProfileSetMyClientData, properts, callback);

    public void SetMyRoundProperts(byte[] properts, ResponseCallback? callback, int timeoutSecs) =>
        Ask(CustomOpCodes.ProfileSetMyClientData, properts, callback, timeoutSecs);
}
