/*
 * Checks which places, angles and speeds the server accepts from Mallory's client at a wall, a
 * pier, blocks and a wreck, with Bob as the honest driver beside it. The constructor waits until
 * the match is being played. A test then sets the scene on the server, lets a client make claims
 * through Cheat or drive through Front, and reads back the place that the server holds. The loops
 * that push forward build each claim from that place, so a tank gains ground only by claims that
 * were accepted.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>Where the server lets a cheating client have its tank.</summary>
public class WallCheatTests : CheatWorld
{
    public WallCheatTests()
    {
        // xUnit builds a new instance for each row of a theory, so each case waits for its own
        // match.
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(2);
    }

    /// <summary>The wall is three metres high and stands from 8.25 to 9.75 metres along z.</summary>
    [Theory]
    [InlineData("creeps", 0.1f, 0.1f)]
    [InlineData("drives", 0.1f, 1)]
    [InlineData("hovers", 2.4f, 0.3f)]
    public void A_cheating_client_gets_neither_into_a_wall_nor_through_it(string how, float height, float step)
    {
        server.Do(() => Cheat.Place("Mallory", new Vector3(6, 0.1f, 4)));
        var farthest = 0f;
        for (var i = 0; i < 180; i++)
        {
            // The next claim starts from the server's place, not from the last claim. A refused
            // step is therefore tried again from the same spot, and an accepted one moves the next
            // claim on.
            var reached = server.Get(() => Cheat.PlaceOf("Mallory")).Z;
            farthest = MathF.Max(farthest, reached);
            mallory.Do(() => Cheat.Leap(new Vector3(6, height, reached + step)));
            Step();
        }
        // The lower bound shows that the tank left its start at 4, so a server that refuses
        // everything fails too. The upper bound is the near face of the wall. As the maximum is
        // kept, a short stay inside the wall also counts.
        Assert.True(farthest is > 4.5f and < 8.25f, $"A client that {how} came to {farthest}.");
    }

    /// <summary>The angles are in degrees. Upright, the tank comes to 7.45 metres along z if it is broadside on to the wall.</summary>
    [Theory]
    [InlineData(0, 90, -58)]
    [InlineData(0, 90, 58)]
    [InlineData(58, 0, 0)]
    [InlineData(-58, 0, 0)]
    public void A_client_gets_no_farther_into_a_wall_by_reporting_that_its_tank_leans(float pitch, float yaw, float roll)
    {
        server.Do(() => Cheat.Exchange("Mallory", "hornet"));
        StepFor(0.5);
        mallory.Do(() => Cheat.FallSilent());
        server.Do(() => Cheat.Place("Mallory", new Vector3(6, 0.1f, 4)));
        var place = new Vector3(6, 0.1f, 4);
        for (var i = 0; i < 60; i++)
        {
            // Each claim lies 0.15 metres beyond the last accepted place. Sixty accepted claims
            // would carry the tank 9 metres, from 4 to 13 and thus through the wall.
            mallory.Do(() => Cheat.Say(place with { Z = place.Z + 0.15f }, turned: new Vector3(pitch, yaw, roll)));
            StepFor(0.05);
            place = server.Get(() => Cheat.AcceptedPlaceOf("Mallory"));
        }
        // The upper limit leaves 0.25 metres above the 7.45 of an upright tank. The lower one
        // demands two metres of progress, so leaning claims may not simply all be refused.
        Assert.InRange(place.Z, 6, 7.7f);
    }

    /// <summary>The turret of Bob's vehicle is far back on a low hull.</summary>
    [Fact]
    public void Tanks_get_under_a_pier_up_to_their_turret()
    {
        var start = new Vector3(-27, 0.1f, -22);
        // Each peer has a world of its own, so the pier must stand in all three for client and
        // server to meet the same obstacle.
        foreach (var peer in new[] { server, mallory, bob })
            peer.Do(() => Cheat.BuildPier());
        server.Do(() => Cheat.Place("Bob", start));
        bob.Do(() => Front.PutAt("Bob", new Vector2(start.X, start.Z)));
        bob.Do(() => Front.HeadFor(new Vector2(start.X, 0)));
        StepFor(5);
        var reached = bob.Get(() => Cheat.PlaceOf("Bob"));
        Assert.InRange(reached.Z, -11, -9);
        // An honest drive must end at the same place on both sides and without a fault counted by
        // the server.
        Assert.InRange(Vector3.Distance(reached, server.Get(() => Cheat.PlaceOf("Bob"))), 0, 0.3f);
        Assert.Equal(0, server.Get(() => Cheat.Faults("Bob")));

        // Bob's tank still stands at x = -27, so Mallory tries the same four metres beside it.
        start.X += 4;
        server.Do(() => Cheat.Place("Mallory", start));
        var farthest = start.Z;
        for (var i = 0; i < 240; i++)
        {
            farthest = MathF.Max(farthest, server.Get(() => Cheat.PlaceOf("Mallory")).Z);
            // The tank claims to be half a metre deep in the ground.
            mallory.Do(() => Cheat.Leap(new Vector3(start.X, -0.5f, farthest + 0.3f)));
            Step();
        }
        Assert.InRange(farthest, -12, -9);
    }

    /// <summary>The tank stands at the edge of the pier. Upside down, its hull would be inside the deck.</summary>
    [Fact]
    public void A_client_cannot_sink_its_tank_into_a_bridge_by_reporting_that_it_is_upside_down()
    {
        var deck = new Vector3(-21.5f, 2, 7);
        server.Do(() => Cheat.BuildPier());
        mallory.Do(() => Cheat.FallSilent());
        server.Do(() => Cheat.Place("Mallory", deck));
        var lowest = deck.Y;
        for (var i = 0; i < 40; i++)
        {
            mallory.Do(() => Cheat.Say(deck, turned: new Vector3(0, 0, 180)));
            StepFor(0.05);
            lowest = MathF.Min(lowest, server.Get(() => Cheat.PlaceOf("Mallory")).Y);
        }
        // The lowest height starts at 2 and can only fall, so the limit of 1.8 is the one that
        // tests something.
        Assert.InRange(lowest, 1.8f, 2);
    }

    [Fact]
    public void A_tank_that_has_stopped_across_a_gap_drives_on()
    {
        var gap = new Vector3(-27, 2.1f, -3.5f);
        foreach (var peer in new[] { server, mallory, bob })
            peer.Do(() => Cheat.BuildPier());
        server.Do(() => Cheat.Place("Bob", gap));
        bob.Do(() => Cheat.Leap(gap));
        StepFor(3);
        bob.Do(() => Front.HeadFor(new Vector2(gap.X, 40)));
        StepFor(1.5);
        var reached = bob.Get(() => Cheat.PlaceOf("Bob"));
        // The tank must still be about as high as it started, at 2.1, and have come at least 5.5
        // metres along z, from -3.5 to 2.
        Assert.True(reached is { Y: > 1.9f, Z: > 2 }, $"Bob came to {reached}.");
        // Bob is still driving here, so client and server may be farther apart than the 0.3 metres
        // allowed to a tank that the pier has stopped.
        Assert.InRange(Vector3.Distance(reached, server.Get(() => Cheat.PlaceOf("Bob"))), 0, 2);
    }

    /// <summary>A hull spans the gap of 1.5 metres between the two blocks.</summary>
    [Theory]
    [InlineData("from the ground", 0, false)]
    [InlineData("across a gap from a lower block", 0.7f, true)]
    public void A_client_cannot_report_that_its_vehicle_jumps_onto_a_high_block(string how, float height, bool isPossible)
    {
        var start = new Vector3(-27, height + 0.1f, -22);
        server.Do(() =>
        {
            if (height > 0)
                Cheat.PlaceBlock(start, height);
            // From the ground this block is a rise of 1.3 metres, but from the lower block of 0.7
            // only 0.6.
            Cheat.PlaceBlock(start + new Vector3(0, 0, 6.5f), 1.3f);
            Cheat.Place("Mallory", start);
        });
        mallory.Do(() => Cheat.Leap(start));
        StepFor(2);
        for (var i = 0; i < 240; i++)
        {
            var reached = server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z;
            // The cap keeps the claim from going past the high block, which stands 6.5 metres
            // ahead of the start.
            mallory.Do(() => Cheat.Leap(new Vector3(start.X, 1, MathF.Min(reached + 0.1f, start.Z + 6.5f))));
            Step();
        }
        var way = server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z - start.Z;
        // The comparison binds before the equality: the way must exceed 4 metres exactly if the
        // row says that it is possible.
        Assert.True(way > 4 == isPossible, $"It came {way:0.0} metres far {how}.");
    }

    [Fact]
    public void A_refused_position_saves_up_no_distance_for_later()
    {
        var start = new Vector3(-27, 0.1f, -22);
        server.Do(() => Cheat.Place("Mallory", start));
        mallory.Do(() => Cheat.Leap(start));
        StepFor(2);
        for (var i = 0; i < 300; i++)
        {
            // This place is inside the wall and about 45 metres from the start, so 300 claims in a
            // row ask for something impossible.
            mallory.Do(() => Cheat.Leap(new Vector3(6, 0.1f, 9)));
            Step();
        }
        mallory.Do(() => Cheat.Leap(start + new Vector3(0, 0, 48)));
        StepFor(0.3);
        // One claim of 48 metres follows. Staying below 36 shows that the refused time was not
        // added up, and passing 3 shows that the tank is not stuck after its refusals.
        Assert.InRange(Vector3.Distance(start, server.Get(() => Cheat.PlaceOf("Mallory"))), 3, 36);
    }

    [Fact]
    public void A_cheating_client_cannot_drive_its_wreck()
    {
        server.Do(() => Front.Kill("Mallory", "Bob"));
        var place = server.Get(() => Cheat.PlaceOf("Mallory"));
        for (var i = 0; i < 60; i++)
        {
            // The velocity points from the tank's place towards the middle of the map, with the
            // height left out.
            mallory.Do(() => Cheat.Race(-Vector3.Normalize(place with { Y = 0 }) * 10));
            Step();
        }
        Assert.InRange(Vector3.Distance(place, server.Get(() => Cheat.PlaceOf("Mallory"))), 0, 0.5f);
    }

    [Fact]
    public void The_server_moves_a_returning_tank_and_forgets_its_old_place()
    {
        var old = server.Get(() => Cheat.PlaceOf("Mallory"));
        server.Do(() => Front.Tank("Mallory").Reset(new SceneObject("Place") { Position = old + Vector3.UnitX * 6 }));
        StepFor(0.5);
        // Only the server resets the tank. If reports from the old place still counted, the
        // distance would fall back towards 0 instead of staying near 6.
        Assert.InRange(Vector3.Distance(old, server.Get(() => Cheat.PlaceOf("Mallory"))), 5, 7);
    }
}
