/*
 * Simulates a player who keeps clicking, tapping or pressing a key while a panel opens, and checks
 * when its button begins to react. Prepare brings about one of five situations and returns the
 * button with a function that tells from the state of the game whether it was pressed. Each test
 * fires until the button is visible, goes on firing in its own way and then asks that function.
 * Together the tests set two limits: steady fire must press nothing, yet a deliberate click must
 * count before long.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

/// <summary>
/// A player goes on firing by clicks when a panel opens by itself, with the pointer where one of its buttons appears.
/// </summary>
public class StrayPressTests : MadeUpLevel
{
    // A player who taps to fire does so about three times a second.
    private const double Pause = 0.3;

    [Theory]
    [InlineData("results")]
    [InlineData("next life")]
    [InlineData("worn out")]
    [InlineData("lost level")]
    [InlineData("menu")]
    public void A_player_who_goes_on_firing_presses_no_button_by_accident(string what)
    {
        var (button, hasPressed) = Prepare(what);
        while (!button.Object.ActiveInTree)
            Fire(button.Rect.ScreenArea.Centre);
        // Fires for up to 6 seconds, about 20 clicks. A panel may also close by itself in that
        // time; then there is no button left to try.
        for (var seconds = 0.0; seconds < 6 && button.Object.ActiveInTree; seconds += Pause)
        {
            Fire(button.Rect.ScreenArea.Centre);
            Assert.False(hasPressed(), $"The click after {seconds} s was meant for the battle.");
        }
        if (!button.Object.ActiveInTree)
            return;
        // One second without a click is longer than the pause between shots and marks the next
        // click as deliberate.
        GameLoop.StepFor(1);
        Fire(button.Rect.ScreenArea.Centre);
        Assert.True(hasPressed(), "A click after a short rest counts.");
    }

    [Theory]
    [InlineData("results")]
    [InlineData("next life")]
    [InlineData("worn out")]
    [InlineData("lost level")]
    [InlineData("menu")]
    public void A_player_who_clicks_a_new_button_impatiently_is_not_locked_out_for_long(string what)
    {
        var (button, hasPressed) = Prepare(what);
        while (!button.Object.ActiveInTree)
            Fire(new Vector2(640, 500));
        // The clicks so far were beside the button. Those that follow are aimed at it without any
        // rest, and one of them must count within 3 seconds, which is about ten clicks.
        Fire(new Vector2(640, 500));
        Fire(new Vector2(640, 500));
        for (var seconds = 0.0; !hasPressed(); seconds += Pause)
        {
            Assert.True(seconds < 3, "The player is locked out.");
            Fire(button.Rect.ScreenArea.Centre);
        }
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void A_player_who_aims_at_another_enemy_when_the_match_is_decided_presses_no_button_there(string device)
    {
        var (button, hasPressed) = Prepare("results");
        while (!button.Object.ActiveInTree)
            FireAt(new Vector2(640, 300));
        // Four shots elsewhere take 1.2 seconds, but they are still steady fire, so the first
        // click on the button doesn't count either. It does after a rest of one second.
        for (var shots = 0; shots < 4; shots++)
            FireAt(new Vector2(640, 300));
        FireAt(button.Rect.ScreenArea.Centre);
        Assert.False(hasPressed());
        GameLoop.StepFor(1);
        FireAt(button.Rect.ScreenArea.Centre);
        Assert.True(hasPressed());

        void FireAt(Vector2 at)
        {
            if (device == "finger")
                InputFeed.Tap(at);
            else
                InputFeed.Click(at);
            GameLoop.StepFor(Pause);
        }
    }

    [Fact]
    public void A_player_who_goes_on_firing_with_a_key_pays_for_no_repair_before_a_short_rest()
    {
        var (button, hasPressed) = Prepare("worn out");
        while (!button.Object.ActiveInTree)
            Fire();
        // The key would press the panel's button as well, as the last press shows, so steady fire
        // with it must be ignored in the same way.
        for (var seconds = 0.0; seconds < 6; seconds += Pause)
            Fire();
        Assert.False(hasPressed());
        GameLoop.StepFor(1);
        Fire();
        Assert.True(hasPressed());

        static void Fire()
        {
            InputFeed.Tap(Key.Space);
            GameLoop.StepFor(Pause);
        }
    }

    /// <summary>
    /// HasPressed looks at the effect of a press, such as a closed panel or a repaired tank. Ask it
    /// only after the button has appeared: for the lost level and the menu it is also true while
    /// the panel hasn't opened yet.
    /// </summary>
    private (Button Button, Func<bool> HasPressed) Prepare(string what)
    {
        var player = PlayerDataManager.Instance!;
        if (what == "lost level")
        {
            // Without spare lives, a single death loses the level.
            Play(lives: 0, static level => level.Add<NpcKillLimit>().m_KillsForSuccess = 1);
            Kill(Own, null);
            var end = Windows.m_LevelEndPlayer!.Object;
            return (end.Require<UILevelEndPanel>().m_bbPlayAgain, () => !end.Active);
        }
        var match = StartMatch("FreeForAll");
        if (what == "results")
        {
            ((FreeForAll)match.rulesProcessor!).killLimit = 1;
            Kill(Bots.First(), Own);
            var again = HUDPanel.Instance!.m_Results.Object.Find("Gains/Buttons/Again")!.Require<Button>();
            return (again, static () => !Windows.inGameScene || GameManager.Instance is not { IsDecided: true });
        }
        if (what == "menu")
        {
            // The match ends without a press of the player, as after a lost connection.
            LobbyManager.Instance!.StopClbk();
            var main = Windows.m_MainPanel!.Object;
            return (main.GetAllInTree<Button>(includeInactive: true).Single(static button => button.Name == "Campaign"),
                () => !main.Active);
        }
        // With money at hand, a press would really lead to a repair and so be noticed.
        player.AddCurrency(1000, "test", "earned", pAutoSave: false);
        // A wear of 100 leads to the repair panel after the death, one of 50 to the respawn panel.
        // In the first case, durability above 50 can only come from a repair.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, what == "worn out" ? 100 : 50);
        Kill(Own, null);
        return what == "worn out"
            ? (Windows.m_ReapirPanel!.Object.Require<UIRepair>().m_bb_Coins,
                () => player.SelectedDurabilit(player.SelectedTank) > 50)
            : (Windows.m_RespawnPanel!.Object.Require<UISpawnPanel>().m_ButtonRepair,
                static () => Windows.currentPanel == Windows.m_BayConfirmPanel);
    }

    private static void Fire(Vector2 at)
    {
        InputFeed.Click(at);
        GameLoop.StepFor(Pause);
    }
}
