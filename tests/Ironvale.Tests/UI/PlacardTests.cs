using Ironvale.Content.Catalogue;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Services;
using Ironvale.Match;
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
        // The placard, an advertisement that covers the screen, ignores Escape. Its button for closing lies over "Options", so it
        // gets the click.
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

    [Theory]
    [InlineData(3, "Main", 0)]
    [InlineData(7, "Boxes", 1)]
    public void A_free_box_arrives_and_opens_after_the_whole_placard(int seconds, string panel, int boxes)
    {
        new SceneObject("Settings").Add(new GameSettings
        {
            dailyRewards = BoxTables.Read(GameCatalogue.Place(new SceneObject("Catalogue", active: false))),
        });
        var player = PlayerDataManager.Instance!;
        player.incDailyRewardBy(100);
        GameLoop.StepFor(1);
        Click("Gift");
        GameLoop.StepFor(0.5);
        Click("Yes");
        GameLoop.StepFor(seconds);
        Tap(Engine.Input.Key.Enter);
        GameLoop.StepFor(0.5);
        Assert.Equal((panel, boxes), (CurrentPanel, player.GetCountBox(MaterialEnum.all)));
    }

    [Fact]
    public void The_game_goes_on_when_there_is_no_video_to_show()
    {
        AdNetwork.Installed[0] = new EmptyNetwork();
        Windows.showAdOffer();
        GameLoop.StepFor(0.5);
        Click("Yes");
        Assert.Equal(("Main", 1f, false), (CurrentPanel, Clock.TimeScale, AudioListener.IsPaused));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_placards_that_were_watched_one_after_the_other_and_to_the_end_repair_a_vehicle(bool leaves)
    {
        var player = PlayerDataManager.Instance!;
        var vehicle = player.SelectedTank;
        player.decDurabilitySelectTank(vehicle, player.CurrentUserID, 95);
        var repaired = "";
        Offer();
        Watch(7);
        if (leaves)
        {
            Windows.PressBackButton();
            Offer();
            Watch(7);
        }
        else
            Watch(3);
        Assert.Equal(5, player.SelectedDurabilit(vehicle), 1f);
        Watch(7);
        Assert.Equal((vehicle, "Main"), (repaired, CurrentPanel));
        Assert.Equal(100, player.SelectedDurabilit(vehicle), 1f);

        void Offer()
        {
            Windows.ShowRepairConfir(
                vehicle, showVideo: true, showChonseVehicle: false, hideCurrentPanel: false, id => repaired = id, null);
            GameLoop.StepFor(0.5);
        }

        void Watch(int seconds)
        {
            Assert.Equal("Repair", CurrentPanel);
            Click("Video");
            GameLoop.StepFor(seconds);
            Tap(Engine.Input.Key.Enter);
            GameLoop.StepFor(3);
        }
    }

    private sealed class EmptyNetwork : AdNetwork
    {
        public override string Name => AdMobRewarded.k_name;

        public override bool IsLoaded => false;

        public override void Load() { }

        public override void Show(Action<AdResult, string> ended) => Assert.Fail("Nothing is loaded.");
    }
}
