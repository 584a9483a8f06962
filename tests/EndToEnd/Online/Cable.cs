using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Tests.Multiplayer;

namespace Ironvale.EndToEnd.Online;

/// <summary>
/// Carries the connections of a player's program, to the master server and to game servers, so that a test can cut them.
/// </summary>
internal sealed class Cable
{
    private readonly StalledLine toMaster;
    private readonly BadLine toServer = new(0) { Loss = 0, Swapped = 0 };

    /// <param name="arguments">
    /// The program's start options. The master server's port in them is replaced by that of the cable.
    /// </param>
    public Cable(string[] arguments)
    {
        var port = Array.IndexOf(arguments, "-svmMasterPort") + 1;
        toMaster = new StalledLine(int.Parse(arguments[port]));
        arguments[port] = $"{toMaster.Port}";
        var make = NetSession.MakeTransport;
        NetSession.MakeTransport = () => new Transport(make(), toServer);
    }

    public void Cut(bool isCut)
    {
        toMaster.IsCut = isCut;
        toServer.IsCut = isCut;
    }

    private sealed class Transport(ITransport real, BadLine line) : ITransport
    {
        public int Port => real.Port;

        public bool Listen(int port, int maxLinks) => real.Listen(port, maxLinks);

        public int Connect(string address, int port)
        {
            line.LeadTo(port);
            return real.Connect("127.0.0.1", line.Port);
        }

        public void Send(int link, ReadOnlySpan<byte> packet) => real.Send(link, packet);

        public void SendOnce(int link, ReadOnlySpan<byte> packet) => real.SendOnce(link, packet);

        public void Disconnect(int link) => real.Disconnect(link);

        public int RoundTripTime(int link) => real.RoundTripTime(link);

        public bool TryReceive(out TransportEvent next) => real.TryReceive(out next);

        public void Dispose() => real.Dispose();
    }
}
