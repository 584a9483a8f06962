/*
 * Tests how a Doorkeeper treats connections from an address that has drawn complaints. Ask hands
 * it a request with a delegate that tells whether that client has gone, and Step runs frames with
 * LetIn after each. Time therefore passes only in Step, and a request without an answer is one
 * that still waits.
 */
using System.Net;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.MasterServer.Tests.Network;

public class DoorkeeperTests : World
{
    private static readonly IPAddress Cafe = IPAddress.Parse("192.0.2.1");

    private readonly Doorkeeper door = new();
    private readonly HashSet<int> gone = [];

    [Fact]
    public void Connections_from_an_address_that_caused_trouble_get_in_by_turns_even_if_most_have_closed()
    {
        for (var i = 0; i < 83; i++)
            door.Find(Cafe).Complain();
        Assert.True(AnswerTo(Ask(0)));
        for (var i = 0; i < 1000; i++)
            door.Find(Cafe).Complain();
        // Those who are connected already aren't affected.
        Assert.True(door.Find(Cafe).Budget.IsLeft);
        door.Find(Cafe).Budget.Spend(1000);
        // 290 of the 300 connections that wait have closed again.
        var all = Enumerable.Range(0, 300).Select(Ask).ToList();
        // The delegates look into this set when they are called, so clients 0 to 289 count as gone
        // although they asked earlier.
        gone.UnionWith(Enumerable.Range(0, 290));
        Assert.True(AnswerTo(door.Ask(IPAddress.Parse("192.0.2.2"), () => false)));
        Assert.All(all, static one => Assert.Null(AnswerTo(one)));
        Step(1);
        Assert.InRange(all.Count(static one => AnswerTo(one) == true), 4, 6);
        Step(1.2);
        // The ten who stayed are in after 2.2 seconds, so the 290 who left took no turns from
        // them.
        Assert.Equal([.. Enumerable.Repeat<bool?>(false, 290), .. Enumerable.Repeat<bool?>(true, 10)], all.Select(AnswerTo));
        Step(60);
        Assert.True(AnswerTo(Ask(0)));
    }

    /// <summary>Returns null for a client that still waits.</summary>
    private static bool? AnswerTo(Task<bool> request) => request.IsCompleted ? request.Result : null;

    private Task<bool> Ask(int number) => door.Ask(Cafe, () => gone.Contains(number));

    private void Step(double seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end; door.LetIn())
            GameLoop.Step();
    }
}
