using System.Net;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.MasterServer.Tests.Network;

public class DoorkeeperTests : World
{
    private static readonly IPAddress Cafe = IPAddress.Parse("192.0.2.1");

    private readonly Doorkeeper door = new();
    private readonly HashSet<int> gone = [];

    [Fact]
    public async Task Connections_from_an_address_that_caused_trouble_get_in_by_turns_even_if_most_have_closed()
    {
        for (var i = 0; i < 50; i++)
            door.Complain(Cafe);
        Assert.True(await Ask(0));
        door.Complain(Cafe, 60);
        // 290 of the 300 connections that wait have closed again.
        var all = Enumerable.Range(0, 300).Select(Ask).ToList();
        gone.UnionWith(Enumerable.Range(0, 290));
        Assert.True(await door.Ask(IPAddress.Parse("192.0.2.2"), () => false));
        Assert.DoesNotContain(all, one => one.IsCompleted);
        Step(1);
        var answered = await Task.WhenAll(all.Where(static one => one.IsCompleted));
        Assert.InRange(answered.Count(static isIn => isIn), 4, 6);
        Step(1.2);
        answered = await Task.WhenAll(all);
        Assert.Equal([.. gone.Select(_ => false), .. Enumerable.Repeat(true, 10)], answered);
        Step(60);
        Assert.True(await Ask(0));
    }

    private Task<bool> Ask(int number) => door.Ask(Cafe, () => gone.Contains(number));

    private void Step(double seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end; door.LetIn())
            GameLoop.Step();
    }
}
