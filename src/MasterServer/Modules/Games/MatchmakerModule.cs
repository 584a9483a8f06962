using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Rooms;

namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Answers which games can be joined, with the rooms first and the lobbies after them.</summary>
public class MatchmakerModule : ServerModuleBehaviour
{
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
        var games = GameProviders.SelectMany(provider => provider.GetPublicGames(message.Peer, filters)).ToList();
        message.Respond(games.ToBytes(), ResponseStatus.Success);
    }
}
