/*
 * Checks where the server and Bob show Mallory's tank when its reported speed doesn't fit its
 * places, when poses arrive in a burst, or when reports stop. The constructor silences the
 * client's usual reports, so what the tests say is what the server hears. PlaceOf gives the place
 * where a copy is shown, AcceptedPlaceOf the last one the server has approved.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>Where the copies of a tank are while its client reports a speed or nothing.</summary>
public class SpeedCheatTests : CheatWorld
{
    /// <summary>A wall stands three metres ahead, from 8.25 to 9.75 metres along z.</summary>
    private static readonly Vector3 start = new(6, 0.1f, 5);

    public SpeedCheatTests()
    {
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(2);
        mallory.Do(() => Cheat.FallSilent());
    }

    [Theory]
    [InlineData(12, 1)]
    [InlineData(195, 1)]
    [InlineData(195, 60)]
    public void A_standing_tank_is_where_it_is_shown_though_its_client_reports_a_speed(float speed, int reports)
    {
        server.Do(() => Cheat.Place("Mallory", start));
        mallory.Do(() => Cheat.Say(start));
        StepFor(1);
        for (var i = 0; i < 180; i++)
        {
            // Reports go out in every third step until their number is used up: one report means
            // step 0 alone, and 60 fill all 180 steps.
            if (i % 3 == 0 && i / 3 < reports)
                mallory.Do(() => Cheat.Say(start, new Vector3(0, 0, speed)));
            Step();
            foreach (var peer in new[] { server, bob })
                Assert.InRange(Vector3.Distance(start, peer.Get(() => Cheat.PlaceOf("Mallory"))), 0, 1.5f);
        }
        StepFor(1);
        foreach (var peer in new[] { server, bob })
            Assert.InRange(Vector3.Distance(start, peer.Get(() => Cheat.PlaceOf("Mallory"))), 0, 0.2f);
    }

    /// <summary>Checking many of them could stop the server for seconds.</summary>
    [Fact]
    public void Of_many_poses_that_come_at_once_the_server_checks_few_and_follows_the_last()
    {
        // From z -7 the hundred poses lead 10 metres ahead to z 3, so the wall at 8.25 doesn't
        // interfere.
        var place = start - new Vector3(0, 0, 12);
        server.Do(() => Cheat.Place("Mallory", place));
        mallory.Do(() => Cheat.Say(place));
        StepFor(1);
        // Counting must begin before the burst, which is sent without a step in between.
        server.Do(() => Cheat.CountChecks("Mallory"));
        mallory.Do(() =>
        {
            for (var i = 1; i <= 100; i++)
                Cheat.Say(place + new Vector3(0, 0, i * 0.1f));
        });
        StepFor(0.2);
        Assert.InRange(server.Get(() => Cheat.Checks), 1, 30);
        StepFor(2);
        Assert.InRange(server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z - place.Z, 9.5f, 10.5f);
    }

    [Fact]
    public void A_tank_whose_client_falls_silent_coasts_for_a_moment_and_returns_to_its_last_place()
    {
        var place = start - new Vector3(0, 0, 12);
        server.Do(() => Cheat.Place("Mallory", place));
        // Steps of 0.6 metres in 0.05 seconds fit the reported speed of 12. Twenty reports lead
        // from z -7 to about 4.4.
        for (; place.Z < start.Z; place.Z += 0.6f)
        {
            mallory.Do(() => Cheat.Say(place, new Vector3(0, 0, 12)));
            StepFor(0.05);
        }
        var last = server.Get(() => Cheat.AcceptedPlaceOf("Mallory"));
        Assert.InRange(last.Z, 4, 5.1f);
        foreach (var peer in new[] { server, bob })
            Assert.InRange(peer.Get(() => Cheat.PlaceOf("Mallory")).Z, 4, 6.5f);
        var farthest = 0f;
        for (var i = 0; i < 90; i++)
        {
            Step();
            farthest = MathF.Max(farthest, server.Get(() => Cheat.PlaceOf("Mallory")).Z);
        }
        // The shown tank must coast at least one metre beyond its last accepted place but not into
        // the wall, and be back there by the end of the 90 steps.
        Assert.InRange(farthest, last.Z + 1, 8.25f);
        foreach (var peer in new[] { server, bob })
            Assert.InRange(Vector3.Distance(last, peer.Get(() => Cheat.PlaceOf("Mallory"))), 0, 0.2f);
    }
}
