using System.Diagnostics;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Matchmaking;

/// <summary>Puts waiting players into matches, in regular rounds.</summary>
public sealed partial class CustomMatchmakerModule
{
    // The greatest number of matches that players with the same wishes start in one frame. A round may start thousands, and the
    // master server must answer other requests in between.
    private const int k_MatchesPerFrame = 20;

    // The milliseconds after which a round goes on in the next frame.
    private const double k_longestTurn = 5;

    // The least number of seconds between two attempts to rent a machine for the same players. Each attempt runs the scripts with
    // which the server's operator rents machines.
    private const double k_timeToRentAgain = 60;

    private const double k_longestPause = 60;

    private IEnumerable<RegisteredSpawner> FreeSpawners =>
        m_spawnersModule?.GetSpawners().Where(static spawner => spawner.CanSpawnAnotherProcess) ?? [];

    private IEnumerator<Wait?> MakeMatches()
    {
        var pause = Wait.Seconds(m_PollFrequency);
        while (true)
        {
            yield return pause;
            var begin = Stopwatch.GetTimestamp();
            // Those who have waited longest come first.
            foreach (var key in m_requestMatches.OrderBy(static one => one.Value.Values.First().time).Select(static one => one.Key)
                .ToArray())
            {
                if (m_requestMatches.TryGetValue(key, out var waiting))
                    TryJoinMatchInProgress(waiting);
                while (m_requestMatches.TryGetValue(key, out var group) && StartMatches(key, group))
                    yield return null;
                if (Stopwatch.GetElapsedTime(begin).TotalMilliseconds < k_longestTurn)
                    continue;
                yield return null;
                begin = Stopwatch.GetTimestamp();
            }
        }
    }

    /// <summary>Adds waiting players to existing matches with free places, the fullest matches first.</summary>
    private void TryJoinMatchInProgress(Dictionary<int, MatchmakerPlayerExtension> group)
    {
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
    /// Whether a match is near enough for a player: it was started for one of the player's preferred regions or runs in one, or
    /// none of these regions can start another game server.
    /// </summary>
    private static bool IsNearEnough(Match match, MatchmakerPlayerExtension player, HashSet<string> free) =>
        player.Keys.Contains(match.Key) || player.Regions.Contains(match.Region) || !player.Regions.Any(free.Contains);

    private static bool IsOpen(Match match) => match.HasRoom
        && (match.Status != StatusMatchemakr.GameInProgress
            || Clock.GameTime - match.timeStartGameInProgress <= k_timeJoinStartedGame);

    private static void Place(MatchmakerPlayerExtension player, Match match)
    {
        match.Players.Add(player);
        player.spawnId = match.Game.SpawnId;
        sendStatus(match);
        Logger.Info($"Matchmaker add new player - {match.Players.Count} playe(s)");
        if (match.Status == StatusMatchemakr.GameInProgress)
            player.peer.SendMessage(CustomOpCodes.MatchmakerGameReady, match.MatchGuid.ToByteArray());
    }

    /// <summary>
    /// Starts full matches while there are enough players, and a smaller one when no player has joined for a while. Returns true
    /// if there may be more matches to start in the next frame.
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
                // Those who have come since the others were refused wait for the same reason.
                var delay = group.Values.Select(static player => player.refusal)
                    .FirstOrDefault(static reason => reason is Refusals.Busy or Refusals.FailedStart, "");
                foreach (var equals in group.Values.GroupBy(player => player.refusal.Length > 0 ? player.refusal : delay))
                    sendStatus([.. equals], StatusMatchemakr.Preparations, places, group.Count, equals.Key);
                break;
            }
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
        // Players at an address that has too many game servers start to wait again only after the loop, so that matches of the
        // other players start first.
        ReturnPlayersToMatchmaker(refused, Refusals.TooManyOfOneAddress);
        if (refused.Count > 0)
            sendStatus(
                refused, StatusMatchemakr.Preparations, refused[0].playersPerMatch, refused.Count,
                Refusals.TooManyOfOneAddress);
        return started == k_MatchesPerFrame;
    }

    /// <summary>
    /// Whether a match can start now. Players whose game server has failed have already waited for other players and get another
    /// one at once, or after a pause if several have failed. Those who found no free game server get one as soon as one is free;
    /// otherwise they try to rent a machine, but only at long intervals.
    /// </summary>
    private bool IsReady(Dictionary<int, MatchmakerPlayerExtension> group, int places)
    {
        var failed = group.Values.Where(static player => player.refusal == Refusals.FailedStart).ToList();
        if (failed.Count > 0)
            return failed.Exists(static player => Clock.GameTime - player.time >= PauseAfter(player.failedStarts));
        var isHeldUp = group.Values.Any(static player => player.refusal == Refusals.Busy);
        if (Clock.GameTime - group.Values.Max(static player => player.time) >= (isHeldUp ? k_timeToRentAgain : m_timeOut))
            return true;
        return isHeldUp ? FreeSpawners.Any() : group.Count >= places;
    }

    /// <summary>
    /// The seconds until players get another game server after several have failed in a row. If all fail, each process would cost the
    /// machines as much as a game, and help nobody.
    /// </summary>
    private static double PauseAfter(int failedStarts) =>
        failedStarts < 2 ? 0 : Math.Min(k_longestPause, 3 * Math.Pow(2, failedStarts - 1));

    /// <summary>Tells the players of a match its status.</summary>
    private static void sendStatus(Match match) =>
        sendStatus(match.Players, match.Status, match.Places, match.Players.Count);

    /// <summary>Sends the same status to several players.</summary>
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
