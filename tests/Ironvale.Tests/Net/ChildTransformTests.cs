/*
 * Checks that a truck and its turret look the same on all devices of a match, which are simulated
 * in one test. Do and Get run code of Convoy as one peer, and Step lets time pass for the messages
 * between them. The constructor sets up a server with a truck and Alice as the first client; tests
 * that need a second client add Bob. One test leaves the network aside and checks how turret parts
 * are numbered.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Peers;

namespace Ironvale.Tests.Net;

public class ChildTransformTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public ChildTransformTests()
    {
        server = Add("server");
        alice = Add("alice");
        // The order matters: the server has to listen before Alice joins, and the truck is spawned
        // when she is there.
        server.Do(() => Convoy.Match.Serve());
        alice.Do(() => Convoy.Match.Join());
        StepFor(0.1);
        server.Do(() => Convoy.Spawn());
        StepFor(0.2);
    }

    [Fact]
    public void Other_peers_see_a_turret_cover_half_of_its_way_in_each_step()
    {
        server.Do(() => Convoy.Turret.LocalPosition = new Vector3(1, 1, 0));
        var seen = new List<float> { 0 };
        for (var i = 0; i < 30; i++)
        {
            Step();
            var x = alice.Get(() => Convoy.Turret.LocalPosition.X);
            // Only changes are noted, as several steps may pass without a new position. With the
            // target at 1, half of the remaining way each time gives 0.5, 0.75 and 0.875.
            if (x != seen[^1])
                seen.Add(x);
        }
        Assert.Equal([0, 0.5f, 0.75f, 0.875f], seen.Take(4));
    }

    [Theory]
    [InlineData(0.03f, 0)] // a movement is sent if its square is above 0.001; here it is 0.0009
    [InlineData(0.04f, 0.04f)]
    public void A_turret_that_hardly_moves_sends_no_message(float way, float seen)
    {
        // The turret starts at (0, 1, 0), so only X changes. The square of 0.04 is 0.0016, which
        // is enough to be sent.
        server.Do(() => Convoy.Turret.LocalPosition = new Vector3(way, 1, 0));
        StepFor(0.6);
        Assert.Equal(seen, alice.Get(() => Convoy.Turret.LocalPosition.X), 0.0001f);
    }

    [Fact]
    public void All_peers_agree_on_a_truck_and_its_turret_after_quick_changes_of_their_owner()
    {
        Network.Delay = 0.1;
        var bob = Add("bob");
        bob.Do(() => Convoy.Match.Join());
        StepFor(1);
        alice.Do(() => Convoy.Drive(speed: 20));
        // Clients count in the order of joining: 0 is Alice, 1 is Bob. The second change follows
        // after 0.05, half of the network's delay.
        server.Do(() => Convoy.GiveTo(0));
        StepFor(0.05);
        server.Do(() => Convoy.GiveTo(1));
        // When Alice's client hears that it controls the truck, the truck belongs to Bob already. Bob neither drives nor aims, so
        // that no movement of his covers up what Alice's client has changed.
        for (var i = 0; i < 30; i++)
        {
            Step();
            // Aim does nothing without authority, so it is tried in each step to hit the short
            // time in which Alice believes she has it. Each success turns the turret by 600 / 60 =
            // 10 degrees.
            alice.Do(() => Convoy.Aim(600));
        }
        // Without this the test could pass although Alice never turned the turret.
        Assert.True(alice.Get(() => Convoy.HasAimed));
        StepFor(2);
        // Angle rounds to whole degrees and Place to centimetres, which makes an exact comparison
        // possible.
        var angle = server.Get(() => Convoy.Angle());
        Assert.Equal((angle, angle), (alice.Get(() => Convoy.Angle()), bob.Get(() => Convoy.Angle())));
        var place = server.Get(() => Convoy.Place());
        Assert.Equal((place, place), (alice.Get(() => Convoy.Place()), bob.Get(() => Convoy.Place())));
    }

    [Fact]
    public void All_peers_agree_on_truck_and_turret_however_long_one_of_them_steered_and_aimed()
    {
        var bob = Add("bob");
        bob.Do(() => Convoy.Match.Join());
        StepFor(1);
        Peer[] all = [server, alice, bob];
        for (var round = 0; round < 30; round++)
        {
            // The round is the seed, so a failure that names its round can be repeated.
            var random = new Random(round);
            // The delay is 0, 0.06 or 0.12, the jitter a third of it, and the loss 0, 5 or 10
            // percent.
            Network.Delay = random.Next(3) * 0.06;
            Network.Jitter = Network.Delay / 3;
            Network.Loss = random.Next(3) * 0.05;
            for (var changes = random.Next(2, 7); changes > 0; changes--)
            {
                // 0 and 1 give the truck to a client, 2 gives it back to the server.
                int? owner = random.Next(3) is < 2 and var client ? client : null;
                server.Do(() => Convoy.GiveTo(owner));
                var speed = random.Next(2) * 8;
                // All peers get the same orders, but only the one with authority moves the truck.
                // So it drives on whoever owns it.
                foreach (var peer in all)
                    peer.Do(() => Convoy.Drive(speed, speed * 5));
                var aims = random.Next(4) > 0;
                for (var steps = random.Next(1, 25); steps > 0; steps--)
                {
                    Step();
                    foreach (var peer in all)
                        peer.Do(() => Convoy.Aim(aims ? 500 : 0));
                }
            }
            foreach (var peer in all)
                peer.Do(() => Convoy.Drive(0));
            // Everything stands still now, so the last messages can arrive before the poses are
            // compared.
            StepFor(3);
            var truth = server.Get(() => Convoy.Pose());
            Assert.All(
                all, peer => Assert.True(Vector3.Distance(truth, peer.Get(() => Convoy.Pose())) < 0.05f, $"Round {round}"));
        }
    }

    [Fact]
    public void Parts_are_numbered_in_their_order_and_only_parts_are_accepted() => server.Do(() =>
    {
        var tank = new SceneObject("tank");
        tank.Add<NetObject>();
        tank.Add<KvoNetworkTransform>();
        var parts = Enumerable.Range(0, 3).Select(_ => tank.Add<KvoNetworkTransformChild>()).ToList();
        // The gun is a grandchild of the tank, so parts need not be its direct children.
        var gun = new SceneObject("gun", new SceneObject("turret", tank));
        foreach (var part in parts)
            part.target = gun;
        Assert.Equal([0u, 1, 2], parts.Select(static part => part.childIndex));

        var elsewhere = new SceneObject("wheel", new SceneObject("cart"));
        // Neither the tank itself nor an object of another tree is a part; both leave the target
        // null and the index at its maximum.
        foreach (var wrong in (SceneObject[])[tank, elsewhere])
        {
            parts[1].target = wrong;
            Assert.Equal((null, uint.MaxValue), (parts[1].target, parts[1].childIndex));
        }
        // Losing part 1 does not move the others up.
        Assert.Equal((gun, 2u), (parts[2].target, parts[2].childIndex));
    });
}
