/*
 * Checks what the display over a match shows when scores, rounds, coins, weapons, the connection
 * or settings change. The constructor hides the menus, saving the history, and keeps the shared
 * HUDPanel instance. Tests then call its methods, change player data or post events, and read the
 * texts, colours and active flags of its widgets. Some changes are read at once and others after a
 * step or a measured wait, so the timing belongs to what is tested.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.UI;

public class HudTests : ScreenTest
{
    private readonly HUDPanel hud;

    public HudTests()
    {
        hud = HUDPanel.Instance!;
        Windows.HidenUI(savesHistory: true);
        GameLoop.Step();
    }

    [Fact]
    public void Spectators_see_the_leader_and_scores_below_zero_stand_in_brackets()
    {
        // Two rows go in and a single one comes out, the leader. A score of -3 is written as (-3),
        // so that its minus isn't taken for the dash before it.
        hud.UpdateLeaderBoard([Row(1, "Ana", 1, -3), Row(2, "<size=99>Bo", 2, -4)], matchOver: false);
        GameLoop.Step();
        var row = Assert.Single(hud.m_PanelScore.Object.GetAllInTree<InGameNotification>());
        Assert.Equal("1º Ana - (-3) kills", row.GetNotificationText());
        hud.UpdateLeaderBoard([Row(2, "<size=99>Bo", 1, 0), Row(1, "Ana", 2, -3)], matchOver: false);
        GameLoop.Step();
        row = Assert.Single(hud.m_PanelScore.Object.GetAllInTree<InGameNotification>());
        // The name holds markup, which must appear as plain characters. Tags has to be off, or a
        // player could format the display through a name.
        Assert.Equal(("1º <size=99>Bo - 0 kills", false), (row.GetNotificationText(), row.m_NotificationText.Tags));

        hud.UpdateLeaderBoard([Row(2, "Bo", 1, 5) with { sufix = "" }], matchOver: false);
        // A row with an empty sufix changes nothing: neither the name Bo nor the 5 kills appear.
        Assert.Equal("1º <size=99>Bo - 0 kills", row.GetNotificationText());
        hud.UpdateLeaderBoard([], matchOver: true);
        Assert.False(hud.m_PanelScore.Object.Active);
    }

    [Fact]
    public void Both_teams_see_each_others_score()
    {
        // Both teams have the id 0, so the id alone can't tell their rows apart.
        hud.UpdateLeaderBoard([Row(0, "Reds", 1, 3), Row(0, "Blues", 2, 1)], matchOver: false);
        GameLoop.Step();
        hud.UpdateLeaderBoard([Row(0, "Blues", 1, 4), Row(0, "Reds", 2, 3)], matchOver: false);
        GameLoop.Step();
        // Sorting the texts makes the check independent of the order of the rows in the tree.
        Assert.Equal(
            ["1º Blues - 4 kills", "2º Reds - 3 kills"],
            hud.m_PanelScore.Object.GetAllInTree<InGameNotification>().Select(static row => row.GetNotificationText()).Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_cover_is_gone_just_before_its_round_begins(bool isLoadingCover)
    {
        // Each run activates one of the two screens. The other is inactive, and its alpha must
        // stay 1, which shows that only the visible cover fades.
        var (cover, other) = isLoadingCover
            ? (hud.m_FadingScreen, hud.m_EndRoundScreen)
            : (hud.m_EndRoundScreen, hud.m_FadingScreen);
        cover.Object.Active = true;
        other.Object.Active = false;
        cover.Alpha = 1;
        other.Alpha = 1;
        // With 3 seconds until the start, the cover must still be there after 2.3 seconds and gone
        // after 2.7.
        HUDPanel.RoundStartingFade(3);
        GameLoop.StepFor(2.3);
        Assert.True(cover.Object.Active);
        Assert.Equal(1, other.Alpha);
        GameLoop.StepFor(0.4);
        Assert.False(cover.Object.Active);
    }

    [Fact]
    public void The_next_round_waits_until_the_battlefield_is_covered()
    {
        var covered = false;
        // The callback has to come between 2.4 and 2.6 of the 3 seconds, and only when the screen
        // is fully opaque.
        HUDPanel.RoundEndingFade(3, () => covered = true);
        GameLoop.StepFor(2.4);
        Assert.Equal((true, false), (hud.m_EndRoundScreen.Object.Active, covered));
        GameLoop.StepFor(0.2);
        Assert.Equal((1f, true), (hud.m_EndRoundScreen.Alpha, covered));
    }

    [Fact]
    public void The_number_of_coins_shines_while_many_coins_arrive_and_then_gets_its_colour_back()
    {
        var usual = hud.m_tx_Medal.Color;
        var dimmest = 1f;
        // 40 coins at intervals of 0.04 seconds keep the text changing for 1.6 seconds.
        for (var coin = 0; coin < 40; coin++)
        {
            PlayerDataManager.Instance!.AddCurrency(1, "test", "", false);
            GameLoop.StepFor(0.04);
            // At the first change the text begins to blink, which dims it.
            if (coin > 0)
                dimmest = MathF.Min(dimmest, hud.m_tx_Medal.Color.A);
        }
        // The smallest alpha seen must be exactly 1, so after the first coin the blinking never
        // dims the number while coins arrive.
        Assert.Equal(1, dimmest);
        Assert.NotEqual(usual, hud.m_tx_Medal.Color);
        // Once no coins come, the colour has 1.2 seconds to return.
        GameLoop.StepFor(1.2);
        Assert.Equal(usual.B, hud.m_tx_Medal.Color.B, 3);
    }

    [Fact]
    public void The_display_shows_the_players_own_numbers_and_the_selected_weapon()
    {
        PlayerDataManager.Instance!.AddCurrency(1250, "test", "", false);
        Assert.Equal("1,250 coins", hud.m_tx_Medal.Text);
        TimeEventManager.PostNotification(GameConsts.K_EVENT_LIVES_CHANGE, new HealthCustom { lives = 2 });
        // The display counts one more than the event carries: 2 lives are shown as 3.
        Assert.Equal("3", hud.m_tx_Lives.Text);
        hud.UpdatePatent("", level: 2);
        // Levels count from 1 and the array from 0, so level 2 shows the picture at index 1.
        Assert.Same(UpgradeLibrary.patents[1], hud.m_im_patent.Texture);
        hud.UpdateMines(0, ArtefactLibrary.Instance!.GetDataForId(ArtefactType.TankMine), 4);
        Assert.Equal((true, "4"), (hud.m_im_SecondaryWeapon.Object.Active, hud.m_tx_Mines.Text));
        GameLoop.StepFor(0.2);
        // A change of weapon makes the icon swell to about 1.5 times its size after 0.2 seconds.
        // After 0.7 seconds it must be back at exactly 1.
        Assert.Equal(1.5f, hud.m_im_SecondaryWeapon.Object.LocalScale.X, 1);
        GameLoop.StepFor(0.5);
        Assert.Equal((1f, 1f), (hud.m_im_SecondaryWeapon.Object.LocalScale.X, hud.m_tx_Mines.Color.A));
        // An empty definition with no mines hides both the icon and the number.
        hud.UpdateMines(0, new ArtefactDefinition(), 0);
        Assert.Equal((false, false), (hud.m_im_SecondaryWeapon.Object.Active, hud.m_tx_Mines.Object.Active));
    }

    [Fact]
    public void The_coins_and_score_of_the_running_round_stay_on_the_display_when_a_cloud_save_is_merged()
    {
        var player = PlayerDataManager.Instance!;
        player.AddRoundCurrency(player.CurrentUserID, 20);
        player.AddRoundPoints(player.CurrentUserID, 30);
        // Merging an empty store must not reset the numbers of the round, which were added just
        // before.
        player.MagerDataStore(new DataStore(), replace: false, join: false);
        GameLoop.Step();
        Assert.Equal(("20 coins", "30"), (hud.m_tx_Medal.Text, hud.m_tx_Score.Text));
    }

    [Fact]
    public void A_lost_connection_closes_the_panels_over_the_match_and_says_so()
    {
        // This panel lies over the match, and the event must close it so that the message on the
        // display can be read.
        Windows.ChangeTo(AddPanel("panel"), saveHistory: true);
        TimeEventManager.PostNotification("EVT.GAME_RECONNECT", new ReconnectGame { start = true });
        Assert.Equal(("Hud", $"{Strings.ConnectionFailure}\n\n{Strings.Connecting}"), (CurrentPanel, hud.m_MessageText.Text));
        // A ReconnectGame without start means that the attempt is over, which clears the message.
        TimeEventManager.PostNotification("EVT.GAME_RECONNECT", new ReconnectGame());
        Assert.Equal("", hud.m_MessageText.Text);
    }

    [Fact]
    public void Only_players_who_want_the_frame_rate_see_it()
    {
        Assert.Equal((false, false), (hud.m_FPS.Active, hud.m_RTT.Active));
        PlayerDataManager.Instance!.showFPS = true;
        // The counters are switched by this event and must be active as soon as it has been
        // posted.
        TimeEventManager.PostNotification("EVT.CFG_CHANGE");
        Assert.Equal((true, true), (hud.m_FPS.Active, hud.m_RTT.Active));
    }

    /// <summary>
    /// Builds a row whose suffix key is shown as "kills" in the expected texts.
    /// </summary>
    private static LeaderboardElement Row(uint id, string name, int position, int score) =>
        new(id, name, Color.White, position, score, "Geral.Killed");
}
