/*
 * Builds a screen of its own from the parts that menus share and fills them with sample values.
 * The screen is made inactive, gets a card with wear and datasheet and a column with items, rows
 * and a price, and is then opened through the WindowsManager like any other panel.
 */
using Ironvale.Content.Panels;
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class MenuParts : PanelExhibit
{
    public override string About => "what menus are put together from: values, wear, items, rows and prices";

    protected override void Open(WindowsManager windows)
    {
        var panel = windows.Object.Children[0].Require<UiRect>().AddScreen("Parts");
        // Kept inactive while the parts are added, so that the half-built screen is not seen;
        // ChangeTo below brings it up.
        panel.Object.Active = false;
        var frame = new MenuFrame(panel, "Parts", Icons.Wrench);
        var card = frame.AddCard();
        var wear = RepairRow.Add(card.Rect);
        wear.Time.Phrase = Phrase.Of("UpgradePanel.txt_repairing", "01:20");
        wear.Repair.Caption().Phrase = PriceButton.Text(100);
        var sheet = card.Rect.AddDatasheet();
        var column = frame.Stage.AddColumn("Column");
        AddItems(column.Rect);
        for (var i = 0; i < 3; i++)
        {
            var row = column.Rect.AddListRow($"Row {i}");
            row.Rect.AddLabel("Name", $"Room {i}", Theme.Strong).Rect.Growing();
            row.AddRowAction("Join", "Join", Theme.SteelButton);
        }
        column.Rect.AddPriceButton("Price").Caption().Phrase = PriceButton.Text(4500);
        windows.ChangeTo(panel, saveHistory: true);
        // Filled after the panel is opened. The vehicle is sample data with a durability of 30 and
        // one item that adds 0.2 to speed.
        sheet.ShowVehicleDatasheet(TankLibrary.GetTankDataForIndex(3), new UnlockTank
        {
            tankID = "x",
            durability = 30,
            UpgradeItem = [new NonConsumableItem { addOnSpeed = 0.2f }],
        });
    }

    private static void AddItems(UiRect column)
    {
        var row = column.AddRow("Items");
        row.Stretches = false;
        var items = UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Mine)!.m_itemList;
        // Cells 0 to 2 are in line and 3 to 5 on tiles. Cell 1 is in use, 2 and 5 are locked, and
        // 4 has an accent border. The family needs at least six items, or the index fails.
        for (var i = 0; i < 6; i++)
        {
            var cell = (i < 3 ? ItemCells.InLine : ItemCells.OnTile).Make(row.Object).Require<UICelUpgInventory>();
            cell.AssingItem(items[i]);
            cell.isLock = i is 2 or 5;
            cell.UsingItem(i == 1);
            cell.borderColor = i == 4 ? Theme.Accent : Color.Clear;
        }
        row.Rect.AddSlot().AssingItem(items[0]);
    }
}
