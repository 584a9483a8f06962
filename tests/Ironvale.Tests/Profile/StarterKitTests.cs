using Ironvale.Match;
using Ironvale.Tutorial;

namespace Ironvale.Tests.Profile;

public class StarterKitTests : ProfileTest
{
    [Fact]
    public void A_new_player_gets_a_tank_that_aims_and_a_mine()
    {
        StarterKit.GiveTo(Data);
        Assert.Equal([Car], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
        Assert.Equal(Car, Data.SelectedTank);
        Assert.True(Data.HaveUpgradeItemInTank(Car, GameConsts.k_INC_TurretTurnN2));
        Assert.True(Data.HaveUpgradeItemInTank(Car, GameConsts.k_INC_AutoFireN4));
        Assert.Equal(["INC_Mine"], Data.GetSlotsInUse().Select(static item => item.itemName));
        Assert.False(Data.ShowInitialTutorial);
    }

    [Fact]
    public void A_bought_vehicle_is_no_step_back_from_the_first_one()
    {
        StarterKit.GiveTo(Data);
        Data.SetTankUnlocked("rhino", pUnlock: true, "shop", "", pRestore: false, pAutoSave: false);
        Assert.Equal(Upgrades(Car), Upgrades("rhino"));

        string[] Upgrades(string vehicle) => [.. Data.GetUnlockedTank(vehicle).UpgradeItem!.Select(static item => item.itemName)];
    }

    [Fact]
    public void Who_has_a_vehicle_gets_nothing()
    {
        Own("hornet");
        StarterKit.GiveTo(Data);
        Assert.Equal(["hornet"], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
        Assert.Empty(Data.GetSlotsInUse());
    }
}
