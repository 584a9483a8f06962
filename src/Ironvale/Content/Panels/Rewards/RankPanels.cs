/*
 * Builds the rank carousel and the career panel, and the templates for the objects that repeat in
 * them. FillLadder gives the Card template to a LevelGlideScrollView, and FillCareer gives Mark
 * and Tick to UIPatentLevelDashboard, so the number of cards and marks isn't decided here. The
 * builders leave texts and pictures empty and hand the controls to a component on the same object,
 * which holds all that changes from rank to rank. The main action of the career panel leads to the
 * carousel.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>
/// The panels about ranks: a carousel with one card for each rank, which says what the next one brings, and the career panel,
/// which shows all ranks at once.
/// </summary>
internal static class RankPanels
{
    /// <summary>
    /// Serves as the width of a card and as the scroller's ItemWidth, so both change together.
    /// Three cards take 906 of the 980 units in LadderWidth, which leaves 74 for the gaps.
    /// </summary>
    private const float CardWidth = 302;
    private const float CardHeight = 436;
    private const float LadderWidth = 980;

    /// <summary>
    /// Each template pairs a name with the method that builds the object. The static lambdas
    /// capture nothing, so a builder can use only its argument and static data, and no particular
    /// window or rank.
    /// </summary>
    private static readonly Template Card = new("RankCard", static card => BuildCard(card));
    private static readonly Template Mark = new("RankMark", static mark => BuildMark(mark));
    private static readonly Template Tick = new("RankTick", static tick => BuildTick(tick));

    /// <summary>Fills the carousel of ranks. The behaviour is in <see cref="UIPanelPatentLevel"/>.</summary>
    public static void FillLadder(WindowsManager windows)
    {
        var panel = windows.m_NextLevelPanel!;
        var dim = panel.AddDim();
        // The outer cards are half transparent, so a background hides the menu behind them.
        panel.AddImage("Night", Grounds.Night).TakesPointer = false;
        var title = panel.AddLabel("Title", Phrase.Of("CareerPanel.bb_next"), Theme.Title, Align.Centre);
        title.Rect.At(Align.Centre, 0, 266, 600, 40);
        // An invisible image whose rectangle has two uses: it clips the cards at the sides, and it
        // marks the area where a click doesn't close the window.
        var ground = panel.AddImage("Ranks");
        ground.Color = Color.Clear;
        ground.Rect.At(Align.Centre, 0, 20, LadderWidth, CardHeight);
        ground.Rect.Clips = true;
        // The night picture was added after the dim layer but takes no pointer, so it doesn't keep
        // clicks beside the cards from reaching this component.
        dim.Object.Add(new UICloseWindowsOnClick { m_IgnoreArea = ground.Rect });
        var ladder = ground.Object.Add(new LevelGlideScrollView
        {
            m_scrollPositionController = ground.Object.Add(new CarouselScroller { ItemWidth = CardWidth }),
            cellBase = Card,
            CellParent = ground.Rect.Add("Cards"),
            CellSpacing = 1 / 3f,
        });
        // The arrows belong to the panel and not to the clipped ground. With a width of 48 around
        // 516 they begin at 492, just outside the 490 where the ground ends.
        AddArrow(panel, "Previous", Icons.Left, isRight: false, ladder.PreviousScreen);
        AddArrow(panel, "Next", Icons.Right, isRight: true, ladder.NextScreen);
        var close = panel.AddMenuButton("Close", Phrase.Of("Gegal.Close"), Theme.SteelButton);
        close.Rect.At(Align.Centre, 0, -242, 200, 52);
        close.Clicked.Add(windows.PressBackButton);
        panel.FocusesFirst(close);
        panel.Object.Add(new UIPanelPatentLevel { m_LevelGlideScrollView = ladder });
    }

    /// <summary>Fills the career panel. The behaviour is in <see cref="UIPatentLevelDashboard"/>.</summary>
    public static void FillCareer(WindowsManager windows)
    {
        var panel = windows.m_PerfilPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("CareerPanel.title"), Icons.Medal);
        var card = frame.Body.AddPanel("Card", Theme.Card).Rect;
        // Both anchors lie at half the height, so the card follows the width of the frame's body
        // but keeps a fixed height of 256 + 250 = 506.
        card.AnchorMin = new Vector2(0, 0.5f);
        card.AnchorMax = new Vector2(1, 0.5f);
        card.OffsetMin = new Vector2(0, -250);
        card.OffsetMax = new Vector2(0, 256);
        // The 58 units at the bottom keep the ranks clear of the bar, which is anchored to the
        // lower edge and reaches from 26 to 40 above it.
        var ranks = card.Add("Ranks").Fill(new Edges(18, 18, 18, 58));
        var bar = card.AddSteelBar("Career", maximum: 100);
        bar.Rect.AnchorMin = Vector2.Zero;
        bar.Rect.AnchorMax = new Vector2(1, 0);
        bar.Rect.OffsetMin = new Vector2(24, 26);
        bar.Rect.OffsetMax = new Vector2(-24, 40);
        frame.AddMainAction("Next", Phrase.Of("CareerPanel.bb_next"), Icons.Gift).Clicked.Add(windows.ChangeToNextLevelPanel);
        panel.Object.Add(new UIPatentLevelDashboard
        {
            m_Slider = bar,
            m_Ranks = ranks,
            m_PrefabPatentArrow = Mark,
            m_Tick = Tick,
        });
    }

    private static void AddArrow(UiRect panel, string name, string icon, bool isRight, Action turn)
    {
        var arrow = panel.AddMenuButton(name, "", Theme.Glass, icon);
        arrow.Rect.At(Align.Centre, isRight ? 516 : -516, 20, 48, 64);
        // Keeps the arrow out of keyboard and pad navigation. Pad players get the bumper hint
        // below instead, and UIPadMode receives both the hint and the icon to choose between.
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(turn);
        arrow.Object.Add(new UIPadMode
        {
            m_withPad = arrow.Rect.AddBumperHint(isRight).Object,
            m_withoutPad = arrow.Object.Find("Icon")!,
        });
    }

    private static void BuildCard(SceneObject card)
    {
        var rect = card.Add<UiRect>();
        // Anchors at the left edge and a pivot in the centre mean that the card's position is the
        // distance from the parent's left edge to the middle of the card.
        rect.AnchorMin = rect.AnchorMax = new Vector2(0, 0.5f);
        rect.Pivot = new Vector2(0.5f);
        rect.Size = new Vector2(CardWidth, CardHeight);
        card.Add<Panel>().Style = Theme.Card;
        // The current rank gets the larger badge. The two places are 132 wide and centred at -70
        // and 70, so they end at -4 and 4 and don't overlap.
        var now = AddRank(rect, "Now", -70, 108);
        var next = AddRank(rect, "Next", 70, 78);
        rect.AddIcon("Way", Icons.Right, 22, Theme.FaintText).Rect.At(Align.Centre, 0, 115, 30, 30);
        var bar = rect.AddSteelBar("Progress", maximum: 100);
        bar.Rect.At(Align.Bottom, 0, 170, CardWidth - 56, 10);
        var percent = rect.AddLabel("Percent", "", Theme.Strong, Align.Centre);
        percent.Rect.At(Align.Bottom, 0, 138, 200, 24);
        var well = rect.AddPanel("Gains", Theme.Well).Rect.At(Align.Bottom, 0, 16, CardWidth - 32, 112);
        var gains = well.AddLabel("Text", "", Theme.Body with { Size = 15, Colour = Theme.Text }, Align.Centre);
        gains.Wrap = true;
        gains.Rect.Fill(new Edges(10, 6));
        card.Add(new UIPanelPatentCel
        {
            m_ImgCurrentLevel = now.Badge,
            m_CurrentLevelName = now.Name,
            m_CurrentScoreLevel = now.Score,
            m_ImgNextLevel = next.Badge,
            m_NextLevelName = next.Name,
            m_NextScoreLevel = next.Score,
            m_SliderPercentNextLevel = bar,
            m_PercentNextLevel = percent,
            m_Gains = gains,
            m_Group = card.Add<UiGroup>(),
        });
    }

    private static (Image Badge, Label Name, Label Score) AddRank(UiRect card, string name, float x, float size)
    {
        var place = card.Add(name).At(Align.Top, x, 24, 132, 216);
        var badge = place.AddImage("Badge");
        badge.KeepsAspect = true;
        // Centres badges of different sizes on one line, 62 below the top of the place: size 108
        // starts at 8 and size 78 at 23. The name begins at 130, so a badge can be up to 124 high
        // without pushing towards it.
        badge.Rect.At(Align.Top, 0, (124 - size) / 2, size, size);
        var title = place.AddLabel("Name", "", Theme.Strong, Align.Centre);
        title.Wrap = true;
        title.Rect.At(Align.Top, 0, 130, 132, 44);
        var score = place.AddLabel("Score", "", Theme.Body, Align.Centre);
        score.Rect.At(Align.Top, 0, 176, 132, 22);
        return (badge, title, score);
    }

    /// <summary>
    /// Builds one rank of the career panel. The item component gets the plate along with both of
    /// its styles, so a chosen rank can be highlighted without being rebuilt.
    /// </summary>
    private static void BuildMark(SceneObject mark)
    {
        var rect = mark.Add<UiRect>();
        var plate = mark.Add(new Panel { Style = Theme.Well, TakesPointer = false });
        var badge = rect.AddImage("Badge");
        badge.KeepsAspect = true;
        badge.TakesPointer = false;
        badge.Rect.At(Align.Top, 0, 10, 44, 50);
        // The name is below the badge and not beside it, so that long names fit on narrow screens, too.
        var lines = rect.AddColumn("Lines", 1);
        lines.Align = Align.Centre;
        // The top edge of 62 starts the texts just below the badge, which ends at 10 + 50 = 60.
        lines.Rect.Fill(new Edges(8, 62, 8, 6));
        var name = lines.Rect.AddLabel("Name", "", Theme.Strong, Align.Centre);
        name.Wrap = true;
        var score = lines.Rect.AddLabel("Score", "", Theme.Body, Align.Centre);
        mark.Add(new UIPatentLevelDashboardItem
        {
            levelName = name,
            scoreLevel = score,
            imgLevel = badge,
            m_Plate = plate,
            m_Usual = Theme.Well,
            m_Chosen = Theme.ChosenCard with { ShadowSize = 0 },
        });
    }

    private static void BuildTick(SceneObject tick)
    {
        // The height of 14 equals that of the career bar, which is 40 - 26, so change them
        // together.
        tick.Add<UiRect>().Size = new Vector2(2, 14);
        tick.Add(new Image { Color = Theme.FaintText.WithAlpha(0.6f), TakesPointer = false });
    }
}
