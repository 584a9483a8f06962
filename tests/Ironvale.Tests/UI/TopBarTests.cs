/*
 * Checks the coins and score in the bar above the menus, and the coins paid for watching a video.
 * The tests change the player's data directly, open a panel that shows the bar and read its text.
 * Videos replaces a real ad source, so a test decides how a video ends.
 */
using Ironvale.Garage.Rewards;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Tests.UI;

public class TopBarTests : ScreenTest
{
    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private UIpn_user Bar => Windows.TopBar!;

    [Fact]
    public void The_number_of_coins_counts_down_after_a_purchase()
    {
        // Adding the difference gives exactly 500, whatever the balance was.
        Player.AddCurrency(500 - Player.Currency, "test", "a", pAutoSave: false);
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        Assert.Equal("500 coins", Bar.m_TxCoins.Text);
        Player.RemoveCurrency(400, "test", "b", pAutoSave: false);
        // The range proves that the number is on its way from 500 to 100 and has not jumped.
        GameLoop.StepFor(0.8);
        Assert.InRange(int.Parse(Bar.m_TxCoins.Text.Split(' ')[0]), 150, 450);
        GameLoop.StepFor(1);
        Assert.Equal("100 coins", Bar.m_TxCoins.Text);
    }

    [Fact]
    public void Menus_during_a_battle_include_its_coins()
    {
        Player.AddCurrency(200, "test", "a", pAutoSave: false);
        // Coins of the current round are kept apart from the balance, and the bar adds them: 200
        // and 22 give 222.
        Player.AddRoundCurrency(Player.CurrentUserID, 22);
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        GameLoop.StepFor(2);
        Assert.Equal("222 coins", Bar.m_TxCoins.Text);
    }

    /// <summary>
    /// Thousands are cut off, not rounded: 1999 becomes 1k.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1999, "1k")]
    public void Large_scores_are_abbreviated(uint score, string shown)
    {
        Player.AddScore(Player.GetPlayerData(Player.CurrentUserID)!, score, "test", "a", autoSave: false);
        Windows.ChangeTo(Windows.m_ConfigJoyPanel, saveHistory: true);
        Assert.Equal(shown, Bar.m_TxScore.Text);
    }

    [Fact]
    public void A_video_pays_once_and_only_when_it_was_watched_to_its_end()
    {
        var videos = new SceneObject("Ads").Add<Videos>();
        videos.Object.Add<AdManager>();
        var coins = Player.Currency;
        // The total at the end must hold one reward after all results, so the others paid nothing.
        foreach (var result in Enum.GetValues<AdShowResult>())
        {
            Windows.showAdOffer();
            GameLoop.StepFor(0.1);
            Click("Yes");
            Assert.Equal("Main", CurrentPanel);
            Assert.True(videos.IsShown);
            videos.End(result);
            Assert.Equal(result == AdShowResult.Finished ? "Bonus" : "Main", CurrentPanel);
            Windows.BackToMainPanel();
        }
        Assert.Equal(coins + KvRemoteSettings.COINS_PER_REWARD, Player.Currency);
    }

    private sealed class Videos : Component, IAdRewarded
    {
        public string AdName => "test";

        public bool AdEnabled => true;

        public int Order => 0;

        public bool isCached => true;

        public bool IsShown { get; private set; }

        public bool TryShowAdRewarded() => IsShown = true;

        public void CacheAdRewarded() { }

        /// <summary>
        /// Ends the video and passes the result to AdManager under this source's name.
        /// </summary>
        public void End(AdShowResult result)
        {
            IsShown = false;
            AdManager.Instance!.ResultAd(AdName, result, "");
        }
    }
}
