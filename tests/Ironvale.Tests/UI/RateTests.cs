/*
 * Checks when the rating request opens from the main menu and whether it comes back after an
 * answer. The local function IsAsked shifts the stored date, runs the check and reads which panel
 * is open.
 */
using Ironvale.Profile;

namespace Ironvale.Tests.UI;

public class RateTests : ScreenTest
{
    [Theory]
    [InlineData("Later", true)]
    [InlineData("", true)] // the player goes back
    [InlineData("No", false)]
    public void Players_with_some_progress_are_asked_to_rate_the_game_until_they_answer(string answer, bool isAskedAgain)
    {
        var player = PlayerDataManager.Instance!;
        player.ShowInitialTutorial = false;
        var days = 0;
        Assert.False(IsAsked()); // the player hasn't fought yet
        player.AddScore(
            player.GetPlayerData(player.CurrentUserID)!, (uint)KvRemoteSettings.PatentScore(2) / 2, "test", "a", false);
        Assert.False(IsAsked());
        days = 4;
        Assert.True(IsAsked());
        if (answer.Length > 0)
            Click(answer);
        else
            Windows.GoBackWindow();
        Assert.Equal("Main", CurrentPanel);
        Assert.False(IsAsked());
        days = 4;
        Assert.Equal(isAskedAgain, IsAsked());

        bool IsAsked()
        {
            // Moving the date back acts like waiting that many days. Resetting days uses the wait
            // up once, so the call right after an answer tests the new date without further
            // waiting.
            player.DateNextRate = player.DateNextRate.AddDays(-days);
            days = 0;
            Windows.CheckShowRate();
            return CurrentPanel == "Rate";
        }
    }
}
