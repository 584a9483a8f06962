using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Matchmaking;

/// <summary>The rounds in which waiting players get their matches.</summary>
public sealed partial class CustomMatchmakerModule
{
    // A round may have thousands of matches to start. The master must answer other requests in between.
    private const int k_MatchesPerFrame = 20;

    // Seconds between two attempts to rent a machine for the same players. Each runs the operator's scripts.
    private const double k_timeToRentAgain = 60;

    private IEnumerable<RegisteredSpawner> FreeSpawners =>
        m_spawnersModule?.GetSpawners().Where(static spawner => spawner.CanSpawnAnotherProcess) ?? [];

    private IEnumerator<Wait?> MakeMatches()
    {
        var pause = Wait.Seconds(m_PollFrequency);
        while (true)
        {
            yield return pause;
            foreach (var (key, group) in m_requestMatches.ToArray())
            {
                TryJoinMatchInProgress(group);
                while (StartMatches(key, group))
                    yield return null;
                if (group.Count == 0 && m_requestMatches.GetValueOrDefault(key) == group)
                    m_requestMatches.Remove(key);
            }
        }
    }

    /// <summary>Fills the fullest matches first.</summary>
    private void TryJoinMatchInProgress(Dictionary<int, MatchmakerPlayerExtension> group)
    {
        if (group.Count == 0)
            return;
        var wish = group.Values.First().Wish;
        var candidates = m_matches.Values.Where(match => match.Wish == wish && IsOpen(match))
            .OrderByDescending(static match => match.Players.Count)
            .ToList();
        if (candidates.Count == 0)
            return;
        var free = FreeSpawners.Select(static spawner => spawner.Options.Region).ToHashSet();
        foreach (var player in group.Values.ToArray())
        {
            if (candidates.Find(match => match.HasRoom && IsNearEnough(match, player, free)) is not { } match)
                continue;
            RemovePlayerListsWaint(player);
            Place(player, match);
        }
    }

    /// <summary>
    /// The regions that the player wishes come first. When none of them could start another game server, the player's own match
    /// would be elsewhere too, and any other one is as good.
    /// </summary>
    private static bool IsNearEnough(Match match, MatchmakerPlayerExtension player, HashSet<string> free) =>
        player.Keys.Contains(match.Key) || player.Regions.Contains(match.Region) || !player.Regions.Any(free.Contains);

    private static bool IsOpen(Match match) => match.Status != StatusMatchemakr.FailedToStart && match.HasRoom
        && (match.Status != StatusMatchemakr.GameInProgress
            || Clock.GameTime - match.timeStartGameInProgress <= k_timeJoinStartedGame);

    private static void Place(MatchmakerPlayerExtension player, Match match)
    {
        match.Players.Add(player);
        player.roomID = match.RoomId;
        player.spawnId = match.SpawnId;
        sendStatus(match.Players, match.Status, match.Places, match.Players.Count);
        Logger.Info($"Matchmaker add new player - {match.Players.Count} playe(s)");
        if (match.Status == StatusMatchemakr.GameInProgress)
            player.peer.SendMessage(CustomOpCodes.MatchmakerGameReady, match.MatchGuid.ToByteArray());
    }

    /// <summary>
    /// Starts as many matches as there are players for, and one with fewer when no player has come for a while. True when the
    /// rest is left to the next frame.
    /// </summary>
    private bool StartMatches(string key, Dictionary<int, MatchmakerPlayerExtension> group)
    {
        var started = 0;
        var refused = new List<MatchmakerPlayerExtension>();
        while (group.Count > 0 && started < k_MatchesPerFrame)
        {
            int places = group.Values.First().playersPerMatch;
            if (!IsReady(group, places))
            {
                foreach (var equals in group.Values.GroupBy(static player => player.refusal))
                    sendStatus([.. equals], StatusMatchemakr.Preparations, places, group.Count, equals.Key);
                break;
            }
            Logger.Info($"Matchmaker start with {group.Count} playe(s)");
            List<MatchmakerPlayerExtension> players = [.. group.Values.Take(places)];
            foreach (var player in players)
                RemovePlayerListsWaint(player);
            if (m_spawnersModule?.HaveEnough(PeersOf(players)) == true)
                refused.AddRange(players);
            else if (StartMatch(key, players))
                started++;
            else
                break;
        }
        // They wait on, without holding up the players behind them.
        ReturnPlayersToMatchmaker(refused, SpawnersModule.TooManyOfOneAddress);
        if (refused.Count > 0)
            sendStatus(
                refused, StatusMatchemakr.Preparations, refused[0].playersPerMatch, refused.Count,
                SpawnersModule.TooManyOfOneAddress);
        return started == k_MatchesPerFrame;
    }

    /// <summary>
    /// Whether a match can begin now. Players for whom no game server was free have waited for others already: they go on as soon
    /// as there is one, and otherwise ask for a rented machine only now and then.
    /// </summary>
    private bool IsReady(Dictionary<int, MatchmakerPlayerExtension> group, int places)
    {
        var isHeldUp = group.Values.Any(static player => player.refusal == SpawnersModule.Busy);
        if (Clock.GameTime - group.Values.Max(static player => player.time) >= (isHeldUp ? k_timeToRentAgain : m_timeOut))
            return true;
        return isHeldUp ? FreeSpawners.Any() : group.Count >= places;
    }

    /// <summary>The same message goes to all of them.</summary>
    private static void sendStatus(
        List<MatchmakerPlayerExtension> players, StatusMatchemakr status, int places, int joined, string error = "")
    {
        if (players.Count == 0)
            return;
        var message = MessageHelper.Create(CustomOpCodes.MatchmakerStatus, new CustomMatchmakerStatusPacket
        {
            status = status,
            playersPerMatch = (ushort)places,
            playersJoined = (ushort)joined,
            msgError = error,
        });
        foreach (var player in players)
            player.peer.SendMessage(message, DeliveryMethod.Reliable);
    }
}
