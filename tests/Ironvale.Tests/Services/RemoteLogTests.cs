/*
 * Checks that a debug line written on one peer reaches the log of the other, with the match time
 * and the sender's connection number. Text written before a match waits until the peer has joined
 * and is limited in length.
 */
using Ironvale.Peers;
using Ironvale.Services;
using Ironvale.Tests.Net;

namespace Ironvale.Tests.Services;

public class RemoteLogTests : PeerWorld
{
    [Fact]
    public void Lines_reach_the_logs_of_the_other_peers()
    {
        var (server, alice) = Begin();
        StepFor(65);
        server.Do(() => LogExceptionHandle.RemoteDebug("from the server"));
        alice.Do(() => LogExceptionHandle.RemoteDebug("from Alice"));
        StepFor(0.1);
        // Comparing the entire list also shows that no peer gets its own line back.
        Assert.Equal(["REMOTE -> [00:01:05] ConnID 0 - from the server"], alice.Complaints);
        Assert.Equal(["REMOTE -> [00:01:05] ConnID  1 - from Alice"], server.Complaints);
    }

    [Theory]
    [InlineData(1296, 1297)]
    [InlineData(1297, 1300)]
    public void Lines_that_wait_for_a_match_are_cut_to_a_limit(int length, int arrives)
    {
        // A line break of one or two characters ends the waiting text. Together they always have length + 1 characters.
        var (server, alice) = Begin(() =>
            LogExceptionHandle.RemoteDebug(new string('x', length - Environment.NewLine.Length + 1)));
        alice.Do(() => LogExceptionHandle.TrySendMenssage());
        StepFor(0.1);
        var text = Assert.Single(server.Complaints).Split(" - ")[1];
        // The first row has 1297 characters and arrives whole. The second has 1298 and is cut to
        // 1297 plus three dots, which makes 1300.
        Assert.Equal((arrives, arrives == 1300), (text.Length, text.EndsWith("...")));
    }

    private (Peer Server, Peer Alice) Begin(Action? first = null)
    {
        var server = Add("server");
        var alice = Add("alice");
        server.Do(() => Convoy.Match.Serve());
        // Runs before Alice joins, so what it logs has to wait.
        if (first is not null)
            alice.Do(first);
        alice.Do(() => Convoy.Match.Join());
        StepFor(0.2);
        return (server, alice);
    }
}
