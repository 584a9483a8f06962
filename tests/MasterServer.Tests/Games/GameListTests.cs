/*
 * Checks how the matchmaker shares out a game list that would be too long for one message. Two
 * providers offer rooms and lobbies in given numbers, and the client asks for the list over the
 * memory connection. The bounds are loose because the limit depends on the size of the games, not
 * on a fixed number.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Games;

/// <summary>The list of open games that the master server sends to players.</summary>
public class GameListTests : MasterWorld
{
    [Theory]
    [InlineData(5000, 3)]
    [InlineData(3, 5000)]
    [InlineData(5000, 5000)]
    public void A_list_that_is_too_long_has_games_of_every_provider(int rooms, int lobbies)
    {
        var module = AddModule<MatchmakerModule>();
        Master.StartServer();
        module.AddProvider(new Provider(GameInfoType.Room, rooms));
        module.AddProvider(new Provider(GameInfoType.Lobby, lobbies));
        List<GameInfoPacket> games = [];
        new SvmMatchmakerClient(Connect()).FindGames(found => games = found);
        GameLoop.StepFor(0.1);
        // Rooms come first because their provider was added first, so the list splits at the first
        // lobby.
        var first = games.TakeWhile(static game => game.Type == GameInfoType.Room).Count();
        Assert.All(games[first..], static game => Assert.Equal(GameInfoType.Lobby, game.Type));
        // A provider gets at least 400 places, or all its games if it has fewer: with 3 rooms
        // exactly 3 are expected, and the lobbies fill the rest.
        Assert.InRange(first, Math.Min(rooms, 400), rooms);
        Assert.InRange(games.Count - first, Math.Min(lobbies, 400), lobbies);
        // The room that one provider leaves goes to the other.
        Assert.InRange(games.Count, 900, 1100);
    }

    private sealed class Provider(GameInfoType type, int count) : IGamesProvider
    {
        public IEnumerable<GameInfoPacket> GetPublicGames(IPeer peer, Dictionary<string, string> filters) =>
            Enumerable.Range(0, count).Select(id => new GameInfoPacket
            {
                Id = id, Type = type, Properties = new() { ["story"] = new('x', 95) },
            });
    }
}
