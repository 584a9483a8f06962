/*
 * Follows objects from a server that has no player of its own to its clients: how they appear,
 * change, get calls and go. The constructor only starts the server; a test first sets up the
 * network and then calls Join, which returns when its clients have caught up. Changes are made on
 * the server, time is stepped, and the clients' copies are read with Look, Heard or the tanks'
 * notes. Tanks are used again after their removal, while Crate stands for objects that are
 * destroyed.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests how the objects of a dedicated server appear on its clients.</summary>
public class SharedObjectTests : PeerWorld
{
    private static readonly Template Crate = new("networked crate", static crate => crate.Add<NetObject>());

    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public SharedObjectTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Match.Serve());
    }

    /// <summary>
    /// The second run has a slow network that loses a tenth of its traffic. Both runs expect the
    /// same result, since the test compares the state after two seconds of rest and not the way
    /// there.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.1, 0.05, 0.1)]
    public void Every_client_sees_an_object_appear_change_and_go_and_one_that_joins_late_sees_the_same(
        double delay, double jitter, double loss)
    {
        Network.Delay = delay;
        Network.Jitter = jitter;
        Network.Loss = loss;
        Join(alice, bob);
        server.Do(() => Match.Spawn("ann", new Vector3(1, 2, 3), turned: 90));
        StepFor(2);
        var shown = ("ann", 100, new Vector3(1, 2, 3), 90f, true);
        Assert.Equal([shown, shown], Look("ann", alice, bob));

        // Goes through 90, 80 and so on down to 10, the health that all clients must show
        // afterwards.
        for (var health = 90; health > 0; health -= 10)
        {
            server.Do(() => Tank.Require("ann").Health.Value = health);
            StepFor(0.11);
        }
        server.Do(() => Tank.Require("ann").Driver.Value = "ben");
        // Carol joins after the changes, so she can know the new driver and the health of 10 only
        // from the state that she gets on joining.
        var carol = Add("carol");
        Join(carol);
        StepFor(2);
        shown = ("ben", 10, new Vector3(1, 2, 3), 90f, true);
        Assert.Equal([shown, shown, shown], Look("ben", alice, bob, carol));

        var first = alice.Get(() => Tank.Require("ben").Object.Id);
        server.Do(() => Match.Remove("ben"));
        StepFor(2);
        // The removed tanks are inactive but can still be found by their driver, because Tank.Of
        // searches inactive objects too.
        Assert.Equal([false, false, false], Look("ben", alice, bob, carol).Select(tank => tank.IsActive));
        server.Do(() => Match.Spawn("cat", turned: 180));
        StepFor(2);
        // The health is still 10 and not the initial 100, because the server uses the old tank
        // again and nothing resets this field.
        shown = ("cat", 10, Vector3.Zero, 180f, true);
        Assert.Equal([shown, shown, shown], Look("cat", alice, bob, carol));
        Assert.Equal(first, alice.Get(() => Tank.Require("cat").Object.Id));
    }

    [Fact]
    public void Dirty_bits_belong_to_one_component_and_updates_keep_its_interval()
    {
        Join(alice);
        server.Do(() => Match.Spawn("ann"));
        StepFor(0.5);
        server.Do(() => Tank.Require("ann").Health.Value = 1);
        StepFor(0.5);
        // Health and the radio's Frequency both have dirty bit 2. If the components shared their
        // bits, the change of health would make the radio hear something.
        Assert.Equal("", alice.Get(() => Heard("ann")));

        for (var frequency = 1; frequency <= 60; frequency++)
        {
            server.Do(() => Tank.Require("ann").Object.Require<Radio>().Frequency.Value = frequency);
            Step();
        }
        StepFor(0.2);
        // The frequency changes in each of 60 steps, but an update leaves only in every sixth: 1,
        // 7, 13 and so on to 55. The next would have been due after the loop, and it carries the
        // last value, 60.
        Assert.Equal("1 7 13 19 25 31 37 43 49 55 60", alice.Get(() => Heard("ann")));
        // The health is still the tank's last note, so the radio's updates didn't run the tank's
        // hook again.
        Assert.Equal("health 100 to 1", alice.Get(() => Tank.Require("ann").Notes[^1]));
        // A server without a client of its own shows nothing, so it doesn't call the methods that show a changed value.
        Assert.DoesNotContain("health 100 to 1", server.Get(() => Tank.Require("ann").Notes.ToArray()));
    }

    [Fact]
    public void A_client_stores_the_state_of_an_object_before_it_starts()
    {
        Join(alice);
        server.Do(() => Match.Spawn("ann"));
        server.Do(() => Match.Spawn("ben"));
        StepFor(0.5);
        // Ben's tank was spawned second and didn't exist on alice's device yet when ann's started.
        Assert.Equal("enabled, client start of ann among ann, first frame", alice.Get(() => Tank.Require("ann").TakeNotes()));

        Join(bob);
        StepFor(0.5);
        // Bob joins when both tanks exist. Each start already sees both drivers, so the client
        // makes all objects and stores their state before it starts the first.
        Assert.Equal("enabled, client start of ann among ann+ben, first frame", bob.Get(() => Tank.Require("ann").TakeNotes()));
        Assert.Equal("enabled, client start of ben among ann+ben, first frame", bob.Get(() => Tank.Require("ben").TakeNotes()));

        // On every device, the object is found by the same id and has the same age.
        Assert.All([server, alice, bob], static peer => Assert.True(peer.Get(static () =>
        {
            var tank = Tank.Require("ann").Object.Require<NetObject>();
            return tank == NetObject.Find(tank.NetId) && tank.Age > 0.9f;
        })));
        // Bob got the tank at least half a second later than the server made it. Nearly equal ages
        // show that the age counts from the spawn on the server.
        Assert.Equal(
            server.Get(() => Tank.Require("ann").Object.Require<NetObject>().Age),
            bob.Get(() => Tank.Require("ann").Object.Require<NetObject>().Age),
            0.1f);

        server.Do(() => Match.Remove("ben"));
        StepFor(0.5);
        Assert.Equal("removed", bob.Get(() => Tank.Require("ben").TakeNotes()));
        Assert.DoesNotContain("removed", server.Get(() => Tank.Require("ben").TakeNotes()));
        server.Do(() => Match.Spawn("cat"));
        StepFor(0.5);
        // Bob's device uses ben's tank for cat. Its notes were emptied above, and "first frame"
        // doesn't come again, because the object had its first frame in its earlier life.
        Assert.Equal("enabled, client start of cat among ann+cat", bob.Get(() => Tank.Require("cat").TakeNotes()));
    }

    [Fact]
    public void An_object_without_a_pool_is_destroyed_with_that_of_the_server()
    {
        Join(alice);
        // Reading the field makes sure that the template is initialised in alice's world before
        // the server's message needs it.
        alice.Do(static () => Assert.NotEqual(Guid.Empty, Crate.AssetId));
        server.Do(static () => NetServer.Spawn(Crate.Place()));
        StepFor(0.5);
        Assert.Equal(1, alice.Get(CountObjects));
        server.Do(static () => NetServer.Objects[0].Object.Destroy());
        StepFor(0.5);
        Assert.Equal(0, alice.Get(CountObjects));

        // Counts inactive objects as well, so 0 means destroyed and not just switched off.
        static int CountObjects() => Scenes.FindAll<NetObject>(includeInactive: true).Count;
    }

    [Fact]
    public void A_client_that_destroys_an_object_itself_hears_no_more_of_it()
    {
        Join(alice);
        server.Do(static () => Match.Spawn("ann"));
        StepFor(0.5);
        // Only alice's copy goes. The server still has the tank and changes it below, which must
        // not lead to a complaint on her device.
        alice.Do(static () => Tank.Require("ann").Object.Destroy());
        StepFor(0.5);
        server.Do(static () => Tank.Require("ann").Health.Value = 1);
        StepFor(0.5);
        Assert.Equal(0, alice.Get(static () => NetClient.Objects.Count));
        Assert.Empty(alice.Complaints);
    }

    [Fact]
    public void An_object_that_is_made_for_a_client_obeys_it()
    {
        Join(alice);
        server.Do(static () =>
        {
            // The driver is set before the spawn and so belongs to the state that alice's copy
            // starts with. The connection passed to Spawn becomes the owner, without a player
            // being made.
            var tank = Tank.Template.Place();
            tank.Require<Tank>().Driver.Value = "ann";
            NetServer.Spawn(tank, NetServer.Connections[0]);
        });
        StepFor(0.5);
        Assert.Equal((false, true), (server.Get(IsOurs), alice.Get(IsOurs)));

        static bool IsOurs() => Tank.Require("ann").HasAuthority;
    }

    [Fact]
    public void Everything_arrives_in_the_order_it_was_sent_whatever_its_channel()
    {
        Network.Delay = 0.05;
        Network.Jitter = 0.2;
        Network.Loss = 0.2;
        Join(alice);
        // The handler must be there before the first number arrives. It looks up the greeter's
        // tank, so a number that overtook the spawn would fail.
        alice.Do(() =>
            Tank.NoteNumbers("greeter"));
        server.Do(() =>
        {
            Match.Spawn("greeter");
            Tank.Require("greeter").CallShout("first");
        });
        for (var number = 0; number < 200; number++)
        {
            server.Do(() =>
            {
                var message = NetWriter.Message(100);
                message.Write(number);
                // The channels go round as 4, 3, 2, 1, 0, so neighbouring messages never share
                // one.
                Broadcast.Send(message, channel: 4 - number % 5);
            });
            // Steps after every third number, so that several messages on different channels leave
            // together.
            if (number % 3 == 0)
                Step();
        }
        StepFor(5);
        Assert.Equal(
            [
                "enabled",
                "client start of greeter among greeter",
                "shout hello",
                "shout first",
                .. Enumerable.Range(0, 200).Select(n => $"{n}"),
            ],
            alice.Get(() => Tank.Require("greeter").Notes.Where(note => note != "first frame").ToArray()));
    }

    [Fact]
    public void What_an_object_says_as_it_joins_is_heard_each_time_that_it_is_used()
    {
        Join(alice);
        for (var use = 0; use < 2; use++)
        {
            server.Do(() => Match.Spawn("greeter"));
            StepFor(0.3);
            Assert.Equal(1, alice.Get(() => Tank.Require("greeter").Notes.Count(note => note == "shout hello")));
            // Without this, the second round would count the first round's greeting too and find
            // 2.
            alice.Do(() => Tank.Require("greeter").TakeNotes());
            server.Do(() => Match.Remove("greeter"));
            StepFor(0.3);
        }
    }

    [Fact]
    public void One_client_can_be_told_alone_what_the_others_know()
    {
        Network.Delay = 0.1;
        Join(alice, bob);
        server.Do(() => Match.Spawn("ann"));
        StepFor(1);
        server.Do(() =>
        {
            // Calls made inside the lambda go to this one connection; the call after it goes to
            // both clients.
            NetServer.TellOnly(NetServer.Connections[0], () => Tank.Require("ann").CallShout("old news"));
            Tank.Require("ann").CallShout("news");
        });
        StepFor(0.5);
        // Join starts both clients at once, so the first connection may be either of them. Sorting
        // makes the result independent of that.
        Assert.Equal(
            ["shout old news, shout news", "shout news"],
            new[] { alice, bob }.Select(static peer => peer.Get(
                () => string.Join(", ", Tank.Require("ann").Notes.Where(note => note.StartsWith("shout"))))).OrderDescending());
        Assert.Equal(0.1f, alice.Get(() => NetClient.Connection!.SecondsAway), 0.03f);
    }

    [Fact]
    public void An_inactive_object_still_gets_updates_and_calls()
    {
        Join(alice);
        server.Do(() => Match.Spawn("ann"));
        StepFor(0.5);
        alice.Do(() => Tank.Require("ann").Object.Active = false);
        server.Do(() =>
        {
            Tank.Require("ann").Object.Active = false;
            Tank.Require("ann").Health.Value = 1;
            Tank.Require("ann").CallShout("here");
        });
        StepFor(0.5);
        // The shout comes first although the health was set before it: a call is sent at once,
        // while a changed field waits for the next update.
        Assert.Equal(["shout here", "health 100 to 1"], alice.Get(() => Tank.Require("ann").Notes.TakeLast(2).ToArray()));
    }

    private static string Heard(string driver) => string.Join(' ', Tank.Require(driver).Object.Require<Radio>().Heard);

    private static (string Driver, int Health, Vector3 At, float Turned, bool IsActive)[] Look(
        string driver, params Peer[] peers) =>
        [.. peers.Select(peer => peer.Get(() =>
        {
            var tank = Tank.Require(driver);
            // Rounding removes the small error of the conversion from a rotation, so that tests
            // can compare with exactly 90 or 180.
            var turned = MathF.Round(Rotations.ToEuler(tank.Rotation).Y, 3);
            return (tank.Driver.Value, tank.Health.Value, tank.Position, turned, tank.Object.Active);
        }))];

    private void Join(params Peer[] peers)
    {
        foreach (var peer in peers)
            peer.Do(() => Match.Join());
        // Waits for the peers together, after all have begun to join, so it doesn't fix the order
        // of their connections.
        StepUntil(() => peers.All(peer => peer.Get(() => Match.News == "caught up")));
    }
}
