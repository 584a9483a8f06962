/*
 * Checks what StarterKit gives to a new player, and what it leaves out for one who already has a
 * vehicle or has finished the first steps. Each test brings the profile into one of these states,
 * calls GiveTo, and reads vehicles, slots and coins from Data.
 */
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class StarterKitTests : ProfileTest
{
    [Fact]
    public void A_new_player_gets_a_tank_that_aims_its_equipment_and_the_rest_of_the_gift()
    {
        StarterKit.GiveTo(Data);
        Assert.Equal([Car], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
        Assert.Equal(Car, Data.SelectedTank);
        Assert.True(Data.HaveUpgradeItemInTank(Car, GameConsts.k_INC_TurretTurnN2));
        Assert.True(Data.HaveUpgradeItemInTank(Car, GameConsts.k_INC_AutoFireN4));
        Assert.Equal(["INC_Mine", "INC_SeekEnemy"], Data.GetSlotsInUse().Select(static item => item.itemName));
        Assert.False(Data.ShowInitialTutorial);
        // Only the tank was paid for.
        Assert.Equal(600, Data.Currency);
        // The balance has to equal the sum of the ledger, so coins can't change without an entry.
        Assert.Equal(Data.Currency, Player.coinsTransactions.Sum(static entry => entry.coins));

        StarterKit.GiveTo(Data);
        // The number of entries would reveal a second gift even if its coins and costs cancelled
        // out.
        Assert.Equal((600, 2), (Data.Currency, Player.coinsTransactions.Count));
    }

    [Fact]
    public void A_bought_vehicle_has_the_same_first_upgrades_as_the_starter()
    {
        StarterKit.GiveTo(Data);
        Data.SetTankUnlocked("rhino", pUnlock: true, "shop", "", pRestore: false, pAutoSave: false);
        // Names are compared in order, so the same upgrades in another order would fail.
        Assert.Equal(Upgrades(Car), Upgrades("rhino"));

        string[] Upgrades(string vehicle) => [.. Data.GetUnlockedTank(vehicle).UpgradeItem!.Select(static item => item.itemName)];
    }

    [Fact]
    public void A_player_who_leaves_the_first_steps_with_a_vehicle_gets_only_the_rest_of_the_kit()
    {
        StarterKit.GiveCoins(Data, KvRemoteSettings.InitialCoins, autoSave: false);
        // The vehicle is bought while ShowInitialTutorial is still set, so GiveTo does act, but
        // adds no second vehicle.
        Assert.True(Offer.OfVehicle(TankLibrary.GetTankDataForId("hornet")).Buy());
        StarterKit.GiveTo(Data);
        Assert.Equal(["hornet"], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
        Assert.Equal((900, true), (Data.Currency, Data.SlotsInUse(GameConsts.k_INC_Mine)));
    }

    [Fact]
    public void A_player_who_has_finished_the_first_steps_gets_nothing()
    {
        Own("hornet");
        // This flag decides: the player has no coins and no equipment, yet gets neither.
        Data.ShowInitialTutorial = false;
        StarterKit.GiveTo(Data);
        Assert.Equal((0, 0), (Data.Currency, Data.CountSlotsInUse));
    }
}
