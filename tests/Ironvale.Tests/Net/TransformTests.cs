/*
 * Runs a server and several clients in one process and checks that their copies of a truck and its
 * turret agree. Work is done inside a peer with Do and Get, where Convoy means that peer's own
 * copy, and stepping the world carries the messages between them. A test spawns the truck with an
 * owner, moves it on the owner's side, lets time pass and compares the copies. Besides smooth
 * motion, the tests cover bad lines, changes of owner, reuse from the pool, late joiners and
 * forged messages.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Net;

/// <summary>In most tests Alice drives, the server passes her poses on, and Bob watches.</summary>
public class TransformTests : PeerWorld
{
    /// <summary>Three zeros in a message: no velocity, or no angles.</summary>
    private const string Still = "00000000 00000000 00000000";

    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public TransformTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Convoy.Match.Serve());
        // The clients join one after the other, with time between, so that Alice is connection 0
        // and Bob connection 1. The tests rely on these indexes when they name an owner.
        foreach (var client in new[] { alice, bob })
        {
            client.Do(() => Convoy.Match.Join());
            StepFor(0.1);
        }
    }

    [Fact]
    public void A_truck_moves_smoothly_on_other_screens()
    {
        Start(owner: 0);
        Network.Delay = 0.1;
        alice.Do(() => Convoy.Drive(speed: 10));
        StepFor(1);
        // Sampling starts after a second of driving, when the copies have caught up with the
        // delay.
        var lags = new List<(float Bob, float Server)>();
        for (var last = SeenByBob(); lags.Count < 120;)
        {
            Step();
            var now = SeenByBob();
            // Bob's truck may never step back, and no single step may exceed 0.4.
            Assert.InRange(now - last, 0, 0.4f);
            last = now;
            var truth = alice.Get(() => Convoy.Truck.Position.Z);
            lags.Add((truth - now, truth - server.Get(() => Convoy.Truck.Position.Z)));
        }
        // A pose reaches Bob over two links of 0.1 s each. At speed 10 that alone puts him 2
        // behind; the rest, up to 4.2, is left for send intervals and smoothing.
        Assert.InRange(lags.Average(lag => lag.Bob), 2, 4.2f);
        // The lag may be large but has to be steady: a copy that stalls and catches up would
        // spread it by more than 0.5.
        Assert.InRange(lags.Max(lag => lag.Bob) - lags.Min(lag => lag.Bob), 0, 0.5f);
        Assert.InRange(lags.Max(lag => lag.Server) - lags.Min(lag => lag.Server), 0, 0.5f);
    }

    [Fact]
    public void All_peers_follow_a_truck_over_a_bad_line_and_end_at_the_same_place()
    {
        Start(owner: 0);
        Network.Delay = 0.1;
        Network.Jitter = 0.05;
        Network.Loss = 0.1;
        alice.Do(() =>
        {
            Convoy.Drive(speed: 10, turn: 60);
            Convoy.Turret.LocalRotation = Rotations.FromEuler(0, 120, 0);
        });
        StepFor(2);
        alice.Do(() => Convoy.Drive(speed: 0));
        // The truck stands still for two seconds, so that poses sent again can make up for lost
        // ones and the copies can settle.
        StepFor(2);

        var places = new[] { alice, server, bob }.Select(peer => peer.Get(() => (
            Convoy.Truck.Position, Convoy.Truck.Forward, Convoy.Turret.Forward))).ToList();
        // Without this check, a truck that never moved would pass, since all copies would agree at
        // the start.
        Assert.True(places[0].Position.Length() > 5);
        foreach (var place in places)
        {
            Assert.Equal(0, Vector3.Distance(places[0].Position, place.Position), 0.02);
            Assert.Equal(0, Rotations.Angle(places[0].Item2, place.Item2), 0.5);
            Assert.Equal(0, Rotations.Angle(places[0].Item3, place.Item3), 0.5);
        }
    }

    [Theory]
    [InlineData(TransformSyncMode.SyncTransform)]
    [InlineData(TransformSyncMode.SyncRigidbody2D)]
    [InlineData(TransformSyncMode.SyncRigidbody3D)]
    [InlineData(TransformSyncMode.SyncCharacterController)]
    public void Copies_of_a_truck_end_at_its_place_in_every_mode(TransformSyncMode mode)
    {
        // The mode decides what a pose message contains, so sender and receivers must be switched
        // together. The pose has z = 0 and turns about z alone because the 2D mode sends just x, y
        // and that one angle.
        Start(owner: 0);
        foreach (var peer in new[] { alice, server, bob })
            peer.Do(() => Convoy.Sync.transformSyncMode = mode);
        alice.Do(() => Convoy.Truck.SetPose(new Vector3(2, 1, 0), Rotations.FromEuler(0, 0, 40)));
        StepFor(2);
        foreach (var peer in new[] { server, bob })
        {
            Assert.Equal(0, peer.Get(() => Vector3.Distance(Convoy.Truck.Position, new Vector3(2, 1, 0))), 0.02);
            Assert.Equal(0, peer.Get(() => Rotations.Angle(Convoy.Truck.Rotation, Rotations.FromEuler(0, 0, 40))), 0.5);
        }
    }

    [Theory]
    [InlineData(4, 1, 3.9f)]
    [InlineData(6, 6, 6)]
    public void Copies_glide_to_near_places_and_jump_to_distant_ones(float away, float leastAtOnce, float mostAtOnce)
    {
        // Without an owner the server itself moves the truck, and Bob is one link away.
        Start(owner: null);
        server.Do(() => Convoy.Truck.Position = new Vector3(0, 0, away));
        // Waits for the first frame in which Bob's copy has moved, so that the time the message
        // takes doesn't count. One step later, a truck that was moved by 4 may not have arrived
        // yet: it must be at 3.9 or less.
        StepUntil(() => SeenByBob() != 0);
        Step();
        Assert.InRange(SeenByBob(), leastAtOnce * 0.1f, mostAtOnce);
        StepFor(1);
        Assert.Equal(away, SeenByBob(), 0.01);
    }

    [Fact]
    public void All_peers_follow_a_new_owner_at_once_though_the_last_one_vanished()
    {
        Start(owner: 0);
        alice.Do(() => Convoy.Drive(speed: 5));
        // Five seconds of driving raise the numbers of Alice's poses. If the server compared Bob's
        // first numbers with them, it could take his poses for late ones and drop them.
        StepFor(5);
        // With the cable out, Alice can't help with the handover; server and Bob must manage it
        // alone.
        alice.Cable.Pull();
        StepFor(0.2);
        server.Do(() => NetServer.SetOwner(Convoy.Truck, NetServer.Connections[1]));
        StepFor(0.2);
        bob.Do(() => Convoy.Truck.Position = new Vector3(100, 0, 0));
        StepFor(0.3);
        Assert.Equal((100, 0), server.Get(() => Convoy.Place()));
    }

    [Fact]
    public void The_server_hears_a_new_owner_without_a_break()
    {
        Start(owner: 0);
        Network.Delay = 0.1;
        alice.Do(() => Convoy.Drive(speed: 5));
        StepFor(1);
        server.Do(() => NetServer.SetOwner(Convoy.Truck, NetServer.Connections[1]));
        bob.Do(() => Convoy.Drive(speed: 5));
        // The news of the ownership takes 0.1 s to reach Bob, and his first pose another 0.1 s to
        // come back.
        StepFor(0.3);
        for (var i = 0; i < 5; i++)
        {
            var before = server.Get(() => Convoy.Sync.targetSyncPosition.Z);
            StepFor(0.2);
            // At speed 5 the target moves by 1 in 0.2 s. A window near 0 would mean that Bob's
            // poses are being dropped.
            Assert.InRange(server.Get(() => Convoy.Sync.targetSyncPosition.Z) - before, 0.5f, 1.5f);
        }
    }

    [Fact]
    public void A_truck_from_the_pool_follows_its_new_owner_at_once()
    {
        Start(owner: 0);
        alice.Do(() => Convoy.Drive(speed: 5));
        StepFor(5);
        // The truck goes back to the pool and is spawned again. Numbers and targets from its first
        // use must not hold up or displace the poses of the second.
        server.Do(() => Convoy.Remove());
        StepFor(0.2);
        Start(owner: 0);
        alice.Do(() => Convoy.Truck.Position = new Vector3(100, 0, 0));
        StepFor(0.3);
        Assert.Equal((100, 0), server.Get(() => Convoy.Place()));
        Assert.Equal((100, 0), bob.Get(() => Convoy.Place()));
    }

    [Fact]
    public void A_client_that_loses_a_truck_sees_it_stay_where_it_is()
    {
        Start(owner: 0);
        alice.Do(() => Convoy.Truck.Position = new Vector3(3, 0, 0));
        StepFor(0.5);
        // The server takes the truck back. Alice's copy, which led until now, becomes a follower
        // and must not slide to an older target.
        server.Do(() => NetServer.SetOwner(Convoy.Truck, null));
        StepFor(1);
        Assert.All([alice, server, bob], peer => Assert.Equal((3, 0), peer.Get(() => Convoy.Place())));
    }

    [Fact]
    public void A_parked_truck_that_is_pushed_on_the_server_alone_returns_to_its_owners_place()
    {
        Start(owner: 0);
        alice.Do(() => Convoy.Truck.Position = new Vector3(3, 0, 0));
        StepFor(0.5);
        // Alice's truck is parked, so nothing about her own pose changes; the server's copy has to
        // find its way back to the last place she gave.
        server.Do(() => Convoy.Truck.SetPose(new Vector3(5, 0, 1), Rotations.FromEuler(0, 30, 0)));
        StepFor(2);
        Assert.Equal((3, 0), server.Get(() => Convoy.Place()));
        Assert.Equal(0, server.Get(() => Rotations.ToEuler(Convoy.Truck.Rotation).Y), 0.5);
    }

    [Fact]
    public void No_client_misses_a_move_while_another_one_joins()
    {
        Start(owner: null);
        var carol = Add("carol");
        carol.Do(() => Convoy.Match.Join());
        // The last move is made right before the server shows Carol everything.
        StepUntil(() => server.Get(() =>
        {
            // Ends as soon as the third and newest connection is ready, before another move is
            // made. If showing Carol the truck used up the pending change, Alice and Bob would
            // never hear of the last move.
            if (NetServer.Connections is [.., { IsReady: true }] and { Count: 3 })
                return true;
            Convoy.Truck.Position += new Vector3(0, 0, 0.5f);
            return false;
        }));
        StepFor(1);
        var place = server.Get(() => Convoy.Place());
        Assert.All([alice, bob, carol], peer => Assert.Equal(place, peer.Get(() => Convoy.Place())));
    }

    [Fact]
    public void A_host_announces_once_that_the_numbering_starts_anew()
    {
        var host = Add("host");
        var guest = Add("guest");
        server.Do(() => GameLoop.Begin());
        host.Do(() => Convoy.Match.Serve(withClient: true));
        guest.Do(() => Convoy.Match.Join());
        StepFor(0.2);
        guest.Do(() => Convoy.ListenForNewNumbering());
        host.Do(() =>
        {
            Convoy.Spawn();
            // The host has a local connection of its own, so the single one that isn't local is
            // the guest.
            NetServer.SetOwner(Convoy.Truck, NetServer.Connections.Single(one => !one.IsLocal));
        });
        StepFor(1);
        // The listener writes "anew" into the complaints of its peer, so the list counts the
        // announcements.
        Assert.Equal(["anew"], guest.Complaints);
        Assert.Empty(host.Complaints);
    }

    /// <summary>
    /// A pose message (51) holds the object's id, the flag and number of its numbering, position,
    /// velocity and angles. A turret message (52) holds id, index of the part, position and angles,
    /// and 64 just the id. Low byte first, 0000C842 is 100, 0000C07F is not a number and 0000807F
    /// is infinity.
    /// </summary>
    [Theory]
    [InlineData(
        "somebody else's pose", false, 51, "01 01 00 0000C842 00000000 00000000",
        "HandleTransform object not owned by connection")]
    [InlineData(
        "somebody else's turret", false, 52, "01 00 0000C842 00000000 00000000 00000000 00000000 00000000",
        "HandleChildTransform netId:1 is not for")]
    [InlineData("somebody else's numbering", false, 64, "01", "HandleResetPackageSec netId:1 is not for")]
    [InlineData(
        "a pose that is no number", true, 51, "01 01 00 0000C07F 00000000 00000000" + Still + Still, "Dropped message 51")]
    [InlineData(
        "a velocity without end", true, 51, "01 01 00 0000C842 00000000 00000000 0000807F 00000000 00000000" + Still,
        "Dropped message 51")]
    [InlineData(
        "a turret turned by no number", true, 52, "01 00 0000C842 00000000 00000000 0000C07F 00000000 00000000",
        "Dropped message 52")]
    [InlineData("a pose cut short", true, 51, "01 01 00 0000C842 00000000 00000000 0000803F", "Dropped message 51")]
    [InlineData(
        "a part that isn't there", true, 52, "01 01 0000C842 00000000 00000000",
        "truck(Clone): HandleChildTransform childIndex invalid")]
    [InlineData(
        "a truck that isn't there", true, 51, "09 01 00 0000C842 00000000 00000000",
        "HandleTransform got transform data for object 9")]
    public void Forged_and_broken_messages_change_nothing(string what, bool isOwner, short id, string body, string complaint)
    {
        Start(owner: 0);
        var sender = isOwner ? alice : bob;
        // Bob listens in every case, even when he is the sender: a new numbering that the server
        // passed on would show among his complaints.
        var unheard = bob;
        unheard.Do(() => Convoy.ListenForNewNumbering());
        sender.Do(() => SmallMatch.Send(id, body));
        StepFor(0.5);
        Assert.True(Assert.Single(server.Complaints).StartsWith(complaint), what);
        Assert.Empty(unheard.Complaints);
        // The truck was spawned at zero with its turret at (0, 1, 0), so any accepted position
        // would show on some peer.
        Assert.All([alice, server, bob], peer => Assert.Equal(
            (Vector3.Zero, Vector3.UnitY), peer.Get(() => (Convoy.Truck.Position, Convoy.Turret.LocalPosition))));
    }

    /// <summary>
    /// Spawns the truck and waits until the clients have it. The owner is the index of a
    /// connection; with null the server keeps the truck.
    /// </summary>
    private void Start(int? owner)
    {
        server.Do(() => Convoy.Spawn(owner));
        StepFor(0.2);
    }

    private float SeenByBob() => bob.Get(() => Convoy.Truck.Position.Z);
}
