/*
 * The host and a remote client, Alice, are connected before each test. On the host, server and
 * client share one object per tank, so hooks and calls must run once there, while Alice gets the
 * same through messages. The tests read Tank.TakeNotes, which empties the notes, both within the
 * step that makes a change and after more time has passed. The first reading shows what happened
 * at once, the second what came later or twice.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests a host, which is a server whose process also has a client.</summary>
public class HostTests : PeerWorld
{
    private readonly Peer host;
    private readonly Peer alice;

    public HostTests()
    {
        host = Add("host");
        alice = Add("alice");
        host.Do(() => Match.Serve(withClient: true));
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
    }

    [Fact]
    public void A_host_has_one_object_whose_hooks_run_once_and_inside_the_assignment()
    {
        // Taking the notes right after the assignment proves that the health hook ran inside it
        // and not in a later step.
        var notes = host.Get(() =>
        {
            Match.Spawn("ann");
            var tank = Tank.Require("ann");
            tank.Health.Value = 90;
            return tank.TakeNotes();
        });
        Assert.Equal("enabled, server start, client start of ann among ann, authority gained, health 100 to 90", notes);

        StepFor(0.5);
        // The client half must not create a tank of its own: one Tank exists, and the only later
        // note is its first frame.
        Assert.Equal(("first frame", 1), host.Get(() => (Tank.Require("ann").TakeNotes(), Scenes.FindAll<Tank>(true).Count)));
        Assert.Equal(90, alice.Get(() => Tank.Require("ann").Health.Value));
    }

    [Fact]
    public void A_host_has_a_player_of_its_own_and_may_leave_the_match_to_the_others()
    {
        host.Do(static () => Match.Play("ann"));
        StepFor(0.5);
        Assert.Equal((1, true), host.Get(static () => (NetClient.Connection!.Players.Count, Tank.Require("ann").IsLocalPlayer)));
        host.Do(static () => Match.Leave());
        StepFor(0.5);
        // The remaining connection is Alice's. Leaving ends the host's own client but not the
        // server.
        Assert.Equal((1, true, false), host.Get(static () =>
            (NetServer.Connections.Count, NetServer.IsActive, NetServer.HasLocalClient)));
        Assert.True(alice.Get(static () => NetClient.IsConnected));
    }

    [Fact]
    public void Calls_that_concern_the_host_run_at_once_and_the_others_get_a_message()
    {
        host.Do(() => Match.Spawn("ann"));
        StepFor(0.5);
        alice.Do(() => Tank.Require("ann").TakeNotes());
        var notes = host.Get(() =>
        {
            var tank = Tank.Require("ann");
            tank.TakeNotes();
            tank.CallFire(5);
            tank.CallShout("all");
            // A whisper goes to one connection. The first is the host's own and runs at once, the
            // second reaches Alice only.
            tank.CallWhisper(NetServer.LocalConnection!, "host");
            tank.CallWhisper(NetServer.Connections.Single(one => !one.IsLocal), "alice");
            return tank.TakeNotes();
        });
        StepFor(0.5);
        // The host's own connection has ID 0, so the shot counts as fired by 0.
        Assert.Equal("fire 5 by 0, shout all, whisper host", notes);
        // An empty list shows that the calls didn't come back to the host as messages and run
        // again.
        Assert.Equal("", host.Get(() => Tank.Require("ann").TakeNotes()));
        Assert.Equal("shout all, whisper alice", alice.Get(() => Tank.Require("ann").TakeNotes()));
    }

    [Fact]
    public void The_hosts_own_client_sends_and_hears_messages_like_any_other()
    {
        host.Do(() =>
        {
            NetServer.Handle(100, new(NetSender.Member, 0), message => Log.Warning($"server hears {message.Connection.Id}"));
            NetClient.Connection!.Handle(101, new(NetSender.Member, 0), _ => Log.Warning("client hears"));
            NetClient.Connection.Send(100);
            Broadcast.Send(NetWriter.Message(101));
        });
        alice.Do(() => NetClient.Connection!.Send(100));
        StepFor(0.1);
        // The order in which the messages arrive doesn't matter here, so the lines are sorted
        // before they are compared.
        Assert.Equal(["client hears", "server hears 0", "server hears 1"], host.Complaints.Order());
    }

    [Fact]
    public void A_host_whose_own_client_leaves_goes_on_as_a_dedicated_server()
    {
        host.Do(() =>
        {
            Match.Play("ann");
            Match.Spawn("ben");
        });
        StepFor(0.1);
        // The server has both tanks, but the host's client owns only ann, its player. Ben was
        // spawned without an owner.
        Assert.Equal(
            (true, 2, 1),
            host.Get(() => (Tank.Require("ann").IsLocalPlayer, NetServer.Objects.Count, NetClient.Connection!.Owned.Count)));

        // Both counts are read within one step, so a change of owner must reach the host's own
        // client immediately: 2 with ben, 1 without.
        var owned = host.Get(() =>
        {
            var ben = Tank.Require("ben").Object;
            NetServer.SetOwner(ben, NetServer.LocalConnection);
            var count = NetClient.Connection!.Owned.Count;
            NetServer.SetOwner(ben, null);
            return (count, NetClient.Connection.Owned.Count);
        });
        Assert.Equal((2, 1), owned);

        host.Do(() => NetClient.Connection!.Disconnect());
        StepFor(0.1);
        // Client and server share one session on the host, so it reports both ends of the same
        // connection, the client's first.
        Assert.Equal("lost server: Left, lost client 0: Left", host.Get(() => Match.News));
        // The host's player ann goes with its connection, as for a remote client, and ben remains.
        Assert.Equal((true, false, 1), host.Get(() => (NetServer.IsActive, NetServer.HasLocalClient, NetServer.Objects.Count)));
        Assert.Equal("ben", alice.Get(() => Tank.Drivers));

        // Calls for the clients no longer run on the host.
        Assert.DoesNotContain("shout", host.Get(() =>
        {
            Tank.Require("ben").CallShout("late");
            return Tank.Require("ben").TakeNotes();
        }));
    }

    [Fact]
    public void Removing_an_object_resets_it_once_before_its_pool_has_it()
    {
        host.Do(() => Match.Spawn("ann"));
        var notes = host.Get(() =>
        {
            var tank = Tank.Require("ann");
            tank.TakeNotes();
            NetServer.Remove(tank.Object);
            // The second removal finds nothing left to reset, so "removed" is noted once.
            NetServer.Remove(tank.Object);
            return (tank.TakeNotes(), tank.NetId, tank.IsServer, tank.HasAuthority, Pool.Require("pool").IsTaken(tank.Object));
        });
        // The object has lost its network ID and roles but still counts as taken. NetServer.Remove
        // doesn't return it to the pool; Match.Remove does that afterwards with GiveBack.
        Assert.Equal(("removed", 0u, false, false, true), notes);
    }
}
