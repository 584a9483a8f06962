using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>How connections begin, end, and begin again.</summary>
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
        Assert.Equal("lost client 2: Left, lost client 1: TimedOut", server.Get(() => Match.News));
        Assert.Equal("caught up, lost server: TimedOut", alice.Get(() => Match.News));
        Assert.True(alice.Get(() => NetSession.IsActive && !NetClient.IsConnected));
        Assert.False(bob.Get(() => NetSession.IsActive));
    }

    [Fact]
    public void A_client_that_comes_back_keeps_the_objects_that_are_still_there()
    {
        Start();
        server.Do(() => Match.Spawn("ann"));
        server.Do(() => Match.Spawn("ben"));
        StepFor(0.5);
        var ann = alice.Get(() => Tank.Require("ann").Object.Id);
        alice.Do(() => Tank.Require("ann").TakeNotes());

        alice.Cable.Pull();
        StepFor(6);
        server.Do(() =>
        {
            Tank.Require("ann").Health.Value = 40;
            Match.Remove("ben");
            Match.Spawn("cat");
        });
        alice.Cable.PlugIn();
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News.EndsWith("TimedOut, caught up")));

        Assert.Equal((ann, 40, ""), alice.Get(() => (Tank.Require("ann").Object.Id, Tank.Require("ann").Health.Value, Tank.Require("ann").TakeNotes())));
        Assert.Equal(["ann", "cat"], alice.Get(() => NetClient.Objects.Select(one => one.Object.Require<Tank>().Driver.Value).ToArray()));
        Assert.False(alice.Get(() => Tank.Require("ben").Object.Active));
    }

    [Fact]
    public void A_failed_attempt_says_why_and_can_be_repeated()
    {
        alice.Do(() => Match.Join());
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
        Assert.Equal((2, 1), alice.Get(() => (NetClient.Connection!.Owned.Count, NetClient.Connection.Players.Count)));

        alice.Do(() => Match.Leave());
        StepFor(0.5);
        Assert.Equal((1, true), server.Get(() => (NetServer.Objects.Count, Tank.Require("ann").HasAuthority)));
    }

    private void Start()
    {
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
    }
}
