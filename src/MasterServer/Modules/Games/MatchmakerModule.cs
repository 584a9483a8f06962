using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Rooms;

namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Answers which games can be joined, with the rooms first and the lobbies after them.</summary>
public class MatchmakerModule : ServerModuleBehaviour
{
    // Characters. Nobody reads more games, and strangers choose how many there are and what is said about them.
    private const int LongestList = 200_000;

    /// <summary>In the order in which their games are listed.</summary>
    [NotAuthored]
    public List<IGamesProvider> GameProviders { get; } = [];

    public override void Initialize(IServer server)
    {
        if (server.GetModule<RoomsModule>() is { } rooms)
            AddProvider(rooms);
        if (server.GetModule<LobbiesModule>() is { } lobbies)
            AddProvider(lobbies);
        server.SetHandler(SvmOpCodes.FindGames, HandleFindGames);
    }

    public void AddProvider(IGamesProvider provider)
    {
        if (!GameProviders.Contains(provider))
            GameProviders.Add(provider);
    }

    protected override void OnCreated() => AddOptionalDependency<RoomsModule>();

    private void HandleFindGames(IIncommingMessage message)
    {
        var filters = new Dictionary<string, string>().FromBytes(message.AsBytes());
        var games = new List<GameInfoPacket>();
        var room = LongestList;
        foreach (var game in GameProviders.SelectMany(provider => provider.GetPublicGames(message.Peer, filters)))
        {
            room -= 100 + game.Name.Length;
            foreach (var (key, value) in game.Properties ?? [])
                room -= key.Length + value.Length;
            if (room < 0)
                break;
            games.Add(game);
        }
        message.Respond(games.ToBytes(), ResponseStatus.Success);
    }
}
