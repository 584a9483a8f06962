using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>The real transport, on the real clock.</summary>
public class UdpTests : PeerWorld
{
    [Fact]
    public void Large_states_and_many_messages_arrive_whole_and_in_order_over_a_bad_line()
    {
        var server = Add("server");
        var alice = Add("alice");
        foreach (var peer in new[] { server, alice })
            peer.Do(() => NetSession.MakeTransport = () => new UdpTransport());
        server.Do(() => Match.Serve(port: 0));
        var longName = new string('x', 30000);
        server.Do(() => Match.Spawn(longName));

        using var line = new BadLine(server.Get(() => NetServer.Port));
        var port = line.Port;
        alice.Do(() => Match.Join(port));
        WaitUntil(() => alice.Get(() => Match.News == "caught up"));
        alice.Do(() => NetClient.Connection!.Handle(100, message => Tank.Require(longName).Notes.Add($"{message.Reader.ReadInt()}")));
        for (var number = 0; number < 100; number++)
        {
            server.Do(() =>
            {
                var message = NetWriter.Message(100);
                message.Write(number);
                NetServer.SendToReady(message, channel: number % 5);
            });
            Step();
        }
        WaitUntil(() => alice.Get(() => Tank.Require(longName).Notes[^1] == "99"));
        Assert.Equal(Enumerable.Range(0, 100).Select(number => $"{number}"), alice.Get(() => Tank.Require(longName).Notes.TakeLast(100).ToArray()));

        alice.Do(() => Match.Leave());
        WaitUntil(() => server.Get(() => Match.News == "lost client 1: Left"));
    }

    private void WaitUntil(Func<bool> holds) => StepUntil(
        () =>
        {
            Thread.Sleep(1);
            return holds();
        },
        within: 100);
}
