/*
 * Simulates a server and two clients in one test and checks what each of them ends up with. The
 * constructor lets Alice and Bob join in turn and spawns four guns. The tests then run code on a
 * peer with Do, let time pass with StepFor so that messages arrive, and read the outcome from a
 * peer with Get. The tests about forged messages send raw bytes from Alice and look at the
 * server's state, while the others use the methods of the game itself.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat;

/// <summary>How a fight looks over a bad connection, and what cheating clients achieve.</summary>
public class SkirmishTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    /// <summary>
    /// The order matters to all tests: the net ids in their messages follow from the order of
    /// spawning, and the owners from the order of joining. Alice joins first and so is owner 0, Bob
    /// is owner 1.
    /// </summary>
    public SkirmishTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Skirmish.Match.Serve());
        alice.Do(() => Skirmish.Match.Join());
        StepFor(0.2);
        bob.Do(() => Skirmish.Match.Join());
        StepFor(0.2);
        // Alice's gun has the net id 1, Bob's 2, and the server's own are 3 and 4.
        server.Do(() =>
        {
            // The guns stand on the corners of a square with sides of 14. For example, i = 2 gives
            // the place (0, 0, 14) and no client as owner, which leaves the gun to the server.
            for (var i = 0; i < 4; i++)
                SmallMatch.Spawn(Skirmish.Fighter, new Vector3(i % 2 * 14, 0, i / 2 * 14), i < 2 ? i : null);
        });
        StepFor(0.3);
    }

    private Peer[] Everybody => [server, alice, bob];

    [Fact]
    public void All_peers_agree_on_every_death()
    {
        // The connection gets bad only now, when both clients have joined and the guns are there.
        Network.Delay = 0.08;
        Network.Jitter = 0.04;
        Network.Loss = 0.1;
        // Watching starts before the first shot, since a death that happens earlier would be
        // missing from that peer's list. A revived fighter is the same object, so its later deaths
        // are noted too.
        foreach (var peer in Everybody)
            peer.Do(() => Skirmish.WatchDeaths());
        // These are 30 seconds of fighting. Each round gives new targets to guns that have none
        // and lets the server revive the dead.
        for (var i = 0; i < 100; i++)
        {
            foreach (var peer in Everybody)
                peer.Do(() => Skirmish.Fight());
            StepFor(0.3);
        }
        // Nobody gets a new order now, and deaths that are still on their way can arrive before
        // the lists are compared.
        StepFor(3);
        var deaths = server.Get(() => Skirmish.Deaths);
        // The lists are compared as text, so the peers must agree on victim, killer, weapon and
        // order.
        Assert.All(Everybody, peer => Assert.Equal(deaths, peer.Get(() => Skirmish.Deaths)));
        // Equal lists could also be empty. Each gun must therefore have died and killed at least
        // once.
        foreach (var victim in (int[])[1, 2, 3, 4])
            Assert.Contains($"{victim} by ", deaths);
        foreach (var killer in (int[])[1, 2, 3, 4])
            Assert.Contains($" by {killer} with TankShell", deaths);
    }

    [Fact]
    public void Every_client_sees_the_missiles_on_a_launcher_also_one_that_joins_late()
    {
        Network.Delay = 0.05;
        // The fighters took the net ids 1 to 4, so the launcher gets 5.
        server.Do(() => SmallMatch.Spawn(Skirmish.Launcher, new Vector3(50, 0, 50), owner: 0));
        StepFor(1);
        // Carol joins when the missiles are already on their posts, so she can know of them only
        // from what a newcomer is told.
        var carol = Add("carol");
        carol.Do(() => Skirmish.Match.Join());
        StepFor(0.5);
        var all = Everybody.Append(carol).ToList();
        Assert.All(all, peer => Assert.Equal("2.00 2.00 2.00", peer.Get(() => Skirmish.Mounted(5))));
        // One of three visible missiles leaves, so two heights remain in the text.
        alice.Do(() => Skirmish.Get<Shooting>(5).ImediateFire());
        StepFor(0.6);
        Assert.All(all, peer => Assert.Equal("2.00 2.00", peer.Get(() => Skirmish.Mounted(5))));
        // The one shot must be a single missile in flight on each peer, also on the one that fired
        // it.
        Assert.All(all, peer =>
            Assert.Equal(1, peer.Get(() => Scenes.FindAll<Trajectory>().Count(one => one.laucherDeltaTime > 0))));

        // Alice's launcher has five missiles and shows at most three of them. She has fired three at the end, so two are left.
        for (var i = 0; i < 2; i++)
        {
            alice.Do(() => Skirmish.Get<Shooting>(5).ImediateFire());
            StepFor(0.6);
        }
        // This leaves time for the posts to be loaded again after the last shot.
        StepFor(1.5);
        Assert.All(all, peer => Assert.Equal("2.00 2.00", peer.Get(() => Skirmish.Mounted(5))));
    }

    /// <summary>The explosive is close to Alice's gun and has the net id 5.</summary>
    [Theory]
    [InlineData("alice says that hers was hit", "05 01", true)]
    [InlineData("alice says that Bob's was hit", "05 02", false)]
    [InlineData("alice says that the server's was hit", "05 03", false)]
    [InlineData("alice names what isn't there", "63 01", false)]
    [InlineData("alice names what isn't explosive", "02 01", false)]
    [InlineData("alice is cut short", "05", false)]
    public void Only_the_owner_of_a_vehicle_can_report_that_it_was_hit(string what, string message, bool goesOff)
    {
        // Alice's gun stands at the origin, 3 below the shell. Bob's is 14 away, so the explosion
        // must not reach it.
        server.Do(() => SmallMatch.Spawn(Arsenal.Shell, new Vector3(0, 3, 0)).Require<Explosion>().ActivateWeapon());
        // The first byte names the explosive and the second the vehicle that was hit. They are
        // hexadecimal: 63 is 99, which no object has.
        alice.Do(() => SmallMatch.Send(58, message));
        StepFor(0.2);
        Assert.True(goesOff == server.Get(() => Skirmish.Get<Explosion>(5).exploded), what);
        // The explosion takes 60 of 100 from Alice's gun. A refused report leaves it whole.
        Assert.Equal(goesOff ? 40 : 100, server.Get(() => Skirmish.Get<HealthCustom>(1).currentHealth));
        Assert.Equal(100, server.Get(() => Skirmish.Get<HealthCustom>(2).currentHealth));
    }

    /// <summary>The victim has the net id 5. Momentum and damage are half floats, with the low byte first: 0049 is 10.</summary>
    [Theory]
    [InlineData("alice ran him over", "05 01 0000 0000 0070 0049", 90)]
    [InlineData("alice says that Bob did", "05 02 0000 0000 0070 0049", 100)]
    [InlineData("alice healed him", "05 01 0000 0000 0070 00C9", 100)]
    [InlineData("alice sends no number", "05 01 0000 0000 0070 007E", 100)]
    [InlineData("alice sends an endless one", "05 01 0000 0000 0070 007C", 100)]
    [InlineData("alice ran over a tank", "02 01 0000 0000 0070 0049", 100)]
    public void Only_the_driver_can_report_that_a_vehicle_ran_its_victim_over(string what, string message, float left)
    {
        server.Do(() => SmallMatch.Spawn(Skirmish.Pedestrian));
        // The message names the victim, the vehicle, three numbers of momentum and the damage.
        // 0070 is 8192, 00C9 is -10, 007E is NaN and 007C is infinity. Only the first case may
        // lower the health, from 100 to 90.
        alice.Do(() => SmallMatch.Send(56, message, channel: 4));
        StepFor(0.2);
        Assert.True(left == server.Get(() => Skirmish.Get<HealthCustom>(5).currentHealth), what);
        // In the last case Bob's gun is the named victim, so its health has to be checked as well.
        Assert.Equal(100, server.Get(() => Skirmish.Get<HealthCustom>(2).currentHealth));
    }

    [Fact]
    public void The_servers_own_vehicles_run_over_a_clients_soldiers()
    {
        server.Do(() =>
        {
            var car = Skirmish.Get<Shooting>(3).Object;
            // The car's speed makes the impact. The pedestrian appears right at the car's place,
            // so the two touch without any driving.
            car.Require<Body>().Velocity = Vector3.UnitX * 10;
            SmallMatch.Spawn(Skirmish.Pedestrian, car.Position, owner: 0);
        });
        StepFor(0.3);
        // Alice owns the victim but the server owns the car, and both must know of the same loss
        // of 9.
        Assert.Equal(
            (91, 91),
            (server.Get(() => Skirmish.Get<HealthCustom>(5).currentHealth),
                alice.Get(() => Skirmish.Get<HealthCustom>(5).currentHealth)));
    }

    /// <summary>
    /// The arguments are the gun's net id, the shot's force, direction and start, whether there is a target, and the target's
    /// place and net id.
    /// </summary>
    [Theory]
    [InlineData(
        "alice fires",
        "01 F94010 00000000 00000000 0000803F 00000000 00004040 00000000 00 00000000 00000000 00000000 FBFFFFFFFF",
        1)]
    [InlineData(
        "alice fires Bob's gun",
        "02 F94010 00000000 00000000 0000803F 00000000 00004040 00000000 00 00000000 00000000 00000000 FBFFFFFFFF",
        0)]
    [InlineData(
        "alice fires with endless force",
        "01 F97310 00000000 00000000 0000803F 00000000 00004040 00000000 00 00000000 00000000 00000000 FBFFFFFFFF",
        0)]
    [InlineData(
        "alice fires nowhere",
        "01 F94010 0000C07F 00000000 0000803F 00000000 00004040 00000000 00 00000000 00000000 00000000 FBFFFFFFFF",
        0)]
    public void Only_the_owner_can_fire_a_gun_and_only_with_real_numbers(string what, string arguments, int shots)
    {
        // The direction and the start are floats of four bytes, with the low byte first. 0000803F
        // is 1 and 00004040 is 3, so the shot starts 3 above the origin and goes along the z axis.
        // 0000C07F is NaN.
        alice.Do(() => SmallMatch.Send(5, "FB 126A8F89" + arguments, channel: 4));
        StepFor(0.2);
        Assert.True(shots == server.Get(() => Scenes.FindAll<Trajectory>().Count), what);
    }

    /// <summary>
    /// The arguments are the kind of mine and the upgrades of its range and its explosion. The test adds what is the same in all
    /// cases.
    /// </summary>
    [Theory]
    [InlineData("a mine", "01000000 F92F10 00", 1)]
    [InlineData("a mine without end", "01000000 F97310 00", 0)]
    [InlineData("something unheard of", "63000000 00 00", 0)]
    [InlineData("something that isn't laid", "08000000 00 00", 0)]
    public void A_client_can_lay_only_kinds_of_mines_that_exist(string what, string arguments, int laid)
    {
        // The byte 01 is the net id of Alice's own gun, so ownership is no reason to refuse any
        // case. The kind is an integer with the low byte first: 63000000 is 99 and 08000000 is 8.
        alice.Do(() => SmallMatch.Send(
            5, "FB3EFA4C66 01" + arguments + "0000A040 00000000 00000000 00000000 00000000 00000000 0000803F", channel: 4));
        StepFor(0.2);
        Assert.True(laid == server.Get(() => Scenes.FindAll<Explosion>().Count), what);
    }

    [Fact]
    public void A_client_launches_drones_for_its_own_vehicle_only()
    {
        // The request is sent through Alice's gun but names Bob's as the owner of the drone.
        alice.Do(() => Skirmish.LaunchDrone(owner: 2));
        StepFor(0.2);
        // The drone's template is the pedestrian, which has an ImpactDamage. No fighter has one,
        // so this counts the drones.
        Assert.Equal(0, server.Get(() => Scenes.FindAll<ImpactDamage>().Count));
        // The same request with the right owner succeeds, which shows that the first was refused
        // for its owner and not for its form.
        alice.Do(() => Skirmish.LaunchDrone(owner: 1));
        StepFor(0.2);
        Assert.Equal(1, server.Get(() => Scenes.FindAll<ImpactDamage>().Count));
    }

    [Fact]
    public void The_server_takes_upgrades_from_their_owner_alone()
    {
        alice.Do(() =>
        {
            // Alice changes her own copies of both guns first, then asks the server to take over
            // the values.
            var own = Skirmish.Get<HealthCustom>(1);
            var other = Skirmish.Get<HealthCustom>(2);
            own.armor = 20;
            own.addOnArmor = 0.5f;
            other.armor = 99;
            own.SendAddOnToServer();
            other.SendAddOnToServer();
            own.CallCmdSetShieldLevel(NetworkUtil.Compress(30));
            // NaN comes after the good value, so it would replace the 30 if the server accepted
            // it.
            own.CallCmdSetShieldLevel(NetworkUtil.Compress(float.NaN));
            Skirmish.Get<Shooting>(1).addFiresPerSecond = 0.25f;
            Skirmish.Get<Shooting>(1).SendAddOnToServer();
        });
        StepFor(0.5);
        // Bob's armour stays 0 on the server, although Alice sent 99 for it.
        Assert.Equal((20, 0.5f, 30, 0), server.Get(() =>
            (Skirmish.Get<HealthCustom>(1).armor, Skirmish.Get<HealthCustom>(1).addOnArmor,
                Skirmish.Get<HealthCustom>(1).shieldLevel, Skirmish.Get<HealthCustom>(2).armor)));
        Assert.Equal(0.25f, server.Get(() => Skirmish.Get<Shooting>(1).addFiresPerSecond));
        // Bob can have the shield level only through the server.
        Assert.Equal(30, bob.Get(() => Skirmish.Get<HealthCustom>(1).shieldLevel));
    }
}
