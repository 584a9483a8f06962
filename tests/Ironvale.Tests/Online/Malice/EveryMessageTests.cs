using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online.Rooms;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Online;

/// <summary>
/// Tries all messages and remote calls of a match with hostile contents, one at a time and in floods. An exception on one of the
/// devices fails the test, and so does anything that an attacker takes from others or does to them.
/// </summary>
public sealed class EveryMessageTests : OnlineMatchWorld
{
    // The milliseconds that a frame may take on the device of somebody who is attacked.
    private const double LongestFrame = 100;

    private const int MostTries = 5;

    /// <summary>The most messages of a client that the server handles at once.</summary>
    private const int FloodOfClient = 3000;

    /// <summary>The messages in one frame of a host that sends 10,000 in a second.</summary>
    private const int FloodOfHost = 170;

    private readonly List<string> slow = [];

    public EveryMessageTests() => StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing), 30);

    [Fact]
    public void No_stranger_disturbs_a_match()
    {
        var eve = Add("eve");
        var before = LayOutBooty(0);
        Attack(eve, FloodOfClient, server.Get(() => Malice.Messages(ofMember: false)), () =>
        {
            // Some messages end the stranger's connection.
            if (eve.Get(() => NetClient.IsConnected))
                return;
            eve.Do(() => Front.JoinSilently());
            StepUntil(() => eve.Get(() => NetClient.IsConnected));
        });
        Assert.Equal(before, CountBooty(0));
        // Strangers can only show a ticket or take leave.
        Assert.Equal([KVOMsgType.MsgLeaveConnection, KvLanvexGameRoom.AccessMsgType], server.Get(() => Booty.HeardFromStrangers));
        AssertAnnPlaysOn();
    }

    [Fact]
    public void No_player_disturbs_a_match()
    {
        var own = ben.Get(() => Internet.TankId);
        var before = LayOutBooty(own);
        Attack(ben, FloodOfClient, server.Get(() => Malice.Messages(ofMember: true)), static () => { });
        Assert.Equal(before, CountBooty(own));
        Assert.True(ben.Get(() => NetClient.IsConnected));
        AssertAnnPlaysOn();
    }

    [Fact]
    public void No_host_disturbs_a_guests_program()
    {
        var before = ann.Get(() => HostileHost.Gains);
        Attack(server, FloodOfHost, server.Get(() => Malice.Messages(ofMember: true)), static () => { });
        Assert.Equal(before, ann.Get(() => HostileHost.Gains));
        server.Do(() => Scenes.FindFirst<GameNetworkManager>()!.StopServer());
        StepUntil(() => ann.Get(() => Front.IsInMenu));
    }

    private string[] LayOutBooty(uint attacker)
    {
        var victim = ann.Get(() => Internet.TankId);
        server.Do(() => Booty.LayOut(victim));
        StepFor(1);
        return CountBooty(attacker);
    }

    /// <summary>Describes all that others than the attacker have on the server, and what Ann has gained in this match.</summary>
    private string[] CountBooty(uint attacker) =>
        [.. server.Get(() => Booty.Of(attacker)), $"{ann.Get(() => HostileHost.Gains)}"];

    private void AssertAnnPlaysOn()
    {
        Assert.Equal(GameState.Playing, ann.Get(() => Front.Match.state));
        // A bot may just have destroyed the tank.
        StepUntil(() => ann.Get(() => Internet.HasTank), 15);
    }

    private void Attack(Peer attacker, int flood, short[] messages, Action comeBack)
    {
        for (var i = 0; i < Malice.Ways; i++)
        {
            var way = i;
            Try($"calls in way {way}", () => Malice.Call(way));
        }
        for (var i = attacker.Get(() => Malice.Call(0)); i > 0; i--)
        {
            var only = i;
            Try($"a flood of call {only}", () => Malice.Call(6, only, flood));
        }
        if (attacker == server)
        {
            for (var i = 0; i < Malice.Ways; i++)
            {
                var way = i;
                Try($"states in way {way}", () => Malice.FalsifyStates(way));
            }
            Try("a flood of tanks", () => Malice.ShowTanks(flood));
        }
        foreach (var message in messages)
        {
            var id = message;
            Try($"a flood of message {id}", () => Malice.Tell(id, 6, flood));
            if (attacker != server)
            {
                var objects = server.Get(() => Booty.Objects);
                Try($"claims in message {id}", () => Malice.Claim(id, objects));
            }
            for (var i = 0; i < Malice.Ways; i++)
            {
                var way = i;
                Try($"message {id} in way {way}", () => Malice.Tell(id, way));
            }
        }
        Assert.Empty(slow);

        // Compiling, collecting garbage and other programs make frames slow now and then, so only what is slow each time counts.
        void Try(string what, Action send)
        {
            for (var tries = 1; FindSlow(send) is { } peer; tries++)
            {
                if (tries < MostTries)
                    continue;
                slow.Add($"After {what}, a frame of {peer} took {peer.LongestFrame:0} ms.");
                return;
            }
        }

        Peer? FindSlow(Action send)
        {
            comeBack();
            server.Do(() => Malice.Forgive());
            server.LongestFrame = ann.LongestFrame = 0;
            attacker.Do(send);
            for (var frame = 0; frame < 3; frame++)
                Step();
            return Array.Find([server, ann], peer => peer != attacker && peer.LongestFrame > LongestFrame);
        }
    }
}
