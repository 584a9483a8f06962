/*
 * A parked vehicle in the scene follows the selected vehicle and its durability. Each change to
 * Data shows only after GameLoop.Step, so every check comes after a step.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Graphics;

namespace Ironvale.Tests.Profile;

public class MenuVehicleTests : ProfileTest
{
    [Fact]
    public void The_player_s_own_vehicle_stands_behind_the_menus()
    {
        Own("hornet", "rhino");
        Data.SelectedTank = "hornet";
        var parked = new SceneObject("parked").Add<ParkedVehicle>();
        GameLoop.Step();
        Assert.Equal("Hornet", parked.Object.GetInTree<LandVehicleRender>()?.m_id);

        Data.SelectedTank = "rhino";
        GameLoop.Step();
        // Exactly one vehicle may be left, so the hornet must be gone when the rhino appears.
        Assert.Equal("Rhino", Assert.Single(parked.Object.GetAllInTree<LandVehicleRender>()).m_id);

        Data.decDurabilitySelectTank("rhino", "", 60);
        GameLoop.Step();
        // A loss of 60 of 100 durability shows as 0.6 on the material.
        Assert.Equal(0.6f, Rust(), 0.01f);
        Data.RepairTank("rhino", pAutoSave: false);
        GameLoop.Step();
        Assert.Equal(0, Rust());
        Assert.Empty(Complaints);

        float Rust() => parked.Object.GetInTree<ApplyDecal>()!.skinComoVehicle[0].render.Properties
            .Get(PropertySet.Id("_DestructScale")).X;
    }
}
