using Ironvale.MasterServer.Modules.Lobbies;

namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Responds to requests for the list of games: first the rooms, which are running games, then the lobbies, in which players
/// gather before a game.
/// </summary>
public class MatchmakerModule : ServerModuleBehaviour
{
    // The approximate largest size of the list in characters. It is needed because clients decide how many games there are and
    // what their descriptions contain.
    private const int LongestList = 200_000;

    /// <summary>The providers, in the order in which their games are listed.</summary>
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
        var left = LongestList;
        foreach (var game in GameProviders.SelectMany(provider => provider.GetPublicGames(message.Peer, filters)))
        {
            left -= 100 + game.Name.Length;
            foreach (var (key, value) in game.Properties ?? [])
                left -= key.Length + value.Length;
            if (left < 0)
                break;
            games.Add(game);
        }
        message.Respond(games.ToBytes(), ResponseStatus.Success);
    }
}
