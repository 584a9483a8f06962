using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>What a changed match server can do to the profile and the screen of a guest.</summary>
public class HostileHostTests : MatchWorld
{
    public HostileHostTests()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        alice.Do(() => HostileHost.PlayWithOwnVehicle("Alice"));
        server.Do(() => Front.KeepOthersOut());
    }

    [Fact]
    public void A_guests_vehicle_wears_once_for_each_life()
    {
        server.Do(() => HostileHost.AnnounceDeath("Alice", "Player 2", times: 30));
        StepFor(0.2);
        Assert.Equal(1, alice.Get(() => HostileHost.DeathsInWear));
    }

    [Fact]
    public void A_guest_gets_achievements_only_for_what_the_guests_device_has_seen()
    {
        server.Do(() => HostileHost.GiveAllAchievements("Alice"));
        StepFor(0.2);
        // A device can't see by itself whether the match is over and won.
        Assert.Equal((2, 0u, 0), alice.Get(() => HostileHost.Gains));
        server.Do(() =>
        {
            HostileHost.AnnounceDeath("Player 2", "Alice", times: 30);
            HostileHost.GiveAllAchievements("Alice");
            HostileHost.GiveAllAchievements("Alice");
        });
        StepFor(0.2);
        // One tank was destroyed, it was the first, and it was destroyed with a mine.
        Assert.Equal((5, 400u), alice.Get(() => (HostileHost.Gains.Steps, HostileHost.Gains.Points)));
    }

    [Fact]
    public void Equipment_that_rains_on_a_guest_counts_no_more_than_a_match_can_have()
    {
        for (var i = 0; i < 30; i++)
        {
            server.Do(() => HostileHost.DropDroneOn("Alice"));
            StepFor(0.1);
        }
        Assert.Equal(6, alice.Get(() => HostileHost.Gains.Steps));
    }

    [Fact]
    public void A_server_cannot_cover_a_guests_screen_with_text()
    {
        server.Do(() => HostileHost.CoverScreen());
        StepFor(0.2);
        var text = alice.Get(() => Front.News);
        Assert.InRange(text.Length, 1, 400);
        Assert.DoesNotContain("<size", text);
    }
}
