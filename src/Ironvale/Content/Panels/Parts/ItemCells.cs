using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The cells that show items in all menus.</summary>
internal static class ItemCells
{
    private const float Radius = 10;

    // The colour of pictures of items that the player doesn't own or can't use now.
    private static readonly Color Shaded = new(0.5f, 0.55f, 0.66f);

    /// <summary>The picture of an empty slot. It doesn't look like a button.</summary>
    public static readonly Texture EmptySlot = new(
        "empty slot", 64, 64, static painter => painter.Line(new(0.45f, 0.5f), new(0.55f, 0.5f), 0.05f, Theme.FaintText));

    private static readonly PanelStyle Frame = new(Color.Clear, Color.Clear, Radius, Border: Color.White, BorderWidth: 2);

    private static readonly PanelStyle NamePlate = new(Color.FromRgb(0x0C111C).WithAlpha(0.94f), Radius);

    /// <summary>A cell in a line of items. Only chosen items and those in use have a frame.</summary>
    public static readonly Template InLine = new("ItemCell", static cell => Build(cell, 68, ground: null));

    /// <summary>A cell on a tile, for the upgrades.</summary>
    public static readonly Template OnTile = new("UpgradeCell", static cell => Build(
        cell,
        72,
        new PanelStyle(
            Color.FromRgb(0x4B5C80), Color.FromRgb(0x34415F), Radius, Shadow: Color.Black.WithAlpha(0.35f), ShadowSize: 8),
        lockedColour: Color.White));

    /// <summary>Adds a slot for equipment that a vehicle carries. It can't be pressed.</summary>
    public static UICelUpgInventory AddSlot(this UiRect row, float side = 56)
    {
        var slot = row.Add("Slot").AtLeast(side, side);
        slot.Size = new Vector2(side);
        var cell = Fill(
            slot, side, new PanelStyle(
                Color.FromRgb(0x232E45).WithAlpha(0.86f), Color.FromRgb(0x141B2B).WithAlpha(0.9f), Radius));
        cell.Enabled = false;
        cell.m_lockedColour = Shaded;
        return cell;
    }

    /// <summary>Adds a large cell for the chosen item, which fills the available room.</summary>
    public static UICelUpgInventory AddLarge(UiRect stand)
    {
        var cell = Fill(stand.Add("Item"), 0, ground: null);
        cell.m_imgSelect.Enabled = false;
        cell.m_lockedColour = Color.White;
        cell.m_imgLock.Require<Graphic>().Enabled = false;
        // The name stands below the picture.
        cell.m_namesItem = false;
        cell.Enabled = false;
        return cell;
    }

    /// <summary>Adds the plate with the name of the item below the mouse, on a canvas in front of all panels.</summary>
    public static void AddNameTip(SceneObject root)
    {
        var canvas = Ui.MakeCanvas("ItemName", order: 1, root);
        var plate = canvas.AddRow("Plate", 0, new Edges(12, 5));
        plate.FitsWidth = true;
        plate.Object.Add(new Panel { Style = NamePlate, TakesPointer = false });
        plate.Rect.At(Align.BottomLeft, 0, 0, 100, 30);
        plate.Rect.Pivot = new Vector2(0.5f, 0);
        var name = plate.Rect.AddLabel("Name", "", Theme.Strong, Align.Centre);
        name.TakesPointer = false;
        plate.Object.Active = false;
        canvas.Object.Add(new ItemNameTip { m_Plate = plate.Rect, m_Name = name });
    }

    private static void Build(SceneObject cell, float side, PanelStyle? ground, Color? lockedColour = null)
    {
        var rect = cell.Add<UiRect>();
        rect.Size = new Vector2(side);
        rect.AtLeast(side, side);
        cell.Add<UiGroup>();
        Fill(rect, side, ground).m_lockedColour = lockedColour ?? Shaded;
    }

    private static UICelUpgInventory Fill(UiRect rect, float side, PanelStyle? ground)
    {
        var tile = rect.AddPanel("Ground", ground ?? new PanelStyle(Color.Clear, Radius));
        var used = rect.Add("Using");
        var share = used.AddImage("Share");
        share.Color = Theme.Accent.WithAlpha(0.3f);
        share.Radius = Radius;
        share.FillWay = FillWay.Up;
        share.TakesPointer = false;
        share.Enabled = false;
        var frame = used.AddPanel("Frame", Frame);
        frame.Color = Theme.Accent;
        frame.TakesPointer = false;
        frame.Enabled = false;
        var picture = rect.AddImage("Picture");
        picture.Rect.Fill(new Edges(side * 0.03f));
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        var border = rect.AddPanel("Border", Frame);
        border.Color = Color.Clear;
        border.TakesPointer = false;
        var count = rect.AddLabel("Count", "", Theme.Strong with { Size = 15 }, Align.BottomRight);
        count.Rect.Fill(new Edges(0, 0, 6, 3));
        var time = rect.AddLabel("Time", "", Theme.Strong with { Size = 13 }, Align.Top);
        time.Rect.Fill(new Edges(0, 3, 0, 0));
        time.Enabled = false;
        // The texts need an outline, because pictures of any colour are behind them.
        count.AddEdge();
        time.AddEdge();
        var locked = rect.AddIcon("Lock", Icons.Lock, 14, Theme.Text);
        locked.Rect.At(Align.BottomRight, 4, 4, 16, 18);
        locked.Object.Active = false;
        return rect.Object.Add(new UICelUpgInventory
        {
            TargetGraphic = tile,
            m_img = picture,
            m_imgSelect = border,
            m_imgLock = locked.Object,
            m_tx_count = count,
            m_tx_TimeLeft = time,
            m_imgUsing = share,
            m_usingFrame = frame,
            m_ObjUsing = used.Object,
            m_SelectSound = InterfaceSounds.Press,
        });
    }
}
