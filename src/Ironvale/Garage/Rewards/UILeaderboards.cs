using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Players;
using Ironvale.Services;
using Ironvale.UI.Hud;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Shows the best players on each leaderboard of the online-games service, which isn't the game's own server, and the player's
/// own place.
/// </summary>
public sealed class UILeaderboards : Component
{
    private const int k_rows = 5;

    /// <summary>
    /// For the id of each leaderboard, the column that gets its rows. The column's first child is a text that is shown while
    /// there are no rows.
    /// </summary>
    public Dictionary<string, UiRect> m_Boards { get; set; } = [];

    public Template m_RowPrefab { get; set; } = null!;

    protected override void OnEnabled()
    {
        foreach (var (id, rows) in m_Boards)
            GamesService.LoadScores(id, scores => Show(rows, scores));
    }

    private void Show(UiRect rows, IReadOnlyList<LeaderboardEntry> scores)
    {
        foreach (var old in rows.Object.GetAllInTree<UIMatchResult>())
            old.Object.Destroy();
        rows.Object.Children[0].Active = scores.Count == 0;
        var shown = scores.Take(k_rows).ToList();
        // A player who isn't among the best is shown in the last row.
        if (scores.FirstOrDefault(IsOwn) is { } own && !shown.Contains(own))
            shown[^1] = own;
        foreach (var entry in shown)
        {
            m_RowPrefab.Make(rows.Object).Require<UIMatchResult>().Show(
                entry.Place, entry.User.Name, Color.Clear, entry.Score.ToString("N0", Texts.Current.Culture), IsOwn(entry));
        }
    }

    private static bool IsOwn(LeaderboardEntry entry) => entry.User.Id == SocialManager.LocalUserId;
}
