using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>Behaves as <see cref="UILeaderboards"/> says.</summary>
internal static class LeaderboardPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_LeaderboardPanel!;
        var dim = panel.AddDim();
        var card = panel.AddPanel("Card", Theme.Card);
        card.Rect.At(Align.Centre, 0, 0, 880, 560);
        card.Object.Add<Entrance>().Scale = 0.94f;
        dim.Object.Add<UICloseWindowsOnClick>().m_IgnoreArea = card.Rect;
        card.Rect.AddLabel("Title", Phrase.Of("UserPanel.bb_scoreboard"), Theme.Title).Rect.At(Align.TopLeft, 28, 18, 600, 40);
        var grid = card.Rect.AddGrid("Boards", new Vector2(408, 224));
        grid.Rect.Fill(new Edges(Theme.Margin, 72, Theme.Margin, Theme.Margin));
        var boards = new UILeaderboards
        {
            m_RowPrefab = ResultTable.Row,
            m_Boards = new Dictionary<string, UiRect>
            {
                [Leaderboards.Score] = AddBoard(grid.Rect, Leaderboards.Score, Icons.Star),
                [Leaderboards.Kills] = AddBoard(grid.Rect, Leaderboards.Kills, Icons.Crosshairs),
                [Leaderboards.Coins] = AddBoard(grid.Rect, Leaderboards.Coins, Icons.Coins),
                [Leaderboards.SinglePlayer] = AddBoard(grid.Rect, Leaderboards.SinglePlayer, Icons.Map),
            },
        };
        var close = card.Rect.AddMenuButton("Close", "", Theme.SteelButton, Icons.Close);
        close.Rect.At(Align.TopRight, 14, 14, 44, 44);
        close.Clicked.Bind(boards.Close);
        panel.FocusesFirst(close);
        panel.Object.Add(boards);
    }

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
