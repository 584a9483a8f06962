/*
 * Tests advertisements, here played by the placards of PlacardNetwork: rewards for watching,
 * repairs, unasked placards in menu and pause, and the banner. The constructor installs a network
 * under the name that AdMobRewarded uses and has AdManager load a first placard. Tests then accept
 * an offer, let the game loop run for some seconds and close the placard with Enter. Whether the
 * time sufficed shows in the panel, the coins, the boxes or the durability afterwards.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Input;
using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tests.UI;

public sealed class PlacardTests : ScreenTest
{
    /// <summary>
    /// The network is installed first, and AdManager is added after the component that it is to
    /// manage. The placard is loaded here, so that an offer can show it without waiting.
    /// </summary>
    public PlacardTests()
    {
        AdNetwork.Installed.Add(new PlacardNetwork(AdMobRewarded.k_name));
        var ads = new SceneObject("Ads");
        ads.Add<AdMobRewarded>();
        ads.Add<AdManager>();
        AdManager.Instance!.CacheAdRewarded();
    }

    /// <summary>
    /// A placard covers the screen and takes the focus to its closing button, so the name of the
    /// focused object reveals it.
    /// </summary>
    private static bool IsPlacardShown => Focus.Current?.Name == "ClosePlacard";

    /// <summary>
    /// Three seconds are too short for a reward and seven are enough, so the required time lies
    /// between them.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(7, true)]
    public void Only_a_placard_that_was_watched_to_its_end_pays(int seconds, bool isPaid)
    {
        // Remembered because the profile may start with any number of coins; only the difference
        // counts.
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
        // The same click that hit the closing button before must now reach "Options", which shows
        // that nothing covers the menu any more.
        Windows.BackToMainPanel();
        Click("Options");
        GameLoop.StepFor(0.5);
        Assert.Equal("Options", CurrentPanel);
    }

    /// <summary>
    /// Enter closes the placard in both cases. After three seconds that leads back to the menu
    /// without a box, after seven to the panel "Boxes" with exactly one.
    /// </summary>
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
        // Replaces the network from the constructor after its placard was loaded. At the moment of
        // the offer, nothing is ready any more.
        AdNetwork.Installed[0] = new EmptyNetwork();
        Windows.showAdOffer();
        GameLoop.StepFor(0.5);
        Click("Yes");
        // A placard stops time and sound. Without one, both must be running, or the player would
        // be stuck in a silent, frozen menu.
        Assert.Equal(("Main", 1f, false), (CurrentPanel, Clock.TimeScale, AudioListener.IsPaused));
    }

    /// <summary>
    /// A repair takes two full placards within one offer. If the player leaves after the first, it
    /// is forfeited, and the next offer needs two again: 7, leave, 7, 7. A placard closed early
    /// doesn't count but costs nothing either: 7, 3, 7.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_placards_that_were_watched_one_after_the_other_and_to_the_end_repair_a_vehicle(bool leaves)
    {
        var player = PlayerDataManager.Instance!;
        var vehicle = player.SelectedTank;
        // Takes 95 of 100, so the vehicle stays at 5 until the repair and returns to 100.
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

        // Begins by checking that the repair panel is still open, so a repair that comes too early
        // fails here.
        void Watch(int seconds)
        {
            Assert.Equal("Repair", CurrentPanel);
            Click("Video");
            GameLoop.StepFor(seconds);
            Tap(Engine.Input.Key.Enter);
            GameLoop.StepFor(3);
        }
    }

    [Fact]
    public void Placards_that_nobody_asked_for_come_once_in_the_menu_and_then_at_most_every_three_minutes_in_a_pause()
    {
        // A length of zero seconds lets the test close these placards at once.
        AdNetwork.Installed.Add(new PlacardNetwork(AdMobInterstitialGUI.k_network, seconds: 0));
        var ads = new SceneObject("More ads");
        // The manager from the constructor makes way for one that is added after the new
        // component.
        AdManager.Instance!.Object.Destroy();
        ads.Add<AdMobInterstitialGUI>();
        ads.Add<AdManager>();
        var player = PlayerDataManager.Instance!;
        player.ShowInitialTutorial = true;
        GameLoop.StepFor(0.5);
        Assert.False(IsPlacardShown, "before the first steps");
        player.ShowInitialTutorial = false;
        GameLoop.StepFor(0.5);
        ClosePlacard();
        // More than three minutes pass, so it is the rule of once per menu that holds the second
        // placard back, not the interval.
        GameLoop.StepFor(200);
        Assert.False(IsPlacardShown);
        new SceneObject("Match").Add<GameManager>();
        Windows.inGameScene = true;
        GameLoop.StepFor(1);
        Assert.False(IsPlacardShown);
        GameManager.Pause();
        GameLoop.StepFor(0.5);
        ClosePlacard();
        // 170 seconds are short of three minutes, and 15 more make 185. The interval must go on
        // counting while the game is paused.
        GameLoop.StepFor(170);
        Assert.False(IsPlacardShown);
        GameLoop.StepFor(15);
        ClosePlacard();
        GameManager.Resume();
    }

    [Fact]
    public void A_banner_comes_and_goes_with_its_setting_and_covers_no_button()
    {
        // The upper edge of the button without a banner, to which each round is compared.
        var top = FindShown("Options").ScreenArea.MaxY;
        new SceneObject("Banner").Add<AdMobGUI>();
        GameLoop.StepFor(0.2);
        Assert.Equal(0, Canvas.FreeTop);
        foreach (var isWanted in (ReadOnlySpan<bool>)[true, false, true])
        {
            RemoteSettings.Own = new Dictionary<string, string> { ["AD.ADMOB_BANNER_ENABLED"] = $"{isWanted}" };
            KvRemoteSettings.startHandles();
            // The new setting alone changes nothing on the screen; this event tells the banner to
            // look at it again.
            TimeEventManager.PostNotification(GameConsts.K_EVENT_REMOVECONFIGCHANG, null);
            GameLoop.StepFor(0.2);
            // The canvas is 720 units high. The button must lie close below the free area, so it
            // moves down for a banner and returns when the banner goes.
            var highest = 720 - (isWanted ? AdMobGUI.AdHeight : 0);
            Assert.InRange(FindShown("Options").ScreenArea.MaxY, highest - 60, highest);
            Assert.Equal(isWanted, FindShown("Options").ScreenArea.MaxY < top);
            Click("Options");
            Assert.Equal("Options", CurrentPanel);
            Windows.BackToMainPanel();
            GameLoop.StepFor(0.5);
        }
    }

    /// <summary>
    /// Enter presses the focused closing button. Both checks matter: without the first, the key
    /// could press a button of the menu.
    /// </summary>
    private static void ClosePlacard()
    {
        Assert.True(IsPlacardShown);
        Tap(Key.Enter);
        Assert.False(IsPlacardShown);
    }

    /// <summary>
    /// Carries the name that AdMobRewarded looks for but has nothing to show, even after Load. Show
    /// fails the test, because IsLoaded has to be asked first.
    /// </summary>
    private sealed class EmptyNetwork : AdNetwork
    {
        public override string Name => AdMobRewarded.k_name;

        public override bool IsLoaded => false;

        public override void Load() { }

        public override void Show(Action<AdResult, string> ended) => Assert.Fail("Nothing is loaded.");
    }
}
