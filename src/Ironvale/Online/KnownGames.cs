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

    private readonly List<(MatchGame Game, double Time)> m_games = [];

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
                m_games[index] = (game, Clock.RealTime);
            }
            else if (HasRoomFor(game))
            {
                m_games.Add((game, Clock.RealTime));
            }
        }
    }

    /// <summary>Forgets games that weren't reported for long. Returns whether there were any.</summary>
    public bool Forget() =>
        m_games.RemoveAll(static known => Clock.RealTime - known.Time >= GameConsts.k_TimeToDiscardBroadcast) > 0;

    public void Clear() => m_games.Clear();

    private bool HasRoomFor(MatchGame game) => !game.Intranet
        || (m_games.Count(static known => known.Game.Intranet) < k_mostOnLocalNetwork
            && m_games.Count(known => known.Game.Intranet && known.Game.NetworkAddress == game.NetworkAddress) < k_mostOfAddress);
}
