using Ironvale.Match;

namespace Ironvale.UI.Menus;

/// <summary>Keeps lists of games up to date.</summary>
internal static class KnownGames
{
    /// <summary>Adds new games to the list, and replaces the descriptions of known ones.</summary>
    public static void Merge(this List<MatchGame> known, List<MatchGame> heard)
    {
        foreach (var game in heard)
        {
            var index = known.FindIndex(other => IsSame(other, game));
            if (index < 0)
                known.Add(game);
            else
                known[index] = game;
        }
    }

    private static bool IsSame(MatchGame a, MatchGame b) => a.Intranet == b.Intranet
        && (a.Intranet ? a.NetworkAddress == b.NetworkAddress : a._networkId == b._networkId);
}
