using Ironvale.Engine.Localisation;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Hud;

namespace Ironvale.Garage.Rewards;

/// <summary>The best players on each of the online-games service's leaderboards, and among them whoever plays here.</summary>
public sealed class UILeaderboards : Component
{
    private const int k_rows = 5;

    /// <summary>The column of each leaderboard's rows, by its id. It holds a text for as long as there are none.</summary>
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
        // Whoever is further down still finds himself, at the end.
        if (scores.FirstOrDefault(IsOwn) is { } own && !shown.Contains(own))
            shown[^1] = own;
        foreach (var entry in shown)
        {
            m_RowPrefab.Original.Copy(rows.Object).Require<UIMatchResult>().Show(
                entry.Place, entry.User.Name, Color.Clear, entry.Score.ToString("N0", Texts.Current.Culture), IsOwn(entry));
        }
    }

    private static bool IsOwn(LeaderboardEntry entry) => entry.User.Id == SocialManager.LocalUserId;
}
