/*
 * Asks the other end of a connection for the account of a peer, and gives the callback either the
 * decoded packet or an error text. One overload uses this object's own connection, the other the
 * connection it is given.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The requests of game servers about players' accounts.</summary>
public sealed class SvmAuthServer(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>Exactly one of the arguments is null.</summary>
    public delegate void PeerAccountInfoCallback(PeerAccountInfoPacket? info, string? error);

    public void GetPeerAccountInfo(int peerId, PeerAccountInfoCallback callback) =>
        GetPeerAccountInfo(peerId, callback, Connection);

    public void GetPeerAccountInfo(int peerId, PeerAccountInfoCallback callback, IClientSocket connection)
    {
        // Without a connection nothing is sent, and the callback runs before this method returns.
        if (!connection.IsConnected)
        {
            callback(null, Refusals.NoAccounts);
            return;
        }
        connection.SendMessage(SvmOpCodes.GetPeerAccountInfo, peerId, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(response.Deserialize(new PeerAccountInfoPacket()), null);
            else
                callback(null, response.AsString(Refusals.NoReason));
        });
    }
}
