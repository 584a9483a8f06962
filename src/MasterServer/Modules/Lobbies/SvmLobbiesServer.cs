/*
 * Asks the master server for a lobby's data or for that of one member, over the given connection
 * or else the client's own, and hands the callback either the deserialized packet or an error
 * text.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The requests of a game server about the lobby for which it was started.</summary>
public sealed class SvmLobbiesServer(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void GetMemberData(int lobbyId, int peerId, LobbyMemberDataCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.GetLobbyMemberData,
            new IntPairPacket { A = lobbyId, B = peerId },
            (status, response) =>
            {
                // Any other status is a refusal, whose response holds a text and mustn't be
                // deserialized as a packet.
                if (status == ResponseStatus.Success)
                    callback(response.Deserialize(new LobbyMemberData()), null);
                else
                    callback(null, response.AsString());
            });

    /// <summary>
    /// The packet is the same type that a player receives on joining.
    /// </summary>
    public void GetLobbyInfo(int lobbyId, LobbyInfoCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(SvmOpCodes.GetLobbyInfo, lobbyId, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(response.Deserialize(new LobbyDataPacket()), null);
            else
                callback(null, response.AsString());
        });
}
