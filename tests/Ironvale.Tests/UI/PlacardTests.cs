using Ironvale.Engine.Services;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tests.UI;

public sealed class PlacardTests : ScreenTest
{
    [Theory]
    [InlineData(3, false)]
    [InlineData(7, true)]
    public void Only_a_placard_that_was_watched_to_its_end_pays(int seconds, bool isPaid)
    {
        AdNetwork.Installed.Add(new PlacardNetwork(AdMobRewarded.k_name));
        var ads = new SceneObject("Ads");
        ads.Add<AdMobRewarded>();
        ads.Add<AdManager>();
        AdManager.Instance!.CacheAdRewarded();
        var coins = PlayerDataManager.Instance!.Currency;
        Windows.showAdOffer();
        GameLoop.StepFor(0.5);
        Click("Yes");
        GameLoop.StepFor(seconds);
        // Nothing leads away from it, and what lies below can't be pressed.
        Tap(Engine.Input.Key.Escape);
        Click("Options");
        Assert.Equal("Main", CurrentPanel);
        Tap(Engine.Input.Key.Enter);
        GameLoop.StepFor(0.5);
        Assert.Equal(coins + (isPaid ? KvRemoteSettings.COINS_PER_REWARD : 0), PlayerDataManager.Instance.Currency);
        Click("Options");
        GameLoop.StepFor(0.5);
        Assert.Equal("Options", CurrentPanel);
    }
}
