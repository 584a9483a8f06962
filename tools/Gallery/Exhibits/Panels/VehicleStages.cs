/*
 * Shows the vehicle chooser in two forms on one screen: the large stage of the garage and the
 * small one of other menus. Both are filled by the same method with every vehicle in the library
 * before the screen is opened.
 */
using Ironvale.Content.Panels;
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class VehicleStages : PanelExhibit
{
    public override string About => "vehicles to choose from, as the garage and other menus show them";

    protected override void Open(WindowsManager windows)
    {
        var panel = windows.Object.Children[0].Require<UiRect>().AddScreen("Stages");
        Fill(panel.Add("Large").Fill(new Edges(40, 20, 40, 320)).AddGarageStage(), "Large.");
        Fill(panel.Add("Small").Fill(new Edges(200, 420, 200, 0)).AddVehicleStage(), "Small.");
        windows.ChangeTo(panel, saveHistory: true);
    }

    private static void Fill(SelectVehicleGlideScrollView stage, string key)
    {
        // The two stages get different preview keys, set before Init builds the list.
        stage.idPreview = key;
        stage.Init(
            [.. Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions())
                .Select(static i => new VehicleData(TankLibrary.GetTankDataForIndex(i).id))],
            refresh: true);
        // Jumps to a vehicle further along, which is possible only after Init has filled the list.
        stage.JumpTo(5);
    }
}
