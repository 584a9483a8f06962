using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Matchmaking;

/// <summary>The rounds in which waiting players get their matches.</summary>
public sealed partial class CustomMatchmakerModule
{
    // Thousands may wait for the same round, and everybody else for the frame.
    private const int k_MatchesPerFrame = 20;

    private IEnumerator<Wait?> MakeMatches()
    {
        var pause = Wait.Seconds(m_PollFrequency);
        while (true)
        {
            yield return pause;
            foreach (var (key, group) in m_requestMatches.ToArray())
            {
                TryJoinMatchInProgress(key, group);
                while (StartMatches(key, group))
                    yield return null;
                if (group.Count == 0 && m_requestMatches.GetValueOrDefault(key) == group)
                    m_requestMatches.Remove(key);
            }
        }
    }

    /// <summary>Fills the fullest matches first.</summary>
    private void TryJoinMatchInProgress(string key, Dictionary<int, MatchmakerPlayerExtension> group)
    {
        if (group.Count == 0)
            return;
        var keys = group.Values.First().Keys;
        var candidates = m_matches.Values.Where(match => IsOpen(match) && keys.Contains(match.Key))
            .OrderByDescending(static match => match.Players.Count)
            .ToList();
        if (candidates.Count == 0)
            return;
        foreach (var player in group.Values.ToArray())
        {
            if (candidates.Find(static match => match.HasRoom) is not { } match)
                return;
            RemovePlayerListsWaint(player);
            Place(player, match);
        }
    }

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
    /// As many matches as there are players for; one with fewer when nobody has come for a while. True when the rest is left to
    /// the next frame.
    /// </summary>
    private bool StartMatches(string key, Dictionary<int, MatchmakerPlayerExtension> group)
    {
        var started = 0;
        var refused = new List<MatchmakerPlayerExtension>();
        while (group.Count > 0 && started < k_MatchesPerFrame)
        {
            int places = group.Values.First().playersPerMatch;
            if (group.Count < places && Clock.GameTime - group.Values.Max(static player => player.time) < m_timeOut)
            {
                sendStatus([.. group.Values], StatusMatchemakr.Preparations, places, group.Count);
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
        // They wait on, and nobody behind them has to.
        ReturnPlayersToMatchmaker(refused);
        return started == k_MatchesPerFrame;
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
