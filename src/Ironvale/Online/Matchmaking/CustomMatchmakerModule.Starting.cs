using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Online.Rooms;

namespace Ironvale.Online.Matchmaking;

/// <summary>Starts the game servers of matches, and follows the matches until they end.</summary>
public sealed partial class CustomMatchmakerModule
{
    // The matches whose game server isn't over, by the id of its task.
    private readonly Dictionary<int, Match> m_matches = [];

    /// <summary>Starts a match. Returns false if no game server is available; then the players wait again.</summary>
    private bool StartMatch(string key, List<MatchmakerPlayerExtension> players)
    {
        Logger.Info($"Matchmaker start with {players.Count} playe(s)");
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
        var match = new Match(task, players, key);
        m_matches.Add(task.SpawnId, match);
        sendStatus(match);
        if (match.Status == StatusMatchemakr.AllocResources)
            task.StatusChanged += status =>
            {
                if (status == SpawnStatus.WaitingForProcess)
                    sendStatus(match);
            };
        task.Ready += _ => OnGameReady(match);
        task.Over += _ => OnGameOver(match);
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

    private static void OnGameReady(Match match)
    {
        match.timeStartGameInProgress = Clock.GameTime;
        sendStatus(match);
        if (match.Game.Room is not { } room)
        {
            Logger.Error("SvmDictKeys.RoomId is invalid");
            return;
        }
        Guid.TryParse(room.Options.Properties?.GetValueOrDefault(KvoSvm.k_MatchIDGuid), out var id);
        match.MatchGuid = id;
        foreach (var player in match.Players)
            player.peer.SendMessage(CustomOpCodes.MatchmakerGameReady, id.ToByteArray());
        room.PlayerLeft += peer => match.Players.RemoveAll(player => player.peer == peer);
    }

    /// <summary>Removes a match. Its players wait again if it hadn't started.</summary>
    private void OnGameOver(Match match)
    {
        var game = match.Game;
        Logger.Info($"removeMatch - RoomId: {match.RoomId} {game}");
        m_matches.Remove(game.SpawnId);
        if (match.Status == StatusMatchemakr.GameInProgress)
            return;
        sendStatus(match.Players, StatusMatchemakr.FailedToStart, 0, 0, $"SpawnTask is {game.Status}");
        foreach (var player in match.Players)
            player.failedStarts++;
        // If the connection to the spawner, the program that starts game servers, was lost, the players wait as if all servers were
        // busy, and start when one is free.
        ReturnPlayersToMatchmaker(match.Players, game.Spawner.Peer.IsConnected ? Refusals.FailedStart : Refusals.Busy);
    }

    /// <summary>
    /// Takes a player out of the match that the player waits for or was sent to. Returns false if there is none. A match that
    /// nobody waits for any more isn't started; a running one ends by itself.
    /// </summary>
    private bool LeaveMatch(MatchmakerPlayerExtension player)
    {
        if (!m_matches.TryGetValue(player.spawnId, out var match) || !match.Players.Remove(player))
            return false;
        player.spawnId = MatchmakerPlayerExtension.None;
        match.Game.Room?.WithdrawAccess(player.peer);
        if (match.Players.Count == 0 && match.Status != StatusMatchemakr.GameInProgress)
            match.Game.End();
        return true;
    }
}
