/*
 * Builds the leaderboard dialog as a grid of four boards for score, kills, coins and single
 * player. Fill makes each one through AddBoard and gives UILeaderboards the containers for the
 * rows, together with the row template. The id of a board is at once its dictionary key, its
 * object name and the end of its phrase key, so these three can't drift apart.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The leaderboards. <see cref="UILeaderboards"/> is their behaviour.</summary>
internal static class LeaderboardPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_LeaderboardPanel!;
        var card = panel.AddLargeDialog(windows);
        card.AddDialogTitle(Phrase.Of("UserPanel.bb_scoreboard"));
        var grid = card.AddGrid("Boards", new Vector2(408, 224));
        grid.Rect.Fill(LargeDialog.Frame);
        panel.Object.Add(new UILeaderboards
        {
            m_RowPrefab = ResultTable.Row,
            m_Boards = new Dictionary<string, UiRect>
            {
                [Leaderboards.Score] = AddBoard(grid.Rect, Leaderboards.Score, Icons.Star),
                [Leaderboards.Kills] = AddBoard(grid.Rect, Leaderboards.Kills, Icons.Crosshairs),
                [Leaderboards.Coins] = AddBoard(grid.Rect, Leaderboards.Coins, Icons.Coins),
                [Leaderboards.SinglePlayer] = AddBoard(grid.Rect, Leaderboards.SinglePlayer, Icons.Map),
            },
        });
    }

    /// <summary>
    /// Returns the inner "Rows" column and not the whole board, so whatever is added to it lands
    /// below the heading. That column already holds the "Nobody" label. A new id also needs a
    /// phrase "Leaderboards.{id}".
    /// </summary>
    private static UiRect AddBoard(UiRect grid, string id, string icon)
    {
        var board = grid.AddColumn(id, 4, new Edges(12, 10));
        board.Object.Add<Panel>().Style = Theme.Well;
        var head = board.Rect.AddRow("Head", 10);
        head.Rect.AtLeast(0, 28);
        head.Rect.AddIcon("Icon", icon, 18, Theme.Accent).Rect.AtLeast(32, 0);
        head.Rect.AddLabel("Name", Phrase.Of($"Leaderboards.{id}"), Theme.Heading);
        var rows = board.Rect.AddColumn("Rows", 4);
        rows.Rect.AddLabel("Nobody", Phrase.Of("Leaderboards.nobody"), Theme.Body);
        return rows.Rect;
    }
}
