/*
 * Runs a small match with a server and two clients as separate peers, and checks how coins burst
 * from a wreck, roll, come to rest, get collected and vanish. The constructor joins both clients
 * and gives each 20 coins. The tests then take turns between running code on one peer with Do or
 * Get and advancing time with StepFor or StepUntil, because news needs time to cross the network.
 * Objects belong to the peer that holds them, so a shower or tank is passed between peers as its
 * network id and looked up again there. The tests about rolling build their own scenery and read
 * coin positions on the server.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Items;

/// <summary>Coins that a tank loses when it is destroyed.</summary>
public class CoinTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public CoinTests()
    {
        // A change on one peer can't be seen on another until time has moved past this delay, so
        // the tests step before they look elsewhere.
        Network.Delay = 0.05;
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(static () => Playground.Match.Serve());
        foreach (var peer in new[] { alice, bob })
        {
            peer.Do(static () => Playground.Match.Join());
            // The client must have its player before it earns anything. The 20 coins are the
            // balance that the later sums start from.
            StepUntil(() => peer.Get(static () => NetClient.Connection!.Players.Count == 1));
            peer.Do(static () => Playground.Earn(20));
        }
        server.Do(static () => Playground.ListTanks());
    }

    [Fact]
    public void A_destroyed_tank_bursts_into_coins_that_fly_alike_on_every_peer_and_go_to_the_player_who_drives_over_them()
    {
        var own = alice.Get(static () => Playground.OwnId);
        server.Do(() => Playground.Find<HealthCustom>(own)!.StartSelfDestory(0));
        StepUntil(() => bob.Get(static () => Scenes.FindFirst<CoinParty>() is not null));
        // The loss is read from Alice's balance and not from the shower, so the two can be checked
        // against each other: if she has 13 left, 7 coins must lie on the ground.
        var lost = 20 - alice.Get(static () => Playground.Coins);
        Assert.InRange(lost, 5, 10);
        var shower = bob.Get(static () => Scenes.FindFirst<CoinParty>()!.NetId);
        StepFor(1.2);

        var lying = server.Get(() => Playground.Lying(shower));
        Assert.Equal(lost, lying.Length);
        // The arrays are compared entry by entry, so the peers must agree on the order of the
        // coins as well as on their number.
        Assert.Equal(lying, alice.Get(() => Playground.Lying(shower)));
        Assert.Equal(lying, bob.Get(() => Playground.Lying(shower)));

        // Index 2 exists because at least five coins were lost.
        var taken = lying[2].Slot;
        // Bob looks the coin up in his own copy of the shower. The slot that the server reported
        // is also the index of the particle there.
        bob.Do(() => Playground.Own.Position = Playground.Find<CoinParty>(shower)!.m_coinSystem.Particles[taken].Position);
        StepFor(0.1);
        // Bob leaves at once so that he picks up nothing more while the news travels. Otherwise
        // the peers could be compared in the middle of a change.
        bob.Do(static () => Playground.Own.Position = new(500, 0, 0));
        StepFor(0.2);
        var left = server.Get(() => Playground.Lying(shower).Select(static one => one.Slot).ToArray());
        Assert.DoesNotContain(taken, left);
        // Bob may have touched neighbouring coins too, so his gain is the number that is missing:
        // with 7 lost and 5 left he must have 22.
        Assert.Equal(20 + lost - left.Length, bob.Get(static () => Playground.Coins));
        Assert.Equal(left, alice.Get(() => Playground.Lying(shower).Select(static one => one.Slot).ToArray()));

        // Alice is dead and can't take any coins. Those that nobody takes disappear in the end.
        Assert.Equal(20 - lost, alice.Get(static () => Playground.Coins));
        StepFor(24.5);
        Assert.True(bob.Get(() => NetObject.Find(shower) is null));
    }

    [Fact]
    public void Coins_of_a_victory_come_to_the_victor_from_nine_metres_and_to_others_only_when_they_drive_near()
    {
        var place = new Vector3(200, 0, 0);
        // Both players stand nine metres from the wreck on opposite sides, so distance can't
        // explain why one of them gets the coins.
        alice.Do(() => Playground.Own.Position = place - new Vector3(9, 0, 0));
        bob.Do(() => Playground.Own.Position = place + new Vector3(9, 0, 0));
        StepFor(0.5);
        var victor = bob.Get(static () => Playground.OwnId);
        server.Do(() => Rover.Place(place).Require<HealthCustom>()
            .TakeDamage(1000, NetObject.Find(victor)!.Object, Weapon.TankShell));
        StepFor(0.8);
        // Bob started with 20, so this range means that the five to ten coins of the wreck have
        // reached him.
        Assert.InRange(bob.Get(static () => Playground.Coins), 25, 30);
        Assert.Equal(20, alice.Get(static () => Playground.Coins));
    }

    [Fact]
    public void Coins_that_roll_onto_a_step_in_front_of_a_wall_lie_on_it()
    {
        const float step = 0.45f;
        var shower = server.Get(() =>
        {
            Block(GameLayers.Ground, new(0, -0.5f, 0), new(30, 1, 30));
            // Four turns of 90 degrees make a square ring. For side 0 the direction is +Z: the
            // step covers z from 3.3 to 4.3 with its top at 0.45, since half of its height is
            // below the floor, and the wall covers z from 4.6 to 5.6.
            for (var side = 0; side < 4; side++)
            {
                var way = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, side * 90, 0));
                var across = new Vector3(MathF.Abs(way.Z), 0, MathF.Abs(way.X)) * 12 + Vector3.Abs(way);
                Block(GameLayers.Ground, way * 3.8f, across + Vector3.UnitY * (step * 2));
                Block(GameLayers.Environment, way * 5.1f, across + Vector3.UnitY * 4);
            }
            return Playground.Place(
                CoinShower.Template, Vector3.Zero, static one => one.Require<CoinParty>().AvaliableCoins = 40);
        });
        server.Do(() => Playground.Find<CoinParty>(shower)!.StartEmiter());
        StepFor(7);
        // The larger of |X| and |Z| is the distance from the middle of a square ring. The range
        // begins just behind the front edge of the step at 3.3, so coins in front of it don't
        // count.
        var heights = PlacesIn(shower).Where(static at => MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Z)) is > 3.4f and < 5)
            .Select(static at => at.Y).ToArray();
        // The check of the heights would also pass for an empty array, so enough coins must have
        // arrived first.
        Assert.True(heights.Length > 5, $"Only {heights.Length} coins reached the step.");
        Assert.All(heights, static height => Assert.True(height >= step, $"A coin lies at {height}."));
    }

    [Fact]
    public void Coins_roll_over_a_hump_and_get_into_neither_the_bridge_above_them_nor_the_wall_beside_them()
    {
        const float hump = 0.4f;
        var shower = server.Get(() =>
        {
            // The floor ends at height 0 and the hump rises to 0.4 between x 3.5 and 6.5. The wall
            // ends at x -0.5 and the underside of the bridge is at 2, which gives the limits
            // checked below.
            Block(GameLayers.Ground, new(0, -0.5f, 0), new(60, 1, 60));
            Block(GameLayers.Ground, new(5, 0, 0), new(3, hump * 2, 60));
            Block(GameLayers.Environment, new(-2.5f, 2, 0), new(4, 4, 60));
            Block(GameLayers.Ground, new(0, 2.5f, 0), new(60, 1, 60));
            return Playground.Place(
                CoinShower.Template, Vector3.Zero, static one => one.Require<CoinParty>().AvaliableCoins = 40);
        });
        server.Do(() => Playground.Find<CoinParty>(shower)!.StartEmiter());
        var onHump = 0;
        for (var i = 0; i < 40; i++)
        {
            StepFor(0.1);
            foreach (var at in PlacesIn(shower))
            {
                Assert.True(at is { X: > -0.5f, Y: < 2 }, $"A coin is in the wall or the bridge at {at}.");
                // Half a metre at both edges of the hump is left out, because a coin may still be
                // climbing or falling there.
                if (at.X is < 4 or > 6)
                    continue;
                // A coin is counted again in each sample, so this is a number of sightings and not
                // of coins.
                onHump++;
                Assert.True(at.Y > hump, $"A coin is in the hump at {at}.");
            }
        }
        Assert.True(onHump > 20, $"Coins were seen on the hump only {onHump} times.");
    }

    [Fact]
    public void Each_death_is_paid_once()
    {
        var own = alice.Get(static () => Playground.OwnId);
        server.Do(() => Playground.Find<HealthCustom>(own)!.StartSelfDestory(0));
        StepFor(0.3);
        // Repeats the report of Alice's death with ten coins (0A) after the real one had time to
        // arrive. A second shower would make the count 2.
        alice.Do(() => SmallMatch.Send(62, own.ToString("X2") + "0A"));
        StepFor(0.3);
        Assert.Equal(1, server.Get(static () => Scenes.FindAll<CoinParty>().Count));
    }

    /// <summary>
    /// A rover, the vehicle of these tests, drops five to ten coins. The server takes the number only from the client of the
    /// rover's player, and ignores a number that can't be right.
    /// </summary>
    [Theory]
    [InlineData(true, "FF", 5, 10)]
    [InlineData(false, "0A", 0, 0)]
    public void The_server_believes_no_client_that_lets_a_wreck_drop_too_many_coins_or_those_of_another_player(
        bool isOwn, string count, int least, int most)
    {
        var wreck = alice.Get(static () => Playground.OwnId);
        // Without her cable Alice's own report can't reach the server, so any coins would have to
        // come from Bob's message about her wreck.
        if (!isOwn)
            alice.Cable.Pull();
        server.Do(() => Playground.Find<HealthCustom>(wreck)!.StartSelfDestory(0));
        (isOwn ? alice : bob).Do(() => SmallMatch.Send(62, wreck.ToString("X2") + count));
        StepFor(0.5);
        // The sum also catches a second shower, and is 0 if there is none.
        Assert.InRange(
            server.Get(static () => Scenes.FindAll<CoinParty>().Sum(static shower => shower.AvaliableCoins)), least, most);
    }

    [Theory]
    [InlineData(7, 10, 7, 10)]
    [InlineData(30, 10, 11, 30)]
    [InlineData(0, 10, 11, 10)]
    public void Ten_coins_come_out_each_second_until_none_is_left(byte coins, int seconds, int afterOneSecond, float lifetime)
    {
        // The cases cover a stock that runs out within a second (7), one that outlasts it (30),
        // and 0, which is expected not to limit the flow. Eleven coins are one at the start and
        // ten more at steps of 0.1 seconds. The expected lifetime is the greater of the 10 set
        // here and the number of coins.
        var shower = server.Get(() =>
            Playground.Place(CoinShower.Template, Vector3.Zero, one =>
            {
                one.Require<CoinParty>().AvaliableCoins = coins;
                one.Require<CoinParty>().m_emissionRate = 10;
                one.Require<CoinParty>().m_maxLifetime = 10;
            }));
        // Like a reused shower, this one has let coins out before it is started. They don't count any more after the start.
        StepFor(seconds);
        server.Do(() => Playground.Find<CoinParty>(shower)!.StartEmiter());
        StepFor(1.04);
        Assert.Equal(
            (afterOneSecond, lifetime),
            server.Get(() => (Playground.Lying(shower).Length, Playground.Find<CoinParty>(shower)!.maxLifeTime)));
    }

    private Vector3[] PlacesIn(uint shower) => server.Get(() =>
        Playground.Find<CoinParty>(shower)!.m_coinSystem.Particles.ToArray()
            .Select(static coin => coin.Position).Where(static at => at.Y > -100).ToArray());

    /// <summary>
    /// The box is centred on the given place, so its top is half its height above that: a height of
    /// 1 at -0.5 ends at 0. It must be called inside a peer's Do or Get to build in that peer's
    /// scene.
    /// </summary>
    private static void Block(int layer, Vector3 at, Vector3 size) =>
        new SceneObject("block") { Layer = layer, Position = at }.Add(new BoxCollider { Size = size });
}
