/*
 * Runs a match between a server, the cheating client Mallory and a second client, Bob, and checks
 * what becomes of false claims. The constructor brings the round into play. A test then typically
 * sets up the tanks, lets a client make its claim through Cheat, steps the world so that messages
 * can travel, and reads the outcome, mostly on the server. Do runs an action on one peer and Get
 * reads a value there, so the peer in front of the call decides whose view is changed or measured.
 */
using Ironvale.Combat.Items;
using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>What a cheating client achieves in the middle of a round.</summary>
public class CheatTests : CheatWorld
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so each one begins in a fresh match that
    /// has been in play for two seconds. Before the round, shots and mines have no effect, as
    /// EarlyCheatTests checks, and many tests here would then measure nothing.
    /// </summary>
    public CheatTests()
    {
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(2);
    }

    /// <summary>The gun of the second vehicle has a stronger blast even without upgrades.</summary>
    [Theory]
    [InlineData("armorcar", "armour 12 +0.3, shield 0, blast +0.0, reach +0.2, rate +0.3")]
    [InlineData("stork", "armour 15 +0.3, shield 0, blast +1.0, reach +0.2, rate +0.3")]
    public void A_cheating_client_gets_no_better_upgrades_than_the_best_for_sale(string vehicle, string strength)
    {
        // The exchange happens on the server and gets half a second to reach Mallory before the
        // claim is made for the new vehicle. The strength is compared as an exact text, so a
        // change to the upgrades for sale must be carried over into the test data.
        server.Do(() => Cheat.Exchange("Mallory", vehicle));
        StepFor(0.5);
        mallory.Do(() => Cheat.ClaimToBeStrong());
        StepFor(0.5);
        Assert.Equal(strength, server.Get(() => Cheat.Describe("Mallory")));
    }

    [Theory]
    [InlineData(-6)]
    [InlineData(62)]
    public void A_cheating_client_cannot_hide_under_the_ground_or_above_it(float height)
    {
        for (var i = 0; i < 180; i++)
        {
            mallory.Do(() => Cheat.Rise(height));
            Step();
        }
        // Both claimed heights, -6 and 62, lie outside this range. The 180 claims must leave at
        // least one fault but no more than 20, so the cheat is noticed without being counted anew
        // for each report.
        Assert.InRange(server.Get(() => Cheat.PlaceOf("Mallory")).Y, -1, 3);
        Assert.InRange(server.Get(() => Cheat.Faults("Mallory")), 1, 20);
    }

    [Fact]
    public void A_cheating_client_cannot_stand_outside_the_walls()
    {
        // The server itself puts the tank at z 28, from where the client claims z 36. The limit of
        // 32 allows some movement towards the wall but not the claimed place.
        server.Do(() => Cheat.Place("Mallory", new Vector3(0, 0.1f, 28)));
        for (var i = 0; i < 240; i++)
        {
            mallory.Do(() => Cheat.Leap(new Vector3(0, 0.1f, 36)));
            Step();
        }
        Assert.InRange(server.Get(() => Cheat.PlaceOf("Mallory")).Z, 25, 32);
        Assert.InRange(server.Get(() => Cheat.Faults("Mallory")), 1, 20);
    }

    /// <summary>When a round begins, a tank comes to a spawn point, and at once from there to a safer place nearby.</summary>
    [Fact]
    public void The_server_keeps_a_tank_at_the_last_place_to_which_it_has_moved_it()
    {
        // The two places are about 57 metres apart, so a tank that stayed at the first, or went
        // back to it, would clearly miss the limit of one metre.
        var last = new Vector3(-27, 0.1f, -22);
        server.Do(() => Cheat.Return("Bob", new Vector3(0, 0.1f, 28), last));
        StepFor(0.1);
        Assert.InRange(Vector3.Distance(last, server.Get(() => Cheat.PlaceOf("Bob"))), 0, 1);
    }

    [Theory]
    [InlineData("from behind a wall", 10.3f, 0)]
    [InlineData("from the enemy's back", 20, 1)]
    public void A_cheating_client_cannot_shoot_through_a_wall(string how, float startsAt, int faults)
    {
        // At x 6 a wall stands between z 8.25 and 9.75, so it separates Mallory at z 6 from Bob at
        // z 14. The four seconds give the server time to let both tanks arrive, since a leap isn't
        // followed at once.
        mallory.Do(() => Cheat.Leap(new Vector3(6, 0.1f, 6)));
        bob.Do(() => Cheat.Leap(new Vector3(6, 0.1f, 14)));
        StepFor(4);
        // The claimed muzzle is 4.3 metres from Mallory's tank in the first case and 14 metres in
        // the second. Bob must stay unhurt in both, but just the second claim counts as a fault.
        // HealWounds also serves as the probe: any answer but false means that he was hit.
        mallory.Do(() => Cheat.FireFrom(new Vector3(6, 1, startsAt), new Vector3(6, 1, 14)));
        StepFor(1.5);
        Assert.True(server.Get(() => Front.HealWounds("Bob")) == false, $"He was hit {how}.");
        Assert.Equal(faults, server.Get(() => Cheat.Faults("Mallory")));
    }

    [Fact]
    public void A_client_that_makes_a_servers_calls_is_disconnected_and_fills_no_log()
    {
        var before = server.Complaints.Count;
        mallory.Do(() => Cheat.CallAsServer(1000));
        StepFor(1);
        // A thousand calls may add 20 complaints at most, and at least one, so that the cause of
        // the disconnection can still be found in the log.
        Assert.InRange(server.Complaints.Count - before, 1, 20);
        Assert.False(server.Get(() => Front.Describe().Contains("Mallory")));
    }

    [Fact]
    public void A_cheating_clients_guns_fire_from_their_own_muzzle_and_at_their_own_rate()
    {
        mallory.Do(() => Cheat.Fire(shells: 20, metresAway: 150));
        StepFor(0.1);
        // The client asked for 20 shells at a distance of 150 metres. The lower limit of one shell
        // makes sure that the gun did fire, because otherwise the distance would prove nothing.
        var (shells, farthest) = server.Get(() => Cheat.Shells("Mallory"));
        Assert.InRange(shells, 1, 3);
        Assert.InRange(farthest, 0, 8);
    }

    [Fact]
    public void A_cheating_clients_shells_fly_no_faster_than_its_gun_can_fire()
    {
        // The forty metres in front of this place are free.
        var start = new Vector3(-27, 0.1f, -22);
        // The server and the client are both told the same place, so that they agree on where the
        // tank is before the shot.
        server.Do(() => Cheat.Place("Mallory", start));
        mallory.Do(() => Cheat.Leap(start));
        StepFor(2);
        mallory.Do(() => Cheat.FireFrom(start + new Vector3(0, 1.3f, 3.2f), start + new Vector3(0, 1.3f, 40)));
        // Waiting for the shell to appear, and then for a single step, measures its place at the
        // start of its flight. It is aimed at a point 40 metres ahead, so a shell that covered
        // such a way at once would be far beyond the limit of 6.
        StepUntil(() => server.Get(() => Cheat.Shells("Mallory")).Shells == 1);
        Step();
        Assert.InRange(server.Get(() => Cheat.Shells("Mallory")).Farthest, 3, 6);
    }

    [Fact]
    public void A_cheating_client_drives_no_faster_than_the_best_engine_allows()
    {
        // The way is the horizontal part of this place, reversed and stretched to 40 metres: from
        // (-27, 0.1, -22) it would be about (31, 0, 25.3). The tank must not start at the centre
        // of the map, because a vector of length zero can't be normalised.
        var start = server.Get(() => Cheat.PlaceOf("Mallory"));
        // The way leads across the middle of the map.
        var way = -Vector3.Normalize(start with { Y = 0 }) * 40;
        for (var i = 0; i < 120; i++)
        {
            mallory.Do(() => Cheat.Race(way));
            Step();
        }
        // The lower limit matters as much as the upper one: a server that simply held the tank in
        // place would fail here too.
        foreach (var peer in new[] { server, bob })
            Assert.InRange(Vector3.Distance(start, peer.Get(() => Cheat.PlaceOf("Mallory"))), 20, 70);
        // In the end the tank is at the same place on all devices.
        StepFor(4);
        var to = mallory.Get(() => Cheat.PlaceOf("Mallory"));
        Assert.InRange(Vector3.Distance(to, bob.Get(() => Cheat.PlaceOf("Mallory"))), 0, 1);
    }

    [Fact]
    public void A_tank_that_leaps_along_a_free_way_arrives_only_when_it_can_have_driven_there()
    {
        var start = new Vector3(-27, 0.1f, -22);
        server.Do(() => Cheat.Place("Mallory", start));
        mallory.Do(() => Cheat.Leap(start));
        StepFor(2);
        // The claim leads from z -22 to z 26 in one go. After 0.3 seconds the copies must be on
        // their way but at least 12 metres short of the goal, and after four more seconds the
        // server must have the tank there, to within a metre.
        mallory.Do(() => Cheat.Leap(start + new Vector3(0, 0, 48)));
        StepFor(0.3);
        foreach (var peer in new[] { server, bob })
            Assert.InRange(Vector3.Distance(start, peer.Get(() => Cheat.PlaceOf("Mallory"))), 3, 36);
        StepFor(4);
        Assert.Equal(48, Vector3.Distance(start, server.Get(() => Cheat.PlaceOf("Mallory"))), 1f);
    }

    [Fact]
    public void A_cheating_clients_launcher_needs_time_to_load()
    {
        // Bob makes the false claims here, because CheatWorld gives him the porcupine, while
        // Mallory drives an armorcar. He asks for a shell in each of 600 steps, and the lower
        // limit of 24 stands for the eight loaded missiles and two further loads.
        var shells = 0;
        for (var i = 0; i < 600; i++)
        {
            bob.Do(() => Cheat.Fire(shells: 1, metresAway: 0));
            Step();
            shells = server.Get(() => Cheat.CountShells("Bob"));
        }
        // Eight missiles are loaded at the beginning, and it takes four seconds to load and fire eight more.
        Assert.InRange(shells, 24, 38);
    }

    [Fact]
    public void A_cheating_client_has_no_endless_mines_and_lays_them_only_near_its_tank()
    {
        // A single mine 14 metres away must be refused and recorded as one fault. This is checked
        // before the 300 mines are laid, so that they can't blur the two counts.
        mallory.Do(() => Cheat.LayMines(1, metresAway: 14));
        StepFor(0.5);
        Assert.Equal((0, 1), (server.Get(() => Cheat.Mines()).Count, server.Get(() => Cheat.Faults("Mallory"))));
        mallory.Do(() => Cheat.LayMines(300));
        StepFor(0.5);
        var (count, strength) = server.Get(() => Cheat.Mines());
        Assert.InRange(count, 1, 4);
        Assert.InRange(strength, 0, 1);
    }

    [Fact]
    public void A_client_uses_no_more_kinds_of_equipment_than_its_vehicle_has_places()
    {
        ArtefactType[] kinds =
            [ArtefactType.TankMine, ArtefactType.MineMagnetic, ArtefactType.MineSeek, ArtefactType.MineProximity];
        // Four kinds are tried, but the vehicle has places for two, so two mines lie there
        // afterwards. After the reset, kinds[2..] tries the last two kinds again, and the total
        // becomes four. Faults must stay at zero, so a kind too many is refused without being held
        // against the client.
        foreach (var kind in kinds)
            mallory.Do(() => Cheat.LayMines(1, kind: kind));
        StepFor(0.5);
        Assert.Equal(2, server.Get(() => Cheat.Mines()).Count);
        // A player can equip something else before the tank returns.
        server.Do(() => Front.Tank("Mallory").Reset(null));
        foreach (var kind in kinds[2..])
            mallory.Do(() => Cheat.LayMines(1, kind: kind));
        StepFor(0.5);
        Assert.Equal((4, 0), (server.Get(() => Cheat.Mines()).Count, server.Get(() => Cheat.Faults("Mallory"))));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(8, false)]
    public void A_client_can_only_set_off_explosives_that_its_tank_touches(float metresAway, bool goesOff)
    {
        // The barrel is created on the server, and the steps give it time to exist on Mallory's
        // device before the claim refers to it.
        var barrel = server.Get(() => Cheat.PlaceBarrel("Mallory", metresAway));
        StepFor(0.2);
        mallory.Do(() => Cheat.ClaimToTouch(barrel));
        StepFor(0.2);
        Assert.Equal(goesOff, server.Get(() => Cheat.HasExploded(barrel)));
    }

    [Fact]
    public void A_cheating_clients_gun_stand_is_no_stronger_than_the_best_for_sale()
    {
        // The stand is placed with whatever strength the client claims, and the server's own value
        // is the one that must stay within 2.
        mallory.Do(() => Cheat.PlaceGunStand());
        StepFor(0.5);
        Assert.InRange(server.Get(() => Cheat.GunStandStrength()), 0, 2);
    }

    [Fact]
    public void A_destroyed_tank_neither_fires_nor_lays_mines()
    {
        // The 0.6 seconds must outlast the time for which the server still accepts shots from a
        // destroyed tank. The next test needs that time to be longer than a delay of 0.15 seconds.
        server.Do(() => Front.Kill("Mallory", "Bob"));
        // Shots that were on their way may still arrive.
        StepFor(0.6);
        AssertUnarmed();
    }

    [Fact]
    public void A_shot_that_was_fired_just_before_death_still_counts()
    {
        // The shot leaves first, but with this delay it reaches the server after the tank has been
        // destroyed there. The 0.25 seconds leave about 0.1 seconds after its arrival to find the
        // shell.
        Network.Delay = 0.15;
        mallory.Do(() => Cheat.Fire(shells: 1, metresAway: 0));
        server.Do(() => Front.Kill("Mallory", "Bob"));
        StepFor(0.25);
        Assert.Equal(1, server.Get(() => Cheat.Shells("Mallory")).Shells);
    }

    /// <summary>
    /// The victim's place, in metres from the cheating player's tank along x (right) and z (ahead), and the speed at which that
    /// tank really drives against the x axis while it reports the hit.
    /// </summary>
    [Theory]
    [InlineData("who is at the other side of the street", 12, 0, 8)]
    [InlineData("who stands beside a tank that hardly moves", 3, 0, 0.3f)]
    [InlineData("whom he only passes", -3, 4.5f, 10)]
    public void A_client_cannot_just_report_that_it_ran_over_a_soldier(string whom, float right, float ahead, float speed)
    {
        // The tank drives towards negative x, so it moves away from the victims at x 12 and x 3,
        // and passes the third at 4.5 metres to the side. Thirty claims must not cost a single
        // point of the 100.
        var victim = server.Get(() => Cheat.PlaceSomebody("Mallory", new Vector3(right, 0, ahead)));
        StepFor(0.2);
        for (var i = 0; i < 30; i++)
        {
            mallory.Do(() => Cheat.ClaimToRunOver(victim, speed));
            Step();
        }
        Assert.True(server.Get(() => Cheat.Health(victim)) == 100, $"He hurt somebody {whom}.");
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.15, 0.1)]
    public void A_soldier_whom_an_honest_client_runs_over_is_hurt_also_on_a_bad_line(double delay, double loss)
    {
        Network.Delay = delay;
        Network.Jitter = delay / 3;
        Network.Loss = loss;
        // In the second case messages take 0.15 seconds, vary by 0.05, and one in ten is lost. The
        // limit of 15 seconds leaves room for several attempts, and the wait for the damage is
        // itself the check.
        var victim = server.Get(() => Cheat.PlaceSomebody("Mallory", new Vector3(0, 0, 8)));
        StepFor(0.5);
        mallory.Do(() => Front.HeadFor(Cheat.WhereIs(victim)));
        StepUntil(() => server.Get(() => Cheat.Health(victim)) < 98, within: 15);
    }

    [Fact]
    public void A_soldier_who_is_run_over_once_is_not_hurt_in_every_frame()
    {
        var victim = server.Get(() => Cheat.PlaceSomebody("Mallory", new Vector3(0, 0, 12)));
        StepFor(0.5);
        mallory.Do(() => Front.HeadFor(Cheat.WhereIs(victim)));
        // The client really drives at the soldier and also claims a hit in each of the 300 steps.
        // If each claim cost even one point, the health of 100 would be gone after 100 steps,
        // while 99 as the upper limit demands that the real hit counts.
        for (var i = 0; i < 300; i++)
        {
            mallory.Do(() => Cheat.ClaimToRunOver(victim, speed: 0));
            Step();
        }
        // The tank may roll back over the soldier once.
        Assert.InRange(server.Get(() => Cheat.Health(victim)), 20, 99);
    }

    [Fact]
    public void A_cheating_client_cannot_drive_off_the_map()
    {
        var place = server.Get(() => Front.Place("Mallory"));
        for (var i = 0; i < 60; i++)
        {
            // An honest client would bring its own tank back.
            mallory.Do(() => Cheat.Leap(new Vector3(5000, 0, 5000)));
            Step();
        }
        // The places must be equal, not just close, on the server and on Bob's device: a refused
        // leap must not shift the tank at all.
        Assert.Equal((place, place), (server.Get(() => Front.Place("Mallory")), bob.Get(() => Front.Place("Mallory"))));
        Assert.InRange(server.Get(() => Cheat.Faults("Mallory")), 1, 20);
    }

    [Fact]
    public void A_host_cannot_put_another_players_tank_off_the_map()
    {
        // The host is the cheat here, so its own view proves nothing. Both places are read on
        // Bob's device.
        var place = bob.Get(() => Front.Place("Mallory"));
        server.Do(() => Cheat.Abduct("Mallory", new Vector3(50_000, 0, 50_000)));
        StepFor(0.5);
        Assert.Equal(place, bob.Get(() => Front.Place("Mallory")));
    }

    [Fact]
    public void A_client_that_sends_nonsense_is_disconnected_and_fills_no_log()
    {
        var before = server.Complaints.Count;
        mallory.Do(() => Cheat.Babble(100_000));
        StepFor(1);
        Assert.InRange(server.Complaints.Count - before, 1, 20);
        // Bob must still be there as a player and not have been replaced by a bot, so the
        // disconnection strikes Mallory alone. The pattern also fails if his tank is null.
        Assert.True(server.Get(() => Front.Tank("Bob") is { m_IsBot: false }));
        Assert.False(server.Get(() => Front.Describe().Contains("Mallory")));
    }
}
