using Ironvale.MasterServer.Modules.Lobbies;

namespace Ironvale.MasterServer.Modules.Games;

/// <summary>
/// Responds to requests for the list of games: first the rooms, which are running games, then the lobbies, in which players
/// gather before a game.
/// </summary>
public class MatchmakerModule : ServerModuleBehaviour
{
    // The approximate largest size of the list in characters. It is needed because clients decide how many games there are and
    // what their descriptions contain. Each provider gets an equal share, and what others leave of theirs.
    private const int LongestList = 200_000;

    // A game with a longer description isn't listed. Those of the game's own clients have less than a third of this.
    private const int LongestGame = 2000;

    /// <summary>The providers, in the order in which their games are listed.</summary>
    public List<IGamesProvider> GameProviders { get; } = [];

    public override void Initialize(IServer server)
    {
        if (server.GetModule<RoomsModule>() is { } rooms)
            AddProvider(rooms);
        if (server.GetModule<LobbiesModule>() is { } lobbies)
            AddProvider(lobbies);
        server.SetHandler(SvmOpCodes.FindGames, new(Sender.Anybody, 2000, 500), HandleFindGames);
    }

    public void AddProvider(IGamesProvider provider)
    {
        if (!GameProviders.Contains(provider))
            GameProviders.Add(provider);
    }

    protected override void OnCreated() => AddOptionalDependency<RoomsModule>();

    private void HandleFindGames(IIncommingMessage message)
    {
        var filters = message.AsDictionary();
        var shares = GameProviders.ConvertAll(provider => new Share(provider.GetPublicGames(message.Peer, filters)));
        while (shares.Where(share => share.HasNext).MinBy(share => share.Size) is { } smallest
            && shares.Sum(share => share.Size) + smallest.Next.Size <= LongestList)
            smallest.TakeNext();
        message.Respond(shares.SelectMany(share => share.Games).ToList().ToBytes(), ResponseStatus.Success);
    }

    private static int SizeOf(GameInfoPacket game) =>
        100 + game.Name.Length + (game.Properties?.Sum(property => property.Key.Length + property.Value.Length) ?? 0);

    /// <summary>One provider's part of the list.</summary>
    private sealed class Share
    {
        private readonly IEnumerator<(GameInfoPacket Game, int Size)> _source;

        public Share(IEnumerable<GameInfoPacket> source)
        {
            _source = source.Select(static game => (game, SizeOf(game))).Where(static one => one.Item2 <= LongestGame).GetEnumerator();
            HasNext = _source.MoveNext();
        }

        public List<GameInfoPacket> Games { get; } = [];

        public int Size { get; private set; }

        public bool HasNext { get; private set; }

        public (GameInfoPacket Game, int Size) Next => _source.Current;

        public void TakeNext()
        {
            Games.Add(Next.Game);
            Size += Next.Size;
            HasNext = _source.MoveNext();
        }
    }
}
