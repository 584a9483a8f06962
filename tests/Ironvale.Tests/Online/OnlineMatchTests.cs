using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Online;

/// <summary>An online match whose players lose the connection or hang.</summary>
public sealed class OnlineMatchTests : OnlineMatchWorld
{
    /// <summary>Together, the two absences are longer than the minute for which the match waits for a player.</summary>
    [Fact]
    public void A_player_who_is_twice_cut_off_for_half_a_minute_gets_back_the_tank_that_a_bot_has_driven()
    {
        var own = Begin();
        server.Do(() => Internet.GiveKill(own));
        for (var absence = 0; absence < 2; absence++)
        {
            var kills = server.Get(() => Internet.KillsOf(own));
            ann.Cable.Pull();
            StepUntil(() => server.Get(() => Internet.DriverOf(own)) == "a bot");
            Assert.False(ann.Get(() => Internet.HasTank));
            StepFor(30);
            ann.Cable.PlugIn();
            StepUntil(() => ann.Get(() => Internet.HasTank), 20);
            StepFor(1);
            Assert.Equal((own, ""), ann.Get(() => (Internet.TankId, Front.News)));
            Assert.Equal("its player", server.Get(() => Internet.DriverOf(own)));
            Assert.InRange(server.Get(() => Internet.KillsOf(own)), Math.Max(1, kills), 99);
        }
    }

    [Fact]
    public void A_player_who_stays_cut_off_is_in_the_menu_after_a_minute_and_the_tank_has_left_the_match()
    {
        var own = Begin();
        ann.Cable.Pull();
        StepFor(GameConsts.k_waintReconnectionTimout - 5);
        Assert.False(ann.Get(() => Front.IsInMenu));
        StepUntil(() => ann.Get(() => Front.IsInMenu), 15);
        StepUntil(() => ann.Get(() => WindowsManager.ExistToast(LobbyManager.WhyItEnded(true))), 2);
        StepFor(5);
        Assert.Equal("nobody", ben.Get(() => Internet.DriverOf(own)));
        // A bot may just have destroyed the other player.
        StepUntil(() => ben.Get(() => Internet.HasTank), 15);
    }

    [Fact]
    public void A_player_whose_device_hangs_as_the_match_begins_delays_the_other_for_half_a_minute_at_most()
    {
        Stall(ben, 30, () => Assert.Equal(GameState.Playing, ann.Get(() => Front.Match.state)));
        StepUntil(() => ben.Get(() => Internet.HasTank));
        Assert.Equal(GameState.Playing, ben.Get(() => Front.Match.state));
    }

    /// <summary>Waits until the battle begins, and returns the network id of Ann's tank.</summary>
    private uint Begin()
    {
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing), 30);
        return ann.Get(() => Internet.TankId);
    }
}
