using Ironvale.Engine.Services;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tests.UI;

public sealed class PlacardTests : ScreenTest
{
    public PlacardTests()
    {
        AdNetwork.Installed.Add(new PlacardNetwork(AdMobRewarded.k_name));
        var ads = new SceneObject("Ads");
        ads.Add<AdMobRewarded>();
        ads.Add<AdManager>();
        AdManager.Instance!.CacheAdRewarded();
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(7, true)]
    public void Only_a_placard_that_was_watched_to_its_end_pays(int seconds, bool isPaid)
    {
        var coins = PlayerDataManager.Instance!.Currency;
        Windows.showAdOffer();
        GameLoop.StepFor(0.5);
        Click("Yes");
        GameLoop.StepFor(seconds);
        // The player can't leave the placard, nor press the buttons below it.
        Tap(Engine.Input.Key.Escape);
        Click("Options");
        Assert.Equal(isPaid ? "Bonus" : "Main", CurrentPanel);
        Tap(Engine.Input.Key.Enter);
        GameLoop.StepFor(0.5);
        Assert.Equal(coins + (isPaid ? KvRemoteSettings.COINS_PER_REWARD : 0), PlayerDataManager.Instance.Currency);
        Windows.BackToMainPanel();
        Click("Options");
        GameLoop.StepFor(0.5);
        Assert.Equal("Options", CurrentPanel);
    }

    [Fact]
    public void Several_placards_repair_a_vehicle_and_one_that_was_closed_early_does_not_count()
    {
        var player = PlayerDataManager.Instance!;
        var vehicle = player.SelectedTank;
        player.decDurabilitySelectTank(vehicle, player.CurrentUserID, 95);
        var repaired = "";
        Windows.ShowRepairConfir(
            vehicle, showVideo: true, showChonseVehicle: false, hideCurrentPanel: false, id => repaired = id, null);
        GameLoop.StepFor(0.5);
        foreach (var (seconds, durability) in (ReadOnlySpan<(int, float)>)[(7, 5), (3, 5), (7, 100)])
        {
            Assert.Equal("Repair", CurrentPanel);
            Click("Video");
            GameLoop.StepFor(seconds);
            Tap(Engine.Input.Key.Enter);
            GameLoop.StepFor(3);
            Assert.Equal(durability, player.SelectedDurabilit(vehicle), 1f);
        }
        Assert.Equal((vehicle, "Main"), (repaired, CurrentPanel));
    }
}
