using Ironvale.Match;
using Ironvale.Peers;
using Ironvale.Tests.Net;

namespace Ironvale.Tests.Match;

/// <summary>
/// Checks the bytes with which the server sends a match's state and its remote calls. The match itself has the net id 1.
/// </summary>
public class MatchWireTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public MatchWireTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(() => Front.Start("server"));
        alice.Do(() =>
        {
            Front.Start("alice");
            Wiretap.Install();
        });
        StepUntil(() => server.Get(() => Front.IsInMenu));
        server.Do(() => Front.GoToMap("FreeForAll", 1, 2));
        alice.Do(() => Front.GoToMap("FreeForAll", 1, 2));
        StepUntil(() => alice.Get(() => Front.IsOnMap));
        server.Do(() => Front.Serve());
    }

    [Fact]
    public void The_state_of_a_match_its_calls_and_its_rows_have_this_form()
    {
        alice.Do(() => Front.Join());
        StepFor(0.2);
        // After the length of 10 bytes: no round has begun, its number is 0, the match waits for its clients (state 2), and there
        // is no next state.
        Assert.Contains(Shown(), static body => body.Contains(Bytes("0A00 00 00 02000000 00000000")));

        server.Do(() => Front.GiveTank(0, "Al"));
        StepFor(0.2);
        // White, the profile's id, the name, player number 1, the device's first player, no decal, no skin, a durability of 100 %
        // and the first rank.
        Assert.Contains(Shown(), static body => body.Contains(Bytes(
            "0000803F 0000803F 0000803F 0000803F 0700 416C2773206964 0200 416C 01 00 0000 0000 64 01")));

        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(0.2);
        Assert.Contains(Bytes("FB1D5E361A 01"), Calls());
        Assert.Contains(Bytes("FBB1A2F522 01"), Calls());
        // After the mask of the changed fields (0E): round 1 begins, the match waits for some seconds (state 1), and then gets
        // the state Preround (5).
        Assert.Contains(Updates(), static body => body.StartsWith("01") && body.EndsWith(Bytes("0E 01 01000000 05000000")));

        server.Do(() => Front.Match.CallRpcToast2("k", "a", "é"));
        server.Do(() => Front.Tank("Al").SetLeader(true));
        server.Do(() =>
            Front.Match.UpdateScore([new LeaderboardElement(300, "Al", Color.White, position: 2, Score: -3, sufix: "s")]));
        server.Do(() =>
            Front.Match.RespawnTank(Front.Tank("Al"), enableTank: true, 0, shield: 80, randomPoint: false, spawnPointIndex: -1));
        StepFor(0.2);
        var tank = server.Get(() => Front.Tank("Al").m_PlayerIdentity!.NetId).ToString("X2");
        Assert.Contains(Bytes("FB9C5F6687 01 0100 6B 0100 61 0200 C3A9"), Calls());
        Assert.Contains(Bytes($"FB9662789C {tank} 01"), Calls());
        Assert.Contains(
            Bytes("FB38C1DEA2 01 0100 F13C 0200 416C 0000803F 0000803F 0000803F 0000803F FBFDFFFFFF 0100 73 02 00"), Calls());
        Assert.Contains(Bytes($"FB2138535E 01 {tank} 01 FBFFFFFFFF F94C10"), Calls());
    }

    private string[] Shown() => alice.Get(() => Wiretap.Bodies(0, 3));

    private string[] Calls() => alice.Get(() => Wiretap.Bodies(0, 2));

    private string[] Updates() => alice.Get(() => Wiretap.Bodies(0, 6));

    private static string Bytes(string spaced) => spaced.Replace(" ", "");
}
