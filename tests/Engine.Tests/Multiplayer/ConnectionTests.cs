/*
 * A server and a client run as separate peers here, and tests advance their time with StepFor and
 * StepUntil. Do and Get run code on one peer, and Match.News lists what its session has reported
 * so far, in order. Pulling the cable for six seconds makes both sides time out, whereas
 * Match.Leave ends a connection with Left. Match keeps a client's objects after a timeout only,
 * which is what the tests about coming back rely on.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests how connections begin, end and are made again.</summary>
public class ConnectionTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public ConnectionTests()
    {
        server = Add("server");
        alice = Add("alice");
    }

    [Fact]
    public void A_client_that_stops_answering_is_told_apart_from_one_that_leaves()
    {
        Start();
        var bob = Add("bob");
        bob.Do(() => Match.Join());
        StepUntil(() => bob.Get(() => Match.News == "caught up"));

        alice.Cable.Pull();
        bob.Do(() => Match.Leave());
        StepFor(6);
        // Bob is reported first although Alice's cable was pulled earlier: his goodbye arrives at
        // once, while her silence has to last until the timeout.
        Assert.Equal("lost client 2: Left, lost client 1: TimedOut", server.Get(() => Match.News));
        Assert.Equal("caught up, lost server: TimedOut", alice.Get(() => Match.News));
        // After a timeout Match doesn't call the base handler, so the session stays active without
        // a connection and JoinAgain can use it.
        Assert.True(alice.Get(() => NetSession.IsActive && !NetClient.IsConnected && NetClient.ReadyConnection is null));
        Assert.False(bob.Get(() => NetSession.IsActive));
    }

    [Fact]
    public void A_client_that_comes_back_keeps_the_objects_that_are_still_there()
    {
        Start();
        server.Do(() => Match.Spawn("ann"));
        server.Do(() => Match.Spawn("ben"));
        StepFor(0.5);
        // Remembered to show later that the client still has the same object and not a new one in
        // its place.
        var ann = alice.Get(() => Tank.Require("ann").Object.Id);
        alice.Do(() => Tank.Require("ann").TakeNotes());

        alice.Cable.Pull();
        StepFor(6);
        // Alice misses all three changes and must learn of them when she catches up: a new value,
        // a removed tank and an additional one.
        server.Do(() =>
        {
            Tank.Require("ann").Health.Value = 40;
            Match.Remove("ben");
            Match.Spawn("cat");
        });
        alice.Cable.PlugIn();
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News.EndsWith("TimedOut, caught up")));

        // The only note is the change of health from 100 to 40. A tank that had been spawned anew
        // would have noted its start as well.
        Assert.Equal((ann, 40, "health 100 to 40", "ann+cat"), alice.Get(() =>
        {
            var tank = Tank.Require("ann");
            return (tank.Object.Id, tank.Health.Value, tank.TakeNotes(), Tank.Drivers);
        }));
        Assert.False(alice.Get(() => Tank.Require("ben").Object.Active));
    }

    [Fact]
    public void A_player_who_comes_back_can_get_the_same_tank()
    {
        Start();
        alice.Do(() => Match.Play("ann"));
        StepUntil(() => alice.Get(() => Tank.Of("ann")?.IsLocalPlayer == true));
        var ann = alice.Get(() => Tank.Require("ann").Object.Id);

        alice.Cable.Pull();
        StepFor(6);
        // On a timeout Match gives the client's players to the server before the base handler
        // runs, so the tank outlives the connection.
        Assert.True(server.Get(() => Tank.Require("ann").HasAuthority));
        // The notes are emptied before the player is released, so that they cover everything from
        // the release to the new start as local player.
        alice.Do(() =>
        {
            Tank.Require("ann").TakeNotes();
            NetClient.ReleasePlayer(0);
        });
        alice.Cable.PlugIn();
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News.EndsWith("TimedOut, caught up")));
        // The old connection has timed out and gone, so the first one in the list is Alice's new
        // connection.
        server.Do(() => NetServer.SetPlayer(NetServer.Connections[0], 0, Tank.Require("ann").Object));
        StepFor(0.1);
        Assert.Equal(
            (ann, "authority lost, authority gained, local player start"),
            alice.Get(() => (Tank.Require("ann").Object.Id, Tank.Require("ann").TakeNotes())));
    }

    /// <summary>
    /// Alice doesn't release her player here, so catching up alone must take both the authority and
    /// the role of local player from her copy.
    /// </summary>
    [Fact]
    public void A_player_who_comes_back_no_longer_commands_a_tank_that_the_server_took()
    {
        Start();
        alice.Do(() => Match.Play("ann"));
        StepUntil(() => alice.Get(() => Tank.Of("ann")?.IsLocalPlayer == true));
        alice.Cable.Pull();
        StepFor(6);
        alice.Cable.PlugIn();
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News.EndsWith("TimedOut, caught up")));
        Assert.Equal((false, false), alice.Get(() => (Tank.Require("ann").HasAuthority, Tank.Require("ann").IsLocalPlayer)));
    }

    /// <summary>
    /// The client joins again while still connected. The server must end up with one connection,
    /// not two.
    /// </summary>
    [Fact]
    public void A_client_that_connects_anew_leaves_its_old_connection()
    {
        Start();
        alice.Do(() => Match.JoinAgain());
        StepFor(1);
        Assert.Equal((1, true), (server.Get(() => NetServer.Connections.Count), alice.Get(() => NetClient.IsConnected)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_side_says_goodbye_when_its_session_is_destroyed(bool isClient)
    {
        Start();
        (isClient ? alice : server).Do(() => Scenes.Find("/session")!.Destroy());
        // This is far shorter than the timeout, so the other side can only know of the end from a
        // goodbye.
        StepFor(0.1);
        var news = (isClient ? server : alice).Get(() => Match.News);
        Assert.Equal(isClient ? "lost client 1: Left" : "caught up, lost server: Left", news);
    }

    [Fact]
    public void A_client_gets_nothing_until_it_is_admitted_and_everything_then()
    {
        server.Do(() =>
        {
            Match.IsClosed = true;
            Match.Serve();
            Match.Spawn("ann");
        });
        alice.Do(() => Match.Join());
        StepFor(1);
        // A request from a client that isn't admitted must have no effect: the server still has
        // one object, and no tank for ben appears after the admission either.
        alice.Do(() => Match.Play("ben"));
        StepFor(1);
        Assert.Equal((1, 1), server.Get(() => (NetServer.Connections.Count, NetServer.Objects.Count)));
        Assert.Equal(("", ""), alice.Get(() => (Match.News, Tank.Drivers)));
        // Alice doesn't join again. The server asks Admits anew for a connection that is waiting.
        server.Do(() => Match.IsClosed = false);
        StepFor(1);
        Assert.Equal(("caught up", "ann"), alice.Get(() => (Match.News, Tank.Drivers)));
    }

    [Fact]
    public void A_failed_attempt_says_why_and_can_be_repeated()
    {
        alice.Do(() => Match.Join());
        // No server is running yet, so the attempt fails. JoinAgain uses the same session, which
        // is why the error stays at the front of the news below.
        StepUntil(() => alice.Get(() => Match.News == "error: NoAnswer"));
        server.Do(() => Match.Serve());
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News == "error: NoAnswer, caught up"));
    }

    [Fact]
    public void The_players_of_a_client_that_has_gone_go_with_it_and_the_rest_goes_to_the_server()
    {
        Start();
        server.Do(() =>
        {
            NetServer.SetPlayer(NetServer.Connections[0], 0, Tank.Template.Place());
            Match.Spawn("ann");
            NetServer.SetOwner(Tank.Require("ann").Object, NetServer.Connections[0]);
        });
        StepFor(0.5);
        // The player also counts as owned, so there are two owned objects but one player.
        Assert.Equal((2, 1), alice.Get(() => (NetClient.Connection!.Owned.Count, NetClient.Connection.Players.Count)));

        alice.Do(() => Match.Leave());
        StepFor(0.5);
        // Alice left, so Match doesn't hand her players over as it does on a timeout. Her player
        // is removed with her, and ann stays with the server in authority.
        Assert.Equal((1, true), server.Get(() => (NetServer.Objects.Count, Tank.Require("ann").HasAuthority)));
    }

    [Fact]
    public void Handlers_may_precede_the_server_and_end_with_it()
    {
        server.Do(() =>
        {
            var terms = new NetTerms(NetSender.Member, 0);
            NetServer.Handle(100, terms, _ => Log.Warning("replaced"));
            // The second handler for the same ID takes the place of the first, so "replaced" must
            // not be logged.
            NetServer.Handle(100, terms, message => Log.Warning($"100 from {message.Connection.Id}"));
        });
        Start();
        alice.Do(() => NetClient.Connection!.Send(100));
        StepFor(0.1);
        Assert.Equal(["100 from 1"], server.Complaints);
        server.Do(() => Match.Stop());
        StepFor(0.1);
        Assert.Equal("caught up, lost server: Left", alice.Get(() => Match.News));

        // The handler isn't registered again, so the new server must report the ID as unknown.
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepFor(0.5);
        alice.Do(() => NetClient.Connection!.Send(100));
        StepFor(0.1);
        Assert.StartsWith("Unknown message ID 100", server.Complaints[^1]);
    }

    /// <summary>
    /// Serves without a local client and waits until Alice has caught up. She is the first to join
    /// and thus client 1 in the expected news.
    /// </summary>
    private void Start()
    {
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
    }
}
