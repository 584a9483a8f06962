/*
 * Draws the whole price list on one page. Show first sets up the services and the catalogue, then
 * builds the canvas, lets ShowVehicles fill the left side, and deals the families of items out to
 * four columns. The private Show draws one family as a grid. The set-up has to stay ahead of the
 * drawing, which reads its data from the static libraries.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.UI;
using Ironvale.Foundation;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// All vehicles and items with their prices. Items are placed as in the garage: in columns for the player rank that they require,
/// and to the right of the items that they need.
/// </summary>
public sealed class Catalogue : Exhibit
{
    private const float CellSize = 32;

    public override string About => "all vehicles, upgrades and boosters with their prices";

    public override void Show()
    {
        GameLayers.Define();
        KvQueueRunner.Initialize();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var page = canvas.AddRow("Page", Theme.Gap, Theme.Gap);
        ShowVehicles(page.Rect);
        // The order of these lists decides which column a family lands in, as the columns take
        // families from the front.
        List<IFamilyUpgrade> families =
        [
            .. UpgradeLibrary.nonConsumableList.familyList, .. UpgradeLibrary.ConsumableList.familyList,
            .. UpgradeLibrary.skinList.familyList, .. UpgradeLibrary.DecalList.familyList,
        ];
        // How many families of items each column holds.
        foreach (var count in (int[])[1, 2, 2, 3])
        {
            var column = page.Rect.AddColumn("Column", Theme.Gap);
            column.Rect.Growing();
            foreach (var family in families[..count])
                Show(column.Rect, family);
            // Dropping the families just shown brings the next ones to index 0, where the
            // following column starts. The counts add up to 8: with fewer families the range
            // throws, and further ones would not be shown.
            families.RemoveRange(0, count);
        }
    }

    private static void ShowVehicles(UiRect page)
    {
        const int inColumn = 7;
        for (var i = 0; i < TankLibrary.GetNumberOfDefinitions(); i++)
        {
            // Each seventh vehicle opens a new column; the others go to the last child of the
            // page. With 9 vehicles, 0 to 6 share the first column and 7 and 8 the second. Nothing
            // else may be added to the page during this loop, or vehicles would land in it.
            var column = i % inColumn == 0 ? page.AddColumn("Vehicles", 0).Rect : page.Object.Children[^1].Require<UiRect>();
            var vehicle = TankLibrary.GetTankDataForIndex(i);
            column.AddImage(vehicle.id, vehicle.previewTexture).Rect.AtLeast(CellSize * 2.5f, CellSize * 2.5f);
            column.AddLabel("Price", $"{Strings.GetValue(vehicle.name)} {vehicle.cost}", Theme.Note, Align.Centre);
        }
    }

    private static void Show(UiRect column, IFamilyUpgrade family)
    {
        column.AddLabel(family.name, Strings.GetUpgradeText(family.name), Theme.Heading);
        // The grid works out the rows and cells from the items, the tree and the item names, in
        // the same order as the items.
        var layout = new GridUpgrade(family.itemList, family.tree, [.. family.itemList.Select(static item => item.itemName)]);
        foreach (var cells in layout.grid)
        {
            var row = column.AddRow("Row", 4);
            row.Stretches = false;
            row.Align = Align.Left;
            foreach (var cell in cells)
            {
                var place = row.Rect.AddColumn("Cell", 0);
                // The size is reserved before the check for an item, so empty cells keep their
                // room and the columns stay in line. The extra 18 is for the price below the
                // picture.
                place.Rect.AtLeast(CellSize, CellSize + 18);
                // Skips a cell without an item as well as an item without a picture.
                if (cell.item?.img is not { } picture)
                    continue;
                var image = place.Rect.AddImage(cell.item.itemName, picture);
                image.Rect.AtLeast(CellSize, CellSize);
                // Items that are not enabled are drawn faintly, but still with their price.
                image.Color = Color.White.WithAlpha(cell.item.Enabled ? 1 : 0.4f);
                place.Rect.AddLabel("Price", $"{cell.item.cost}", Theme.Note, Align.Centre);
            }
        }
    }
}
