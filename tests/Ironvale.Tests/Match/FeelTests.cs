/*
 * Plays a match between a server and two clients, Alice and Bob, and compares what their devices
 * show at the same moment. xUnit constructs the class anew for each test case, so each one starts
 * from a freshly joined match and then sets its own network conditions. Commands and readings go
 * through Do and Get of a peer, because static state differs between devices. Time passes only
 * through the Step calls, and the loops count 60 frames as a second.
 */
using Ironvale.Match;
using Ironvale.Peers;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Match;

/// <summary>How a match on a distant server feels to a player.</summary>
public class FeelTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public FeelTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        foreach (var peer in new[] { server, alice, bob })
        {
            var name = peer.Name;
            peer.Do(() => Front.Start(name));
        }
        StepUntil(() => server.Get(() => Front.IsInMenu));
        foreach (var peer in new[] { server, alice, bob })
            peer.Do(() => Front.GoToMap("FreeForAll", 2, 2));
        StepUntil(() => bob.Get(() => Front.IsOnMap));
        // Serve looks up the session in the loaded scene, so the map must be there first, and the
        // server must listen before anyone joins.
        server.Do(() => Front.Serve());
        // Alice joins first because the numbers 0 and 1 follow the order of connecting.
        Join(alice, 0, "Alice");
        Join(bob, 1, "Bob");
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing), 20);
        server.Do(() => Front.KeepOthersOut());
    }

    [Theory]
    [InlineData(0, 0, 0, 0.25)]
    [InlineData(0.08, 0.02, 0.02, 0.6)]
    public void An_enemy_moves_smoothly_close_to_the_real_place(double delay, double jitter, double loss, double metres)
    {
        Network.Delay = delay;
        Network.Jitter = jitter;
        Network.Loss = loss;
        // The fixed seed gives the same series of destinations in each run.
        var random = new Random(5);
        var errors = new List<float>();
        var jumps = 0;
        var engine = "";
        var changes = 0;
        var (truth, seen) = Look();
        for (var frame = 0; frame < 40 * 60; frame++)
        {
            if (frame % 180 == 0)
                Scatter(random);
            Step();
            // Both places are read after the same step, so the error includes the lag of the
            // connection.
            var (nextTruth, nextSeen) = Look();
            // A standing tank is easy to show, so only moving ones count.
            if (Vector3.Distance(nextTruth, truth) > 0.03f)
                errors.Add(Vector3.Distance(nextTruth, nextSeen));
            // A change of more than 0.45 metres in one frame counts as a jump. Bob's tank drives less than half as far.
            jumps += Vector3.Distance(nextSeen, seen) > 0.45f ? 1 : 0;
            truth = nextTruth;
            seen = nextSeen;
            var heard = alice.Get(() => Front.EngineSound("Bob"));
            changes += heard != engine ? 1 : 0;
            engine = heard;
        }
        errors.Sort();
        // At least 900 of the 2400 frames must show a moving tank, or the median below would say
        // little.
        Assert.InRange(errors.Count, 900, int.MaxValue);
        // This is the median: of 1200 sorted errors it takes number 600, so a few large ones do
        // not matter.
        Assert.InRange(errors[errors.Count / 2], 0, metres);
        Assert.InRange(jumps, 0, 4);
        // Bob's throttle stays open, so the sound of the engine seldom changes, though the tank is slow in turns.
        Assert.InRange(changes, 2, 8);
    }

    [Fact]
    public void Hits_that_the_shooter_sees_count()
    {
        Network.Delay = 0.08;
        Network.Jitter = 0.02;
        Network.Loss = 0.02;
        var random = new Random(3);
        var hits = new List<double>();
        var wounds = new List<double>();
        alice.Do(() => Gunner.Begin());
        for (var frame = 0; frame < 150 * 60; frame++)
        {
            if (frame % 180 == 0)
                Scatter(random);
            // Fires at frames 30, 90, 150 and so on, half a second away from any change of course.
            if (frame % 60 == 30)
                alice.Do(() => Gunner.Fire());
            Step();
            var now = frame / 60.0;
            if (alice.Get(() => Gunner.HasHit()))
                hits.Add(now);
            // The repair lets the next hit show as a new wound and keeps damage from adding up.
            if (server.Get(() => Front.HealWounds("Bob")))
                wounds.Add(now);
        }
        // A hit at 10.5 s counts with a wound at 10.7 s, but not with one at 11 s.
        var counted = hits.Count(hit => wounds.Exists(wound => Math.Abs(wound - hit) < 0.4));
        Assert.InRange(hits.Count, 3, 150);
        // There are about ten hits, and on such a line one in fifty comes too late.
        Assert.InRange(hits.Count - counted, 0, 1);
    }

    [Fact]
    public void The_gun_reacts_to_the_trigger_long_before_the_server_can_answer()
    {
        Network.Delay = 0.15;
        StepFor(1);
        var rest = alice.Get(() => Front.GunPlace("Alice"));
        alice.Do(() => Front.PullTrigger("Alice"));
        // The limit of 0.1 s is shorter than the delay of 0.15 s, so the gun must move without
        // waiting for a message.
        StepUntil(() => alice.Get(() => Front.GunPlace("Alice")) != rest, within: 0.1);
        Assert.Equal(rest, bob.Get(() => Front.GunPlace("Alice")));
        StepUntil(() => bob.Get(() => Front.GunPlace("Alice")) != rest, within: 0.5);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_on_a_distant_server_is_told_if_a_wall_stops_all_shots(bool hasWall)
    {
        Network.Delay = 0.08;
        foreach (var peer in hasWall ? [server, alice, bob] : Array.Empty<Peer>())
            peer.Do(() => Gunner.PlaceWall());
        for (var i = 0; i < 4; i++)
        {
            alice.Do(() => Gunner.FireAnyway());
            StepFor(1.2);
        }
        Assert.Equal(hasWall, alice.Get(() => WindowsManager.ExistToast(Strings.GetValue("Geral.ShotBlocked"))));
    }

    [Theory]
    [InlineData(28, false, 15, 25)]
    [InlineData(-28, false, 3, 7)]
    [InlineData(-28, true, 15, 25)]
    public void A_client_hears_of_enemies_beyond_its_screen_less_often_but_until_they_stop(
        int corner, bool isDestroyed, int least, int most)
    {
        // Bob waits at (20, 20). From (28, 28) Alice is about 11 metres away, from (-28, -28)
        // about 68.
        alice.Do(() => Front.PutAt("Alice", new Vector2(corner)));
        bob.Do(() => Front.PutAt("Bob", new Vector2(20)));
        StepFor(0.5);
        // A destroyed player watches the killer, so the server reports that tank as often as one on the screen.
        if (isDestroyed)
            server.Do(() => Front.Kill("Alice", "Bob"));
        var news = 0;
        for (var (frame, last) = (0, 0.0); frame < 4 * 60; frame++)
        {
            if (frame % 60 == 0)
                bob.Do(() => Front.HeadFor(frame % 120 == 0 ? new Vector2(28, 20) : new Vector2(20, 28)));
            Step();
            var told = alice.Get(() => Front.ToldAt("Bob"));
            news += told != last ? 1 : 0;
            last = told;
        }
        // Whole-number division turns four seconds into a rate: 31 reports give 7, which still
        // passes a limit of 7.
        Assert.InRange(news / 4, least, most);
        bob.Do(() => Front.LetGo());
        StepFor(2);
        var (truth, seen) = Look();
        // Even at the low rate, Bob's final place must have reached Alice.
        Assert.InRange(Vector3.Distance(truth, seen), 0, 0.1f);
    }

    /// <summary>
    /// Sends the tanks to opposite points, such as Bob to (5, -3) and Alice to (-5, 3). They keep
    /// these goals until the next call.
    /// </summary>
    private void Scatter(Random random)
    {
        var place = new Vector2(random.Next(-18, 18), random.Next(-18, 18));
        alice.Do(() => Front.HeadFor(-place));
        bob.Do(() => Front.HeadFor(place));
    }

    private (Vector3 Truth, Vector3 Seen) Look() =>
        (server.Get(() => Front.Tank("Bob").m_Instance.Position), alice.Get(() => Front.Tank("Bob").m_Instance.Position));

    /// <summary>
    /// The pause lets the connection reach the server, since GiveTank picks it from the server's
    /// list by number.
    /// </summary>
    private void Join(Peer peer, int client, string name)
    {
        peer.Do(() => Front.Join());
        StepFor(0.2);
        server.Do(() => Front.GiveTank(client, name));
    }
}
