/*
 * Checks how vehicles wear in a match and recover outside it. Each test sets durability through
 * PlayerDataManager, and most then start a match and post the durability event with a number of
 * elapsed milliseconds, so that no real time has to pass. The results are read from the profile
 * and, for the fighting vehicle, also from the player's identity in the match.
 */
using Ironvale.Engine.Input;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Profile;

public class WearInBattleTests : MatchTest
{
    // A player can take another vehicle into a match than the one selected in the profile.
    [Theory]
    [InlineData("armorcar")]
    [InlineData("hornet")]
    public void The_vehicle_that_fights_wears_while_the_others_recover(string selected)
    {
        var data = PlayerDataManager.Instance!;
        data.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        // Starts the hornet at 50, so that there is room for its recovery to show.
        data.decDurabilitySelectTank("hornet", data.CurrentUserID, 50);
        StartMatch("FreeForAll");
        // The selection changes only after the match has begun, so the armorcar keeps fighting
        // whichever vehicle is selected.
        data.SelectedTank = selected;
        var before = data.SelectedDurabilit("armorcar");
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT, 30_000.0);
        Assert.Equal(0.5f, before - data.SelectedDurabilit("armorcar"), 0.001f);
        // The identity holds whole numbers: 99.5 appears as 99.
        Assert.Equal((100, 99), ((int)before, Own.m_PlayerIdentity!.durability));
        // In 30 seconds the idle vehicle gains about 1.667 points, while the fighting one loses
        // 0.5.
        Assert.Equal(51.667f, data.SelectedDurabilit("hornet"), 0.01f);
    }

    [Fact]
    public void A_vehicle_does_not_wear_while_its_battle_is_paused()
    {
        var data = PlayerDataManager.Instance!;
        StartMatch("FreeForAll");
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        // Makes sure that the match really is paused; otherwise the next check would prove nothing
        // about pausing.
        Assert.Equal(0, Clock.TimeScale);
        var before = data.SelectedDurabilit("armorcar");
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT, 30_000.0);
        Assert.Equal(before, data.SelectedDurabilit("armorcar"));
    }

    [Fact]
    public void The_hours_while_the_game_was_closed_do_not_wear_a_vehicle_that_fights_when_they_are_counted()
    {
        var data = PlayerDataManager.Instance!;
        data.decDurabilitySelectTank("armorcar", data.CurrentUserID, 40);
        StartMatch("FreeForAll");
        Assert.Equal(60, Own.m_PlayerIdentity!.durability);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT, TimeSpan.FromHours(10).TotalMilliseconds);
        // At 0.5 points per 30 seconds, ten hours of wear would cost 600 points. The vehicle has
        // recovered from 60 instead.
        Assert.Equal(99, data.SelectedDurabilit("armorcar"), 0.1f);
    }

    [Fact]
    public void A_player_cannot_take_a_wreck_into_battle()
    {
        var data = PlayerDataManager.Instance!;
        // Takes 85 points off, after which Play must open the repair panel and stay in the lobby.
        data.decDurabilitySelectTank(data.SelectedTank, data.CurrentUserID, 85);
        Scenes.FindFirst<UIMainPanel>()!.Play();
        GameLoop.StepFor(1);
        Assert.Same(WindowsManager.Instance!.m_ReapirPanel, WindowsManager.Instance.currentPanel);
        Assert.Equal(LobbyManager.lobbyScene, Scenes.ActiveName);
    }
}
