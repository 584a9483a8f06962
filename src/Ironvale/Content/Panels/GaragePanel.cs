using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The garage: vehicles in the middle of a hall, their values beside them, and the items that fit onto them below.
/// The behaviour is in <see cref="UIUpgradePanel"/>.
/// </summary>
internal static class GaragePanel
{
    // No vehicle has more slots, the places for equipment, than this.
    private const int Slots = 6;

    private const float LineHeight = 72;
    private const float LinesBottom = 120;
    private const float ArrowWidth = 20;

    // The width that the back button below the items needs, with the hint for gamepads.
    private const float BackRoom = 216;

    private static readonly TextLook Name = new(FontFace.Bold, 48, Theme.Text);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_UpgradePanel!;
        panel.Object.Add(new UISelectOnInput { saveLastSelectedObject = false });
        var all = panel.Add("All");
        var frame = new MenuFrame(panel, Phrase.Of("MainPanel.bb_garage"), Icons.Wrench, all);
        var garage = new UIUpgradePanel
        {
            m_txtTitle = frame.Head.Object,
            m_CanvasGroupAll = all.Object.Add<UiGroup>(),
            m_Upgradem_Panel2 = windows.m_Upgrade_Panel2,
            m_PrefabCellUpgInventory = ItemCells.InLine,
            m_MaskTexture = ItemCells.EmptySlot,
            m_SelectVeichicleClip = GarageSounds.Turntable,
            m_UsingSound = GarageSounds.Fitted,
            m_AudioClipSelectButton = InterfaceSounds.Press,
        };
        AddVehicles(frame.Stage, garage);
        AddFacts(frame, garage);
        AddActions(frame, garage);
        AddItemText(frame, garage);
        frame.PutMessagesAtTop();
        AddLines(panel, garage);
        garage.m_ObjAnime = panel.AddImage("Flying");
        garage.m_ObjAnime.Enabled = false;
        garage.m_ObjAnime.KeepsAspect = true;
        garage.m_ObjAnime.TakesPointer = false;
        garage.m_ObjAnime.Rect.At(Align.Centre, 0, 0, 64, 64);
        // The garage itself chooses what has the focus when it opens, instead of the main button.
        panel.Object.Require<UISelectOnInput>().selectedObject = null;
        // The behaviour is added last, because it needs all parts.
        panel.Object.Add(garage);
    }

    private static void AddVehicles(UiRect stage, UIUpgradePanel garage)
    {
        // The area for the vehicles ends above the lines of items, and reaches into the top bar to have room for tall vehicles.
        var vehicles = stage.Add("Vehicles").Fill(new Edges(0, -48, 0, 160));
        garage.m_HorizontalScrollSnap = vehicles.AddGarageStage();
        garage.m_PanelVehicle = vehicles.AddTurningArea(garage.m_HorizontalScrollSnap);
        garage.m_tx_model = stage.AddLabel("Name", "", Name, Align.TopLeft);
        garage.m_tx_model.Rect.At(Align.TopLeft, 0, -18, 400, 60);
        garage.m_tx_place = stage.AddLabel("Place", "", Theme.Body with { Colour = Theme.Text }, Align.TopLeft);
        garage.m_tx_place.Rect.At(Align.TopLeft, 2, 36, 400, 24);
        // The gun of a long vehicle can reach behind the texts.
        garage.m_tx_model.AddEdge();
        garage.m_tx_place.AddEdge();
        var slots = stage.AddRow("Slots", Theme.Gap);
        slots.FitsWidth = true;
        slots.Rect.At(Align.Bottom, 0, 164, 200, 56);
        garage.m_slotsGroup = slots.Object.Add<UiGroup>();
        garage.m_Slots = [.. Enumerable.Range(0, Slots).Select(_ => slots.Rect.AddSlot())];
    }

    private static void AddFacts(MenuFrame frame, UIUpgradePanel garage)
    {
        var card = frame.AddCard(332);
        card.Spacing = 10;
        card.Padding = new Edges(24, 18);
        var top = card.Rect.Add("Top").AtLeast(0, 54);
        garage.m_about = top.AddLabel("About", "", Theme.Body with { Size = 15 });
        garage.m_about.Wrap = true;
        var wear = RepairRow.Add(top);
        garage.m_wear = top.Object.Find("Wear")!;
        garage.m_tx_wear = wear.Condition;
        garage.m_tx_RepairTime = wear.Time;
        garage.m_bb_repair = wear.Repair;
        garage.m_UIDatasheet = card.Rect.AddWholeDatasheet(8);
    }

    /// <summary>Makes the button that opens the upgrades of the chosen item.</summary>
    public static Button MakeUpgrades(UiRect parent) =>
        MenuFrame.Make(parent, "Upgrades", Phrase.Of("UpgradePanel.bb_upgrade"), Icons.Wrench, PadControl.Action4);

    private static void AddActions(MenuFrame frame, UIUpgradePanel garage)
    {
        garage.m_bb_select = frame.AddMainAction("Select", " ");
        garage.m_bb_upgrade = frame.AddAction(MakeUpgrades);
        garage.m_CanvasGroupButton = garage.m_bb_select.Object.Parent!.Add<UiGroup>();
    }

    /// <summary>Adds the text about the chosen item, directly below the items and beside the buttons.</summary>
    private static void AddItemText(MenuFrame frame, UIUpgradePanel garage)
    {
        garage.m_aboutItem = frame.AddActionText("AboutItem", BackRoom);
        garage.m_aboutItem.Size = 18;
        garage.m_aboutItem.Align = Align.Right;
        garage.m_aboutItem.Color = Theme.Text;
    }

    /// <summary>
    /// Adds the four lines of items: two on the left and two on the right. Items that don't fit can be scrolled to.
    /// </summary>
    private static void AddLines(UiRect panel, UIUpgradePanel garage)
    {
        var lines = panel.Add("Items");
        lines.Object.Add(new Entrance { From = new Vector2(0, -20) });
        garage.m_avaliableItensUpgrade =
        [
            AddLine(lines, "Equipment", Icons.Shield, 0, 1), AddLine(lines, "Boosters", Icons.Bolt, 1, 1),
            AddLine(lines, "Stickers", Icons.Star, 0, 0), AddLine(lines, "Paints", Icons.Brush, 1, 0),
        ];
        garage.m_CanvasGroupItens = [.. garage.m_avaliableItensUpgrade.Select(static line => line.Object.Parent!
            .Require<UiGroup>())];
    }

    private static ScrollView AddLine(UiRect lines, string name, string icon, int column, int row)
    {
        const float gap = Theme.Margin / 2;
        var well = lines.AddPanel(name, Theme.Well);
        var bottom = LinesBottom + row * (LineHeight + Theme.SmallGap);
        well.Rect.AnchorMin = new Vector2(column * 0.5f, 0);
        well.Rect.AnchorMax = new Vector2(column * 0.5f + 0.5f, 0);
        well.Rect.OffsetMin = new Vector2(column == 0 ? MenuFrame.Side : gap, bottom);
        well.Rect.OffsetMax = new Vector2(column == 0 ? -gap : -MenuFrame.Side, bottom + LineHeight);
        well.Object.Add<UiGroup>();
        well.Rect.AddIcon("Icon", icon, 20, Theme.FaintText).Rect.At(Align.Left, 0, 0, 32, LineHeight);
        // Six items fit at the usual width of the screen.
        var view = well.Rect.AddImage("View").Rect.Fill(new Edges(28 + ArrowWidth, 0, 8 + ArrowWidth, 0));
        view.Object.Require<Image>().Color = Color.Clear;
        view.Clips = true;
        var content = view.AddRow("Content", 14);
        content.FitsWidth = true;
        content.Stretches = false;
        // Leaves room for the frame of the chosen item.
        content.Padding = new Edges(8, 0);
        content.Rect.At(Align.Left, 0, 0, 100, LineHeight);
        var scroll = view.Object.Add(new ScrollView
        {
            Viewport = view,
            Content = content.Rect,
            ScrollsSideways = true,
            ScrollsUpDown = false,
        });
        var mover = view.Object.Add<UIAjusteContentSize>();
        content.Object.Add(new UIEnableDisableArows
        {
            m_scrollRect = scroll,
            m_LeftArow = AddArrow(well.Rect, "Left", Icons.Left, Align.Left, 28, mover, -1),
            m_RightArow = AddArrow(well.Rect, "Right", Icons.Right, Align.Right, 4, mover, 1),
        });
        return scroll;
    }

    private static SceneObject AddArrow(
        UiRect well, string name, string icon, Align side, float inset, UIAjusteContentSize mover, int quarters)
    {
        var arrow = well.AddButton(name, "", Theme.FlatButton);
        arrow.Rect.At(side, inset, 0, ArrowWidth, LineHeight - Theme.Gap);
        arrow.Rect.AddIcon("Icon", icon, 14, Theme.Text);
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(() => mover.moveScrollRight(quarters));
        arrow.Object.Add<ButtonRepeat>();
        arrow.Object.Active = false;
        return arrow.Object;
    }
}
