/*
 * Builds the card that shows the results and, below them, what the player gained. AddResults makes
 * the heading and an empty column for the rows, then calls AddGains, which in turn calls AddWays
 * for the buttons. The finished controls go into a UIMatchResults, together with Row as the
 * template for a line of the table. The builders leave the result texts empty and only connect
 * controls with behaviours. So the order of calls matters: labels and images exist before the
 * object that refers to them, and UIAfterBattle before the buttons that call it.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>The table with the results of a round or a match. The behaviour is in <see cref="UIMatchResults"/>.</summary>
internal static class ResultTable
{
    /// <summary>
    /// A row, the place and the card share this width, so a change here resizes all three.
    /// </summary>
    public const float Width = 500;
    private const float RowHeight = 30;
    /// <summary>
    /// Serves both as the distance of the score from the row's right edge and as the heading's
    /// right padding. The two stay aligned only while they use the same number.
    /// </summary>
    private const float ScoreEdge = 16;

    private static readonly PanelStyle Own = new(
        Theme.Accent.WithAlpha(0.24f), Theme.Accent.WithAlpha(0.16f), Theme.SmallRadius,
        Border: Theme.Accent.WithAlpha(0.85f), BorderWidth: 1.5f);

    /// <summary>A row of the table.</summary>
    public static readonly Template Row = new("Result", static row =>
    {
        var line = row.Add<UiRect>().AtLeast(0, RowHeight);
        line.Size = new Vector2(Width, RowHeight);
        row.Add(new Panel { Style = Theme.FlatButton, TakesPointer = false });
        row.Add<UIMatchResult>(result =>
        {
            // This highlight is a panel of its own over the row's normal ground, so the behaviour
            // can address it without touching the row's style.
            result.m_Own = line.AddPanel("Own", Own);
            result.m_Own.TakesPointer = false;
            result.m_Position = line.AddLabel("Position", "", Theme.Strong with { Colour = Theme.FaintText }, Align.Centre);
            // The position and the trophy occupy the same place, from 8 to 40 units from the left,
            // so a row has room for only one of them. The colour strip follows from 48 to 54, and
            // the name starts at 66.
            result.m_Position.Rect.At(Align.Left, 8, 0, 32, RowHeight);
            result.m_Trophy = line.AddIcon("Trophy", Icons.Trophy, 16, Theme.Accent);
            result.m_Trophy.Rect.At(Align.Left, 8, 0, 32, RowHeight);
            result.m_Colour = line.AddPanel("Colour", new PanelStyle(Color.White, 3));
            result.m_Colour.TakesPointer = false;
            result.m_Colour.Rect.At(Align.Left, 48, 0, 6, 18);
            result.m_Name = line.AddLabel("Name", "", Theme.Strong);
            result.m_Name.Truncate = true;
            // Players choose their names themselves, so formatting tags in them are shown as plain text.
            result.m_Name.Tags = false;
            // The right inset of 90 keeps a long name off the score, which takes 16 + 70 = 86
            // units there and so leaves a gap of 4.
            result.m_Name.Rect.Fill(new Edges(66, 0, 90, 0));
            result.m_Score = line.AddLabel("Score", "", Theme.Strong, Align.Right);
            result.m_Score.Rect.At(Align.Right, ScoreEdge, 0, 70, RowHeight);
        });
    });

    public static UIMatchResults AddResults(this UiRect panel)
    {
        // The card enters from above to its place, which can lie anywhere on the screen.
        var place = panel.Add("ResultsPlace");
        place.Size = new Vector2(Width, 0);
        var card = place.AddColumn("Results", 4, new Edges(14, 10, 14, 14));
        // The card follows the height of its content, so the 100 below is only a starting value.
        card.FitsHeight = true;
        card.Rect.At(Align.Top, 0, 0, Width, 100);
        card.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        card.Object.Add<Entrance>().From = new Vector2(0, -16);
        // The heading is right-aligned with the numbers, which end a little before their rows do.
        var head = card.Rect.AddColumn("Head", 0, new Edges(0, 0, ScoreEdge, 0));
        var unit = head.Rect.AddLabel("Unit", "", Theme.Note, Align.Right);
        var rows = card.Rect.AddColumn("Rows", 4);
        var gains = AddGains(card.Rect);
        // The behaviour sits on the card itself, which starts inactive. Callers reach it through
        // the returned reference.
        card.Object.Active = false;
        return card.Object.Add(new UIMatchResults
        {
            m_Place = place,
            m_Rows = rows.Rect,
            m_RowPrefab = Row,
            m_Unit = unit,
            m_Gains = gains,
        });
    }

    /// <summary>
    /// Adds the player's gains from the match, the progress to the next rank, and the buttons to leave or play again.
    /// </summary>
    private static UIMatchGains AddGains(UiRect card)
    {
        var column = card.AddColumn("Gains", 6, new Edges(8, 10, 8, 0));
        var part = column.Rect.AddLabel("OwnPart", "", Theme.Strong, Align.Centre);
        var line = column.Rect.AddRow("Earned", 10);
        line.Align = Align.Left;
        line.Stretches = false;
        line.Rect.AtLeast(0, 34);
        // An object initialiser runs from top to bottom, and these calls add children as they run.
        // The order of the lines therefore sets the order in the row: score, coins, rank, bar,
        // next rank. Sorting them differently would rearrange the display.
        var gains = new UIMatchGains
        {
            m_OwnPart = part,
            m_Score = AddNumber(line.Rect, "Score", Icons.Star),
            m_Coins = AddNumber(line.Rect, "Coins", Icons.Coins),
            m_Rank = AddBadge(line.Rect, "Rank"),
            m_Way = AddWay(line.Rect),
            m_NextRank = AddBadge(line.Rect, "NextRank"),
            m_ToNextRank = column.Rect.AddLabel("ToNextRank", "", Theme.Body, Align.Centre),
            m_Next = column.Rect.AddLabel("Next", "", Theme.Note, Align.Centre),
        };
        // Comes after the initialiser, so that the buttons follow both labels in the column.
        gains.m_Ways = AddWays(column.Rect);
        return column.Object.Add(gains);
    }

    private static UIAfterBattle AddWays(UiRect column)
    {
        // Room for the hints with the keys, which stand above the buttons.
        column.Add("Hints").AtLeast(0, 6);
        var row = column.AddButtonRow();
        // The hints with the keys stick out above the buttons.
        row.Padding = new Edges(0, 14, 0, 0);
        row.Object.Add(new UIStrayPresses { m_Buttons = row.Object.Add<UiGroup>(), m_OpensByItself = true });
        // Must exist before the buttons, because their click handlers are its methods.
        var ways = row.Object.Add<UIAfterBattle>();
        // The minimum widths add up to 104 + 134 + 170 = 408. The card's and the column's paddings
        // leave 500 - 28 - 16 = 456, so 48 units remain for gaps and growth.
        AddButton("Menu", "LevelEndPlayer.bb_menu", "", 104, PadControl.None, Key.None).Clicked.Add(ways.GoToMenu);
        AddButton("Garage", "MainPanel.bb_garage", Icons.Wrench, 134, PadControl.Action3, Key.G).Clicked.Add(ways.GoToGarage);
        AddButton("Again", "Match.PlayAgain", Icons.Play, 170, PadControl.Action4, Key.Enter).Clicked.Add(ways.PlayAgain);
        return ways;

        Button AddButton(string name, string text, string icon, float width, PadControl pad, Key key)
        {
            // The name decides the style, so renaming the "Again" button would also take away its
            // accent.
            var style = name == "Again" ? Theme.AccentButton : Theme.SteelButton;
            var button = row.Rect.AddMenuButton(name, Phrase.Of(text), style, icon, pad, key);
            button.Rect.AtLeast(width, 48).Growing();
            return button;
        }
    }

    private static Label AddNumber(UiRect line, string name, string icon)
    {
        line.AddIcon(name + "Icon", icon, 18, Theme.Accent).Rect.AtLeast(22, 0);
        var label = line.AddLabel(name, "", Theme.Heading);
        label.Rect.AtLeast(84, 0);
        return label;
    }

    private static Image AddBadge(UiRect line, string name)
    {
        var badge = line.AddImage(name);
        badge.KeepsAspect = true;
        badge.Rect.AtLeast(28, 28);
        return badge;
    }

    private static Slider AddWay(UiRect line)
    {
        var way = line.AddBar("Way", 100);
        // The bar alone is told to grow in its row, so it takes the width that the numbers and
        // badges leave over.
        way.Rect.AtLeast(90, 8).Growing();
        return way;
    }
}
