using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>
/// Stands between a client and a server on this machine, loses one packet in ten and lets another one in ten wait until the
/// next has passed.
/// </summary>
internal sealed class BadLine : IDisposable
{
    private readonly UdpClient toClient = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly UdpClient toServer = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly IPEndPoint server;
    private IPEndPoint client = new(IPAddress.Loopback, 0);

    public BadLine(int serverPort)
    {
        server = new IPEndPoint(IPAddress.Loopback, serverPort);
        _ = Pass(toClient, toServer, from =>
        {
            client = from;
            return server;
        });
        _ = Pass(toServer, toClient, _ => client);
    }

    /// <summary>Loses everything from now on.</summary>
    public bool IsCut { get; set; }

    /// <summary>The port that the client must take for the server's.</summary>
    public int Port => ((IPEndPoint)toClient.Client.LocalEndPoint!).Port;

    public void Dispose()
    {
        toClient.Dispose();
        toServer.Dispose();
    }

    private async Task Pass(UdpClient from, UdpClient to, Func<IPEndPoint, IPEndPoint> receiver)
    {
        var random = new Random(1);
        byte[]? waiting = null;
        while (true)
        {
            UdpReceiveResult packet;
            try
            {
                packet = await from.ReceiveAsync();
            }
            catch (Exception e) when (e is ObjectDisposedException or SocketException)
            {
                return;
            }
            var target = receiver(packet.RemoteEndPoint);
            var luck = random.Next(10);
            if (luck == 0 || IsCut)
                continue;
            if (luck == 1 && waiting is null)
            {
                waiting = packet.Buffer;
                continue;
            }
            to.Send(packet.Buffer, target);
            if (waiting is not null)
                to.Send(waiting, target);
            waiting = null;
        }
    }
}
