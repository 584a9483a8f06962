/*
 * Checks the repair dialog for both ways out of it: paying for the worn vehicle, or picking
 * another one that is whole. The constructor wears down the selected vehicle and unlocks a second,
 * then Ask opens the dialog with a callback that stores the picked vehicle in chosen.
 */
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

/// <summary>A player is asked to repair a worn vehicle before a battle.</summary>
public sealed class RepairTests : ScreenTest
{
    private readonly string worn;
    private string chosen = "";

    public RepairTests()
    {
        worn = Player.SelectedTank;
        Player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        Player.decDurabilitySelectTank(worn, "", 95);
    }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// The price is 100 coins here: 150 leave 50, while 30 are taken entirely and still restore the
    /// durability to 100.
    /// </summary>
    [Theory]
    [InlineData(150, 50)]
    [InlineData(30, 0)]
    public void A_repair_costs_its_price_or_all_coins_of_a_player_who_has_less(int coins, int left)
    {
        Player.AddCurrency(coins, "test", "earned", pAutoSave: false);
        Ask();
        Click(Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Coins.Rect.ScreenArea.Centre);
        Assert.Equal((left, 100f, worn, "Main"), (Player.Currency, Player.SelectedDurabilit(worn), chosen, CurrentPanel));
    }

    [Fact]
    public void Another_vehicle_that_is_whole_replaces_the_repair()
    {
        Ask();
        Press("Change");
        Assert.Equal("Garage", CurrentPanel);
        Press("Back");
        Assert.Equal("Repair", CurrentPanel);
        Press("Change");
        Press("Next");
        Press("Select");
        // The base class left the player without coins, so the zero shows that changing the
        // vehicle neither needs nor pays any.
        Assert.Equal(("hornet", "Main", 0), (chosen, CurrentPanel, Player.Currency));
    }

    private void Ask()
    {
        Windows.ShowRepairConfir(
            worn, showVideo: false, showChonseVehicle: true, hideCurrentPanel: false, vehicle => chosen = vehicle, null);
        GameLoop.StepFor(0.5);
    }

    private void Press(string button)
    {
        Click(button);
        GameLoop.StepFor(1);
    }
}
