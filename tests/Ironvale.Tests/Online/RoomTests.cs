using Ironvale.Engine.Multiplayer;
using Ironvale.Online.Rooms;

namespace Ironvale.Tests.Online;

public class RoomTests : GameTest
{
    [Fact]
    public void Whoever_opens_connections_without_end_keeps_nobody_out()
    {
        var crowd = new Crowd();
        var make = NetSession.MakeTransport;
        NetSession.MakeTransport = () => crowd;
        try
        {
            var network = new SceneObject("network");
            network.Add<KvLanvexGameRoom>();
            Assert.True(network.Add<NetSession>().StartServer());
            crowd.Size = 300;
            GameLoop.Step();
            Assert.Equal(Enumerable.Range(1, 200), crowd.SentAway.Order());
            GameLoop.StepFor(11);
            Assert.Equal(Enumerable.Range(1, 300), crowd.SentAway.Order());
        }
        finally
        {
            NetSession.MakeTransport = make;
        }
    }

    /// <summary>People who connect and say nothing.</summary>
    private sealed class Crowd : ITransport
    {
        private int opened;

        public int Size { get; set; }

        public HashSet<int> SentAway { get; } = [];

        public int Port => 1;

        public bool Listen(int port, int maxLinks) => true;

        public int Connect(string address, int port) => 0;

        public void Send(int link, ReadOnlySpan<byte> packet) { }

        public void Disconnect(int link) => SentAway.Add(link);

        public int RoundTripTime(int link) => 0;

        public bool TryReceive(out TransportEvent next)
        {
            next = default;
            if (opened == Size)
                return false;
            next = new TransportEvent(TransportEventKind.Opened, ++opened, Address: "somewhere");
            return true;
        }

        public void Dispose() { }
    }
}
