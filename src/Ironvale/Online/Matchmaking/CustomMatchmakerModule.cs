using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Match;

namespace Ironvale.Online.Matchmaking;

/// <summary>
/// Brings players together who want the same quick match. Every few seconds, waiting players join a match with free places, or a
/// new match starts if there are enough of them or they have waited long enough.
/// </summary>
public sealed partial class CustomMatchmakerModule : ServerModuleBehaviour
{
    // The seconds for which players can still join a match that has started.
    private const double k_timeJoinStartedGame = 15;

    // The most bytes of a request, and of each text in it.
    private const int k_longestRequest = 8000;
    private const int k_longestText = 4000;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(CustomMatchmakerModule));

    // The waiting players, by the key of the match that they want, then by the id of their connection. No group is empty.
    private readonly Dictionary<string, Dictionary<int, MatchmakerPlayerExtension>> m_requestMatches = [];

    private SpawnersModule? m_spawnersModule;

    /// <summary>The seconds between two rounds of matchmaking.</summary>
    public float m_PollFrequency { get; set; } = 3;

    /// <summary>The seconds after the last request until a match starts with fewer players than it has places.</summary>
    public float m_timeOut { get; set; } = 20;

    public LogLevel LogLevel { get; set; } = LogLevel.Info;

    public override void Initialize(IServer server)
    {
        Logger.Level = LogLevel;
        var request = new MessageTerms(Sender.Player, k_longestRequest, k_longestText);
        server.SetHandler(CustomOpCodes.RequestMatchmakerGame, request, HandleRequestStartGame);
        server.SetHandler(CustomOpCodes.CancelMatchmakerGame, MessageTerms.Number(Sender.Player), HandleCancelMatchmakerGame);
        server.SetHandler(CustomOpCodes.MatchmakerGetRoomAccess, request, HandleGetRoomAccess);
        m_spawnersModule = server.GetModule<SpawnersModule>();
        StartRoutine(MakeMatches());
    }

    protected override void OnCreated() => AddOptionalDependency<SpawnersModule>();

    private void HandleRequestStartGame(IIncommingMessage message)
    {
        if (!IsKnown(message))
            return;
        var request = message.Deserialize(new CustomMatchmakerStartGamePacket());
        if (!IsPossible(request))
        {
            message.Respond("There can't be such a match", ResponseStatus.Failed);
            return;
        }
        var player = GetOrCreateMatchmakerPlayer(message.Peer);
        RemovePlayerListsWaint(player);
        LeaveMatch(player);
        player.Take(request);
        AddMatchmakerPlayer(player);
        message.Respond("Ok", ResponseStatus.Success);
    }

    private void HandleCancelMatchmakerGame(IIncommingMessage message)
    {
        var player = GetOrCreateMatchmakerPlayer(message.Peer);
        if (RemovePlayerListsWaint(player) | LeaveMatch(player))
            message.Respond("OK", ResponseStatus.Success);
        else
            message.Respond("Matchemake not found", ResponseStatus.Failed);
    }

    private void HandleGetRoomAccess(IIncommingMessage message)
    {
        if (!IsKnown(message))
            return;
        var player = GetOrCreateMatchmakerPlayer(message.Peer);
        if (m_matches.GetValueOrDefault(player.spawnId)?.Game.Room is not { } room)
        {
            message.Respond(Refusals.NoGame, ResponseStatus.Failed);
            return;
        }
        room.GetAccess(message.Peer, message.AsDictionary(), (access, error) =>
        {
            if (access is not null)
                message.Respond(access, ResponseStatus.Success);
            else
                message.Respond(error ?? "Failed to get access to game", ResponseStatus.Failed);
        });
    }

    /// <summary>Whether there can be a match as the player describes it. The master server would start it again and again.</summary>
    private static bool IsPossible(CustomMatchmakerStartGamePacket request) =>
        request.playersPerMatch > 0 && request.playersPerMatch <= GameConsts.k_MaxPlayes
            && (!request.matchProperts.ContainsKey(GameConsts.k_matchGameProp) || MatchGame.Find(request.matchProperts) is not null);

    /// <summary>Whether the sender is still connected. If not, the request is refused.</summary>
    private bool IsKnown(IIncommingMessage message)
    {
        if (Server!.GetPeer(message.Peer.Id) is not null)
            return true;
        message.Respond("Peer with a given ID is not in the game", ResponseStatus.Error);
        return false;
    }

    private MatchmakerPlayerExtension GetOrCreateMatchmakerPlayer(IPeer peer)
    {
        if (peer.GetExtension<MatchmakerPlayerExtension>() is { } known)
            return known;
        peer.Disconnected += OnUserDisconnect;
        return peer.AddExtension(new MatchmakerPlayerExtension(peer));
    }

    private void OnUserDisconnect(IPeer peer)
    {
        peer.Disconnected -= OnUserDisconnect;
        if (peer.GetExtension<MatchmakerPlayerExtension>() is not { } player)
            return;
        RemovePlayerListsWaint(player);
        LeaveMatch(player);
    }

    private void AddMatchmakerPlayer(MatchmakerPlayerExtension player)
    {
        player.spawnId = MatchmakerPlayerExtension.None;
        foreach (var key in player.Keys)
        {
            if (!m_requestMatches.TryGetValue(key, out var group))
            {
                group = [];
                m_requestMatches.Add(key, group);
            }
            group.TryAdd(player.peer.Id, player);
        }
    }

    /// <summary>Removes the player from all waiting groups. Returns false if the player was in none.</summary>
    private bool RemovePlayerListsWaint(MatchmakerPlayerExtension player)
    {
        var hasWaited = false;
        foreach (var key in player.Keys)
        {
            if (!m_requestMatches.TryGetValue(key, out var group) || !group.Remove(player.peer.Id))
                continue;
            hasWaited = true;
            if (group.Count == 0)
                m_requestMatches.Remove(key);
        }
        return hasWaited;
    }
}
