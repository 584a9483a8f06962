using Ironvale.Combat.Rendering;
using Ironvale.Content.Scenes;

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
        Assert.Equal("Rhino", Assert.Single(parked.Object.GetAllInTree<LandVehicleRender>()).m_id);
        Assert.Empty(Complaints);
    }
}
