/*
 * Builds the panel where a player looks through a family of items and chooses one. Fill creates
 * the UILayoutGridUpgrade first, because AddGrid and AddItem store their controls in it and the
 * arrows call its scroll methods. AddGrid makes the scrolling area with ranks, connecting lines
 * and a place for the items; AddItem makes the card for the chosen item. The component is added to
 * the panel last, when these references are set.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The items of one family (such as all kinds of mines), in columns for the ranks that unlock them, and the chosen item beside
/// them. The behaviour is in <see cref="UILayoutGridUpgrade"/>.
/// </summary>
internal static class UpgradePanel
{
    /// <summary>
    /// The number of rank columns that AddGrid creates up front.
    /// </summary>
    private const int Ranks = 6;
    /// <summary>
    /// The number of value lines on the card, all of which exist from the beginning with blank
    /// texts.
    /// </summary>
    private const int Lines = 5;

    private static readonly Material Grey = new("grey picture");
    /// <summary>
    /// The counterpart of the grey material. Its "_EffectAmount" is not touched here, while the
    /// static constructor sets that of the grey one to 1.
    /// </summary>
    private static readonly Material Plain = new("plain picture");

    private static readonly PanelStyle Column = new(Color.White.WithAlpha(0.05f), Color.White.WithAlpha(0.015f), Theme.Radius);

    static UpgradePanel() => Grey.Properties.Set("_EffectAmount", 1);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_Upgrade_Panel2!;
        // This component is added first, and Fill requires it again further down to clear the
        // focus.
        panel.Object.Add(new UISelectOnInput { saveLastSelectedObject = false });
        var frame = new MenuFrame(panel, Phrase.Of("UpgradePanel.tx_SubTitle"), Icons.Wrench);
        // The arrow is added before the family's label in the initializer below, so the head reads
        // as the title, the arrow and then the family.
        frame.Head.Rect.AddIcon("Arrow", Icons.Right, 14, Theme.FaintText);
        var grid = new UILayoutGridUpgrade
        {
            m_txtTitle = frame.Head.Rect.AddLabel("Family", "", Theme.Heading with { Colour = Theme.SoftText }),
            m_GrayscaleMaterial = Grey,
            m_NoGrayscaleMaterial = Plain,
            m_cellTemplate = ItemCells.OnTile,
            m_previewTemplate = PreviewRigs.Turntable,
            m_UsingSound = GarageSounds.Fitted,
        };
        AddGrid(frame.Stage, grid);
        AddItem(frame.AddCard(), grid);
        grid.m_bb_Select = frame.AddMainAction("Buy", " ");
        // The group is on the parent of the buy button, so it acts on everything in that rectangle
        // and not on the button alone.
        grid.m_CanvasGroup = grid.m_bb_Select.Object.Parent!.Add<UiGroup>();
        // No control gets the focus by default, because UILayoutGridUpgrade gives it to an item.
        panel.Object.Require<UISelectOnInput>().selectedObject = null;
        panel.Object.Add(grid);
    }

    private static void AddGrid(UiRect stage, UILayoutGridUpgrade grid)
    {
        var view = stage.AddImage("View").Rect;
        // The image is invisible, but it gives the view a surface for the pointer between the
        // items.
        view.Object.Require<Image>().Color = Color.Clear;
        view.Clips = true;
        var content = view.Add("Content").At(Align.TopLeft, 0, 0, 100, 100);
        grid.m_ScrollDetail = view.Object.Add(new ScrollView { Viewport = view, Content = content, ScrollsSideways = true });
        grid.m_Head = content.Add("Ranks").At(Align.TopLeft, 0, 0, 100, 64);
        for (var i = 0; i < Ranks; i++)
            AddRank(grid.m_Head, content);
        // The order of the children decides what covers what: the ranks' stripes are the lowest,
        // then come the closed lines, the open lines and finally the items.
        grid.m_UILineRender = AddLines(content, "Closed", Color.FromRgb(0x4B5C80));
        grid.m_openLines = AddLines(content, "Open", Color.FromRgb(0xA9BBDD));
        // The items begin below the head by the component's own m_headHeight, so the grid object
        // must exist before this.
        grid.m_Detail = content.Add("Items").At(Align.TopLeft, 0, grid.m_headHeight, 100, 100);
        // Up and right pass 1, down and left pass -1. The arrows are children of the view and not
        // of its content, so they stay in place while the content scrolls.
        grid.m_UpButtonPanel = AddArrow(view, "Up", Icons.Up, Align.Top, grid.moveScrollUp, 1);
        grid.m_DowButtonPanel = AddArrow(view, "Down", Icons.Down, Align.Bottom, grid.moveScrollUp, -1);
        grid.m_LeftButtonPanel = AddArrow(view, "Left", Icons.Left, Align.Left, grid.moveScrollRight, -1);
        grid.m_RigthButtonPanel = AddArrow(view, "Right", Icons.Right, Align.Right, grid.moveScrollRight, 1);
    }

    /// <summary>Adds a rank's badge, with a pale stripe behind the items of that rank.</summary>
    private static void AddRank(UiRect head, UiRect content)
    {
        var rank = head.Add("Rank");
        var column = rank.AddPanel("Column", Column);
        column.TakesPointer = false;
        // The negative lower edge lets the stripe reach 2000 units below the head, behind the
        // items, and the view clips what is too long. The 3 units at both sides separate
        // neighbouring stripes.
        column.Rect.Fill(new Edges(3, 0, 3, -2000));
        var badge = rank.AddImage("Badge");
        badge.KeepsAspect = true;
        badge.TakesPointer = false;
        badge.Rect.Fill(new Edges(0, 12));
        rank.Object.Add(new UICelHeadUpgInventory { m_img = badge });
    }

    private static Lines AddLines(UiRect content, string name, Color colour)
    {
        // The lines must not take the pointer, since they lie across the area that is scrolled and
        // clicked.
        var lines = content.Add(name).Object.Add(new Lines { Width = 4, Color = colour, TakesPointer = false });
        return lines;
    }

    private static SceneObject AddArrow(UiRect view, string name, string icon, Align side, Action<int> scroll, int quarters)
    {
        var arrow = view.AddMenuButton(name, "", Theme.Glass, icon);
        // Arrows at the left and right edges are 44 wide and 64 high; those at the top and bottom
        // have these values swapped.
        var isUpright = side is Align.Left or Align.Right;
        arrow.Rect.At(side, 0, 0, isUpright ? 44 : 64, isUpright ? 64 : 44);
        // Keys and gamepads skip the arrows, so the focus does not leave the items for them.
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(() => scroll(quarters));
        arrow.Object.Add<ButtonRepeat>();
        return arrow.Object;
    }

    private static void AddItem(ColumnLayout card, UILayoutGridUpgrade grid)
    {
        grid.m_CanvasGroupAnime = card.Object.Add<UiGroup>();
        card.Spacing = 10;
        // The stand grows into the height that the texts and values leave. Its invisible image is
        // the surface on which UIPreviewDrag gets the pointer.
        var stand = card.Rect.AddImage("Stand").Rect.Growing();
        stand.Object.Require<Image>().Color = Color.Clear;
        stand.Object.Add<UIPreviewDrag>();
        // The panel itself is clear and just 60 by 40 units; what shows is its wide shadow in the
        // accent colour. It is added before the item, so it lies behind it.
        var glow = stand.AddPanel("Glow", new PanelStyle(Color.Clear)
        {
            Shadow = Theme.Accent.WithAlpha(0.28f),
            ShadowSize = 90,
        });
        glow.TakesPointer = false;
        glow.Rect.At(Align.Centre, 0, 0, 60, 40);
        grid.m_UISelectedItem = ItemCells.AddLarge(stand);
        grid.m_txtName = card.Rect.AddLabel("Name", "", Theme.Title);
        grid.m_txtName.Wrap = true;
        grid.m_txtDesc = card.Rect.AddLabel("About", "", Theme.Body);
        grid.m_txtDesc.Wrap = true;
        var sheet = card.Rect.AddColumn("Values", 10);
        grid.m_Datasheet = sheet.Object;
        grid.m_txtLines = [.. Enumerable.Range(0, Lines).Select(i => sheet.Rect.AddStat($"Line {i}", " ", " "))];
    }
}
