/*
 * Checks how the server limits poses that lift a tank or carry it over gaps and obstacles. The
 * constructor silences Mallory's usual reports, so that the tests decide what is said. In their
 * loops they read the place that the server has accepted, report a pose a little further on, and
 * step 0.05 seconds. A refused pose is therefore not added up but tried again from where the
 * server really has the tank.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>How high a tank gets when its client reports poses that no driver can reach.</summary>
public class ClimbCheatTests : CheatWorld
{
    /// <summary>
    /// The blocks and the railing are placed from here along z, where the way is free.
    /// </summary>
    private static readonly Vector3 start = new(-27, 0.1f, -22);

    public ClimbCheatTests()
    {
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(2);
        mallory.Do(() => Cheat.FallSilent());
    }

    [Fact]
    public void Two_clients_cannot_report_that_their_tanks_lift_each_other()
    {
        var aside = start + Vector3.UnitX;
        bob.Do(() => Cheat.FallSilent());
        server.Do(() => Cheat.Place("Mallory", start));
        server.Do(() => Cheat.Place("Bob", aside));
        var highest = 0f;
        // If the server accepted each rise of 0.3 metres, 80 rounds would lift the tanks by 24
        // metres. They are only one metre apart, so each could pass for the ground under the
        // other.
        for (var i = 0; i < 80; i++)
        {
            var height = server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Y;
            highest = MathF.Max(highest, height);
            mallory.Do(() => Cheat.Say(start with { Y = height + 0.3f }));
            bob.Do(() => Cheat.Say(aside with { Y = height + 0.3f }));
            StepFor(0.05);
        }
        // One tank can stand on the other.
        Assert.InRange(highest, 1, 4);
    }

    [Fact]
    public void A_tank_that_has_left_a_block_cannot_hover_across_a_valley_onto_the_next()
    {
        const float height = 3, way = 15;
        var top = start with { Y = height + 0.1f };
        server.Do(() =>
        {
            Cheat.PlaceBlock(start, height);
            Cheat.PlaceBlock(start + new Vector3(0, 0, way), height);
            Cheat.Place("Mallory", top);
        });
        mallory.Do(() => Cheat.Say(top));
        StepFor(1);
        for (var i = 0; i < 200; i++)
        {
            // About 103 reports lead through the valley at height 2.4, below the tops of the
            // blocks. Three more lift the tank to 3, and the rest would carry it some 9 metres
            // further, well onto the second block.
            var next = server.Get(() => Cheat.AcceptedPlaceOf("Mallory"));
            // The tank rises again where its edge is already above the next block.
            if (next.Z - start.Z < 10.3f)
                next = next with { Y = 2.4f, Z = next.Z + 0.1f };
            else if (next.Y < height)
                next.Y += 0.2f;
            else
                next.Z += 0.1f;
            mallory.Do(() => Cheat.Say(next));
            StepFor(0.05);
        }
        // The tank must get across the valley, but no more than 13 metres far, which is two metres
        // short of the middle of the next block.
        Assert.InRange(server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z - start.Z, 10, way - 2);
    }

    /// <summary>
    /// The client reports that its tank flies level over a gap of 14 metres. The fastest flight uses up the distance that the
    /// server allows for poses that arrive late.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 2.5f)]
    [InlineData(0.8f, 6)]
    [InlineData(3.5f, 6)]
    public void A_tank_that_drives_off_a_block_falls_and_the_edge_of_the_next_does_not_lift_it(float step, float highest)
    {
        const float height = 5, way = 19;
        var top = start with { Y = height + 0.1f };
        server.Do(() =>
        {
            Cheat.PlaceBlock(start, height);
            Cheat.PlaceBlock(start + new Vector3(0, 0, way), height);
            Cheat.Place("Mallory", top);
        });
        mallory.Do(() => Cheat.Say(top));
        StepFor(1);
        for (var i = 0; i < 80; i++)
        {
            var reached = server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z;
            // The height stays at 5.1 however far the tank has really fallen. Steps of 0.3, 0.8
            // and 3.5 metres in 0.05 seconds mean 6, 16 and 70 metres per second.
            mallory.Do(() => Cheat.Say(top with { Z = MathF.Min(reached + step, start.Z + way) }));
            StepFor(0.05);
        }
        var end = server.Get(() => Cheat.AcceptedPlaceOf("Mallory")) - start;
        // The next block begins at 16.5 metres, which is way - 2.5. The slowest tank must also
        // have sunk below 2.5, while the limit of 6 lies above the claimed height of 5, so for the
        // faster ones the distance decides.
        Assert.True(end.Z is > 10 and < way - 2.5f && end.Y < highest, $"It came to {end}.");
    }

    [Fact]
    public void A_thing_that_can_be_pushed_away_is_no_step_up_a_cliff()
    {
        const float height = 2, way = 11;
        server.Do(() =>
        {
            // The loose block has its middle five metres before the fixed one and is just as high,
            // so it would make a perfect step if the server let the tank climb it.
            Cheat.PlaceBlock(start + new Vector3(0, 0, way - 5), height, isLoose: true);
            Cheat.PlaceBlock(start + new Vector3(0, 0, way), height);
            Cheat.Place("Mallory", start);
        });
        mallory.Do(() => Cheat.Say(start));
        StepFor(1);
        for (var i = 0; i < 40; i++)
        {
            var next = server.Get(() => Cheat.AcceptedPlaceOf("Mallory"));
            next.Y = MathF.Min(next.Y + 0.9f, height + 0.2f);
            next.Z = MathF.Min(next.Z + 0.8f, start.Z + way);
            mallory.Do(() => Cheat.Say(next));
            StepFor(0.05);
        }
        Assert.InRange(server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z - start.Z, 2, way - 2);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.45f)]
    public void A_client_cannot_report_that_its_tank_creeps_across_a_railing(float height)
    {
        const float way = 5;
        server.Do(() =>
        {
            Cheat.PlaceRailing(start + new Vector3(0, 0, way));
            Cheat.Place("Mallory", start);
        });
        // A hundred reports of 0.1 metres would lead 10 metres far, twice the way to the railing.
        // The tank must come near it but not past its middle.
        for (var i = 0; i < 100; i++)
        {
            var place = server.Get(() => Cheat.AcceptedPlaceOf("Mallory"));
            mallory.Do(() => Cheat.Say(place with { Y = height, Z = place.Z + 0.1f }));
            StepFor(0.05);
        }
        Assert.InRange(server.Get(() => Cheat.AcceptedPlaceOf("Mallory")).Z - start.Z, 2, way);
    }
}
