using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Rooms;

namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Answers which games can be joined, with the rooms first and the lobbies after them.</summary>
public class MatchmakerModule : ServerModuleBehaviour
{
    private readonly List<IGamesProvider> _gameProviders = [];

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
        if (!_gameProviders.Contains(provider))
            _gameProviders.Add(provider);
    }

    protected override void OnCreated() => AddOptionalDependency<RoomsModule>();

    private void HandleFindGames(IIncommingMessage message)
    {
        var filters = new Dictionary<string, string>().FromBytes(message.AsBytes());
        var games = _gameProviders.SelectMany(provider => provider.GetPublicGames(message.Peer, filters)).ToList();
        message.Respond(games.ToBytes(), ResponseStatus.Success);
    }
}
