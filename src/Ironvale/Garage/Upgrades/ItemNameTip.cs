using Ironvale.Engine.UI;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// Shows the name of the item below the mouse, above the item's cell, and says why equipment rests. It does so on every panel
/// with items.
/// </summary>
public sealed class ItemNameTip : Component
{
    // The distances to the cell and to the edges of the screen, in canvas units.
    private const float k_gap = 6;
    private const float k_margin = 8;

    private UICelUpgInventory? m_cell;

    public UiRect m_Plate { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    protected override void OnLateFrame()
    {
        var cell = UiInput.ShowsFocus ? null : UiInput.Pointer.Target.Alive()?.GetInAncestors<UICelUpgInventory>();
        var name = cell is { m_namesItem: true } ? cell.About.Split(": ", 2)[0] : "";
        m_Plate.Object.Active = name.Length > 0;
        if (name.Length == 0)
        {
            m_cell = null;
            return;
        }
        m_Name.Text = cell!.Rests ? Strings.GetValue("UpgradePanel.tx_restsInSlot", name) : name;
        if (cell != m_cell)
            Layout.Rebuild(m_Plate);
        m_cell = cell;
        PutAbove(cell.Rect.ScreenArea);
    }

    private void PutAbove(Rect cell)
    {
        var screen = Object.Require<UiRect>().ScreenArea;
        var plate = m_Plate.ScreenArea;
        var unit = plate.Width / m_Plate.Width;
        var room = plate.Width / 2 + k_margin * unit;
        var x = Math.Clamp(cell.Centre.X, screen.X + room, Math.Max(screen.X + room, screen.MaxX - room));
        m_Plate.Position = new Vector3(x, cell.MaxY + k_gap * unit, 0);
    }
}
