namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>What a game server asks the master about players.</summary>
public sealed class SvmAuthServer(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>One of the two is null.</summary>
    public delegate void PeerAccountInfoCallback(PeerAccountInfoPacket? info, string? error);

    public void GetPeerAccountInfo(int peerId, PeerAccountInfoCallback callback) =>
        GetPeerAccountInfo(peerId, callback, Connection);

    public void GetPeerAccountInfo(int peerId, PeerAccountInfoCallback callback, IClientSocket connection)
    {
        if (!connection.IsConnected)
        {
            callback(null, "Not connected to server");
            return;
        }
        connection.SendMessage(SvmOpCodes.GetPeerAccountInfo, peerId, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(response.Deserialize(new PeerAccountInfoPacket()), null);
            else
                callback(null, response.AsString("Unknown error"));
        });
    }
}
