using Ironvale.Match;

namespace Ironvale.Online;

/// <summary>
/// The open games that were reported lately. Anybody on the local network can report thousands, so there is room for only so many
/// of each address, and of all together. The master server limits its own list.
/// </summary>
public sealed class KnownGames
{
    private const int k_mostOfAddress = 4;
    private const int k_mostOnLocalNetwork = 40;

    // Hosts on the local network report their games once a second. One that was silent for longer has probably gone without a
    // farewell.
    private const double k_silence = 3.5;

    private readonly List<(MatchGame Game, double Time, bool IsSteady)> m_games = [];

    // The ids of the new games that each address on the local network has reported lately. Honest hosts have one or a few.
    private readonly Dictionary<string, HashSet<Guid>> m_reported = [];
    private double m_countedSince;

    /// <summary>All games. One that isn't reported any more stays for some seconds, because reports can get lost.</summary>
    public IEnumerable<MatchGame> All => m_games.Select(static known => known.Game);

    /// <summary>The games that certainly exist, so that a player can be led to one of them.</summary>
    public IEnumerable<MatchGame> Present => m_games
        .Where(static known => Clock.RealTime - known.Time < (known.Game.Intranet ? k_silence : GameConsts.k_autoRefreshTime + 1))
        .Select(static known => known.Game);

    /// <summary>Takes over new descriptions, and forgets games that have ended or weren't reported for long.</summary>
    public void Take(IEnumerable<MatchGame> reported)
    {
        Forget();
        foreach (var game in reported)
        {
            var index = m_games.FindIndex(known => known.Game.IsSame(game));
            if (game.HasEnded)
            {
                if (index >= 0)
                    m_games.RemoveAt(index);
            }
            else if (index >= 0)
            {
                m_games[index] = (game, Clock.RealTime, IsSteady: true);
            }
            else if (!game.Intranet || MakeRoomFor(game))
            {
                m_games.Add((game, Clock.RealTime, IsSteady: false));
            }
        }
    }

    /// <summary>Forgets games that weren't reported for long. Returns whether there were any.</summary>
    public bool Forget() =>
        m_games.RemoveAll(static known => Clock.RealTime - known.Time >= GameConsts.k_TimeToDiscardBroadcast) > 0;

    public void Clear()
    {
        m_games.Clear();
        m_reported.Clear();
    }

    /// <summary>
    /// Returns whether there is room for one more game on the local network. If all places are taken, it gets that of a game that
    /// was reported only once, by an address that reports more games. So strangers with many addresses don't hide a friend's.
    /// </summary>
    private bool MakeRoomFor(MatchGame game)
    {
        if (Clock.RealTime - m_countedSince >= GameConsts.k_TimeToDiscardBroadcast)
        {
            m_reported.Clear();
            m_countedSince = Clock.RealTime;
        }
        if (!m_reported.TryGetValue(game.NetworkAddress, out var own))
            m_reported.Add(game.NetworkAddress, own = []);
        own.Add(game.MatchID);
        var local = m_games.FindAll(static known => known.Game.Intranet);
        if (local.Count(known => known.Game.NetworkAddress == game.NetworkAddress) >= k_mostOfAddress)
            return false;
        if (local.Count < k_mostOnLocalNetwork)
            return true;
        var loudest = local.FindAll(known => !known.IsSteady && CountReported(known.Game) > own.Count);
        return loudest.Count > 0 && m_games.Remove(loudest.MaxBy(known => CountReported(known.Game)));
    }

    private int CountReported(MatchGame game) => m_reported.GetValueOrDefault(game.NetworkAddress)?.Count ?? 0;
}
