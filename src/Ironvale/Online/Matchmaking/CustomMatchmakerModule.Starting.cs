using System.Globalization;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Online.Rooms;

namespace Ironvale.Online.Matchmaking;

/// <summary>Starts the game servers of matches, and follows the matches until they end.</summary>
public sealed partial class CustomMatchmakerModule
{
    // The matches by the id of the task that starts the game server.
    private readonly Dictionary<int, Match> m_matches = [];

    private readonly Dictionary<int, Match> m_matchesByRoomId = [];

    /// <summary>Starts a match. Returns false if no game server is available; then the players wait again.</summary>
    private bool StartMatch(string key, List<MatchmakerPlayerExtension> players)
    {
        var properties = players[0].matchProperts;
        var task = m_spawnersModule?.Spawn(
            new Dictionary<string, string>(properties), properties.GetValueOrDefault(SvmDictKeys.Region, ""), "",
            PeersOf(players));
        if (task is null)
        {
            Logger.Info("no gameservers available");
            ReturnPlayersToMatchmaker(players, Refusals.Busy);
            return false;
        }
        foreach (var player in players)
            player.refusal = "";
        // Spawners are the programs that start game servers on their machines. A negative id means that the task has none yet,
        // because a machine is being rented for it.
        var isRenting = task.Spawner.SpawnerId < 0;
        var match = new Match(
            task, players, isRenting ? StatusMatchemakr.AllocResources : StatusMatchemakr.StartingGameServer, key);
        m_matches.Add(task.SpawnId, match);
        sendStatus(players, match.Status, match.Places, players.Count);
        if (isRenting)
        {
            task.StatusChanged += status =>
            {
                if (status != SpawnStatus.WaitingForProcess || match.Status != StatusMatchemakr.AllocResources)
                    return;
                match.Status = StatusMatchemakr.StartingGameServer;
                sendStatus(match.Players, match.Status, match.Places, match.Players.Count);
            };
        }
        task.WhenDone(OnSpawnServerDone);
        return true;
    }

    private static List<IPeer> PeersOf(List<MatchmakerPlayerExtension> players) =>
        [.. players.Select(static player => player.peer)];

    /// <param name="players">The players, who start to wait again.</param>
    /// <param name="reason">The reason, which the players see.</param>
    private void ReturnPlayersToMatchmaker(List<MatchmakerPlayerExtension> players, string reason)
    {
        players = players.FindAll(static player => player.peer.IsConnected);
        foreach (var player in players)
        {
            // The new waiting time starts now, so that the next attempt comes when a game server may be free.
            player.time = Clock.GameTime;
            player.refusal = reason;
            AddMatchmakerPlayer(player);
        }
    }

    private void OnSpawnServerDone(SpawnTask task)
    {
        if (task.Status == SpawnStatus.Finalized)
        {
            OnGameServerFinalized(task);
            return;
        }
        if (!m_matches.TryGetValue(task.SpawnId, out var match))
            return;
        match.Status = StatusMatchemakr.FailedToStart;
        sendStatus(match.Players, StatusMatchemakr.FailedToStart, 0, 0, $"SpawnTask is {task.Status}");
        // If the connection to the spawner was lost, the players wait as if all servers were busy, and start when one is free.
        var hasServer = task.Spawner.Peer.IsConnected;
        ReturnPlayersToMatchmaker(match.Players, hasServer ? Refusals.FailedStart : Refusals.Busy);
        removeMatch(match);
    }

    private void OnGameServerFinalized(SpawnTask task)
    {
        if (task.FinalizationPacket?.FinalizationData is not { } data)
            return;
        if (!int.TryParse(data.GetValueOrDefault(SvmDictKeys.RoomId), CultureInfo.InvariantCulture, out var roomId))
        {
            Logger.Error("SvmDictKeys.RoomId is invalid");
            return;
        }
        if (!m_matches.TryGetValue(task.SpawnId, out var match))
            return;
        match.Status = StatusMatchemakr.GameInProgress;
        match.timeStartGameInProgress = Clock.GameTime;
        match.RoomId = roomId;
        m_matchesByRoomId[roomId] = match;
        foreach (var player in match.Players)
            player.roomID = roomId;
        sendStatus(match.Players, match.Status, match.Places, match.Players.Count);
        if (m_roomsModule?.GetRoom(roomId) is not { } room)
            return;
        Guid.TryParse(room.Options.Properties?.GetValueOrDefault(KvoSvm.k_MatchIDGuid), out var id);
        match.MatchGuid = id;
        foreach (var player in match.Players)
            player.peer.SendMessage(CustomOpCodes.MatchmakerGameReady, id.ToByteArray());
        room.Destroyed += OnRoomDestroyed;
        room.PlayerLeft += peer => match.Players.RemoveAll(player => player.peer == peer);
    }

    private void OnRoomDestroyed(RegisteredRoom room)
    {
        room.Destroyed -= OnRoomDestroyed;
        if (m_matchesByRoomId.TryGetValue(room.RoomId, out var match))
            removeMatch(match);
    }

    /// <summary>
    /// Removes a match. If its game server is still starting, the start is cancelled; a running one ends by itself.
    /// </summary>
    private void removeMatch(Match match)
    {
        Logger.Info($"removeMatch - RoomId: {match.RoomId} [SpawnTask: id - {match.SpawnId}]");
        if (match.Status == StatusMatchemakr.GameInProgress)
            m_matchesByRoomId.Remove(match.RoomId);
        m_matches.Remove(match.SpawnId);
        if (m_spawnersModule?.GetSpawnTask(match.SpawnId)
            is not { IsAborted: false, Status: <= SpawnStatus.ProcessRegistered } task)
            return;
        Logger.Debug($"{task} Abort, no more playes wait!");
        task.Abort();
    }
}
