namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Requests the list of games from the master server.</summary>
public sealed class SvmMatchmakerClient(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>Receives the list of games. It is empty after an error, which is logged.</summary>
    public delegate void FindGamesCallback(List<GameInfoPacket> games);

    public void FindGames(FindGamesCallback callback) => FindGames([], callback);

    public void FindGames(Dictionary<string, string> filter, FindGamesCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            Logs.Error(Refusals.NotConnected);
            callback([]);
            return;
        }
        socket.SendMessage(SvmOpCodes.FindGames, filter.ToBytes(), (status, response) =>
        {
            if (status == ResponseStatus.Success)
            {
                callback(response.DeserializeList(() => new GameInfoPacket()));
                return;
            }
            Logs.Error(response.AsString("Unknown error while requesting a list of games"));
            callback([]);
        });
    }
}
