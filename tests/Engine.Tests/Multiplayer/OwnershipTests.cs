/*
 * Runs a server and two clients inside one test and checks who may command a tank and whose
 * changes count. The constructor lets alice join and take a tank before bob does, so the tests can
 * rely on NetServer.Connections holding alice at 0 and bob at 1. A test then changes ownership on
 * the server, steps the world until the messages have arrived, and compares notes, authority and
 * complaints on the peers.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests which device has authority over an object, and that commands of other devices are ignored.</summary>
public class OwnershipTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public OwnershipTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Match.Serve());
        foreach (var (peer, driver) in new[] { (alice, "ann"), (bob, "ben") })
        {
            peer.Do(() => Match.Join());
            StepUntil(() => peer.Get(() => Match.News == "caught up"));
            peer.Do(() => Match.Play(driver));
            StepUntil(() => peer.Get(() => Tank.Of(driver)?.IsLocalPlayer == true));
        }
        // The loop waits only until a driver's tank is there on the driver's own device. Authority
        // looks a tank up on all three devices, and Tank.Require throws where it is missing, so
        // the messages to the others need this time too.
        StepFor(0.5);
    }

    [Fact]
    public void A_players_tank_belongs_to_its_client_until_the_server_takes_it_back()
    {
        Assert.Equal(
            "enabled, client start of ann among ann, authority gained, local player start, first frame",
            alice.Get(() => Tank.Require("ann").TakeNotes()));
        Assert.Equal([false, true, false], Authority("ann"));
        Assert.Equal((short)0, alice.Get(() => NetClient.Connection!.Players.Single().Id));

        server.Do(() => NetServer.SetOwner(Tank.Require("ann").Object, null));
        StepFor(0.1);
        Assert.Equal([true, false, false], Authority("ann"));
        // TakeNotes emptied the list in the first assertion, so "authority lost" is all that the
        // tank has noted since.
        Assert.Equal(("authority lost", false, 0), alice.Get(() =>
            (Tank.Require("ann").TakeNotes(), Tank.Require("ann").IsLocalPlayer, NetClient.Connection!.Players.Count)));

        // Bob already has ben's tank as player 0. Giving him ann's under the same number replaces
        // it, so authority over ben's tank falls back to the server.
        server.Do(() => NetServer.SetPlayer(NetServer.Connections[1], 0, Tank.Require("ann").Object));
        StepFor(0.1);
        Assert.Equal([false, false, true], Authority("ann"));
        Assert.Equal([true, false, false], Authority("ben"));
    }

    [Fact]
    public void A_tank_that_a_client_uses_again_is_no_longer_its_players()
    {
        // Ids are compared on alice's device, not with the server's. If cat's tank has this id
        // later, her client has used the same object again.
        var old = alice.Get(() => Tank.Require("ann").Object.Id);
        server.Do(() => NetServer.Remove(Tank.Require("ann").Object));
        StepFor(0.1);
        Assert.Equal(0, server.Get(() => NetServer.Connections[0].Owned.Count));
        server.Do(() => Match.Spawn("cat"));
        StepFor(0.5);
        Assert.Equal(
            (old, false, false, 0),
            alice.Get(() => (
                Tank.Require("cat").Object.Id, Tank.Require("cat").IsLocalPlayer, Tank.Require("cat").HasAuthority,
                NetClient.Connection!.Owned.Count)));

        // Drops the notes of the tank's earlier life, so that the last assertion sees nothing but
        // the change of owner.
        alice.Do(() => Tank.Require("cat").TakeNotes());
        server.Do(() => NetServer.SetOwner(Tank.Require("cat").Object, NetServer.Connections[0]));
        StepFor(0.1);
        Assert.Equal("authority gained", alice.Get(() => Tank.Require("cat").TakeNotes()));
    }

    [Fact]
    public void An_owner_with_authority_is_not_told_what_it_tells_others_unless_the_server_decides()
    {
        // Alice has authority over this tank, so the server doesn't send her the value: she hears
        // nothing and bob hears 1001.
        server.Do(() => Tank.Require("ann").Object.Require<Radio>().Frequency.Value = 1001);
        StepFor(0.3);
        Assert.Equal((0, 1), (Heard(alice), Heard(bob)));

        server.Do(() =>
        {
            var one = Tank.Require("ann").Net;
            NetServer.SetOwner(one.Object, null);
            // The flag changes while the tank has no owner, and then alice gets it back. She owns
            // it again but the server keeps authority, so 1002 goes to her as well: her count
            // rises from 0 to 1 and bob's from 1 to 2.
            one.OwnerHasAuthority = false;
            NetServer.SetOwner(one.Object, NetServer.Connections[0]);
            one.Object.Require<Radio>().Frequency.Value = 1002;
        });
        StepFor(0.3);
        Assert.True(server.Get(() => Tank.Require("ann").HasAuthority));
        Assert.Equal((1, 2), (Heard(alice), Heard(bob)));

        static int Heard(Peer peer) => peer.Get(() => Tank.Require("ann").Object.Require<Radio>().Heard.Count);
    }

    [Fact]
    public void Only_the_owner_commands_a_tank()
    {
        bob.Do(() =>
        {
            Tank.Require("ben").CallFire(1);
            Tank.Require("ann").CallFire(2);
            // Builds by hand what CallFire sends: the number of the call, the tank's NetId and the
            // argument. This gets round the check on bob's device that stops his CallFire(2), so
            // the server itself has to refuse.
            var forged = NetWriter.Message(5);
            forged.WritePacked(0xF1u);
            forged.WritePacked(Tank.Require("ann").NetId);
            forged.Write(3);
            NetClient.Connection!.Send(forged);
            // Shows that the server still obeys bob's connection after it has refused a command.
            Tank.Require("ben").CallFire(4);
        });
        StepFor(0.1);
        Assert.Equal(["fire 1 by 2", "fire 4 by 2"], Fired("ben"));
        Assert.True(server.Get(() => NetServer.Caller is null));
        Assert.Empty(Fired("ann"));
        // Assert.Single also proves that there is exactly one complaint on each side: bob's about
        // force 2 and the server's about force 3.
        Assert.Contains("doesn't own", Assert.Single(bob.Complaints));
        Assert.Contains("doesn't own", Assert.Single(server.Complaints));
    }

    [Fact]
    public void Calls_on_the_wrong_side_are_logged_and_do_nothing()
    {
        server.Do(() => Tank.Require("ann").CallFire(1));
        alice.Do(() =>
        {
            Tank.Require("ann").CallShout("a");
            Tank.Require("ann").CallWhisper(NetClient.Connection!, "a");
            // These messages are calls that only a server may send.
            foreach (var call in new uint[] { 0xF2, 0xF3 })
            {
                var forged = NetWriter.Message(2);
                forged.WritePacked(call);
                forged.WritePacked(Tank.Require("ann").NetId);
                forged.Write("a");
                NetClient.Connection!.Send(forged);
            }
        });
        StepFor(0.1);
        Assert.Equal(["RPC Function Shout called on client.", "TargetRPC Function Whisper called on client."], alice.Complaints);
        // The first complaint comes from the server's own CallFire, the other two from the
        // messages that alice forged.
        Assert.Equal(
            ["Command function Fire called on server.", "RPC Shout called on server.", "TargetRPC Whisper called on server."],
            server.Complaints);
        // Leaves out the first note. The rest has no fire, shout or whisper, so none of the
        // refused calls ran.
        Assert.Equal("server start, first frame", server.Get(() => string.Join(", ", Tank.Require("ann").Notes.Skip(1))));
    }

    private string[] Fired(string driver) =>
        server.Get(() => Tank.Require(driver).Notes.Where(note => note.StartsWith("fire")).ToArray());

    /// <summary>
    /// The result is in the order server, alice, bob.
    /// </summary>
    private bool[] Authority(string driver) =>
        [.. new[] { server, alice, bob }.Select(peer => peer.Get(() => Tank.Require(driver).HasAuthority))];
}
