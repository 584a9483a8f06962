/*
 * Checks on which peers the calls of a Tank run and with which arguments. Each test connects a
 * server and a client, spawns a tank, and waits until the client has it too. TakeNotes returns
 * what a tank has noted and empties the list, so it is called once beforehand to discard the notes
 * of the spawning.
 */
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

public class CallTests : PeerWorld
{
    [Theory]
    [InlineData(true, "cheer all, parade all")]
    [InlineData(false, "cheer all, guard all")]
    public void A_call_to_everyone_runs_once_on_every_peer_whether_or_not_the_server_has_a_client(bool hasClient, string onServer)
    {
        var server = Add("server");
        var alice = Add("alice");
        server.Do(() => Match.Serve(hasClient));
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
        server.Do(() => Match.Spawn("ann"));
        StepFor(0.5);
        alice.Do(() => Tank.Require("ann").TakeNotes());
        // The notes are taken in the same step as the calls, so they hold only what ran on the
        // server at once.
        var notes = server.Get(() =>
        {
            var tank = Tank.Require("ann");
            tank.TakeNotes();
            tank.CallCheer("all");
            tank.CallParade("all");
            return tank.TakeNotes();
        });
        StepFor(0.5);
        Assert.Equal(onServer, notes);
        // Nothing more may arrive on the server later, or a call would have run there twice.
        Assert.Equal("", server.Get(() => Tank.Require("ann").TakeNotes()));
        Assert.Equal("cheer all, parade all", alice.Get(() => Tank.Require("ann").TakeNotes()));
    }

    [Fact]
    public void A_call_brings_all_its_arguments_in_their_order()
    {
        var server = Add("server");
        var alice = Add("alice");
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
        server.Do(() => Match.Spawn("ann"));
        StepFor(0.5);
        alice.Do(() => Tank.Require("ann").TakeNotes());
        server.Do(() =>
        {
            var tank = Tank.Require("ann");
            // Each argument has its own digit, so a lost or swapped one shows in the text.
            tank.CallThree(1, 2, 3);
            tank.CallFour(1, 2, 3, 4);
            tank.CallFive(1, 2, 3, 4, 5);
            tank.CallSix(1, 2, 3, 4, 5, 6);
        });
        StepFor(0.5);
        Assert.Equal("123, 1234, 12345, 123456", alice.Get(() => Tank.Require("ann").TakeNotes()));
    }
}
