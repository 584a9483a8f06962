using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Online;

/// <summary>
/// Tries all messages and remote calls of a match with hostile contents, one at a time and in floods. Any exception on one of the
/// devices fails the test.
/// </summary>
public sealed class EveryMessageTests : OnlineMatchWorld
{
    // The milliseconds that a frame may take on the device of somebody who is attacked.
    private const double LongestFrame = 100;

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
        Attack(eve, FloodOfClient, server.Get(() => Malice.Messages(ofMember: false)), () =>
        {
            // Some messages end the stranger's connection.
            if (eve.Get(() => NetClient.IsConnected))
                return;
            eve.Do(() => Front.JoinSilently());
            StepUntil(() => eve.Get(() => NetClient.IsConnected));
        });
        AssertAnnPlaysOn();
    }

    [Fact]
    public void No_player_disturbs_a_match()
    {
        Attack(ben, FloodOfClient, server.Get(() => Malice.Messages(ofMember: true)), static () => { });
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
            for (var i = 0; i < Malice.Ways; i++)
            {
                var way = i;
                Try($"message {id} in way {way}", () => Malice.Tell(id, way));
            }
        }
        Assert.Empty(slow);

        // The first frame of a kind may also compile code or collect garbage, so only what is slow again counts.
        void Try(string what, Action send)
        {
            if (FindSlow(send) is not null && FindSlow(send) is { } peer)
                slow.Add($"After {what}, a frame of {peer} took {peer.LongestFrame:0} ms.");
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
