using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>
/// Stands between a client and a server on this machine. Unless told otherwise it loses one packet in ten and lets another one in
/// ten wait until the next has passed.
/// </summary>
internal sealed class BadLine : IDisposable
{
    private readonly UdpClient toClient = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly UdpClient toServer = new(new IPEndPoint(IPAddress.Loopback, 0));
    private IPEndPoint server;
    private IPEndPoint client = new(IPAddress.Loopback, 0);

    public BadLine(int serverPort)
    {
        server = new IPEndPoint(IPAddress.Loopback, serverPort);
        _ = Pass(toClient, toServer, packet =>
        {
            client = packet.RemoteEndPoint;
            if (Intercept?.Invoke(packet.Buffer) is not { } answer)
                return server;
            toClient.Send(answer, client);
            return null;
        });
        _ = Pass(toServer, toClient, _ =>
        {
            FromServer++;
            return client;
        });
    }

    /// <summary>Loses everything from now on.</summary>
    public bool IsCut { get; set; }

    /// <summary>The share of packets that get lost.</summary>
    public double Loss { get; set; } = 0.1;

    /// <summary>The share of packets that wait until the next one has passed.</summary>
    public double Swapped { get; set; } = 0.1;

    /// <summary>Milliseconds that each packet takes one way, at least.</summary>
    public int Delay { get; set; }

    /// <summary>Milliseconds that it takes longer, at most.</summary>
    public int Jitter { get; set; }

    /// <summary>Packets that the server has sent.</summary>
    public int FromServer { get; private set; }

    /// <summary>Answers a client's packet in place of the server, which then doesn't get it; null lets it pass.</summary>
    public Func<byte[], byte[]?>? Intercept { get; set; }

    /// <summary>The port that the client must take for the server's.</summary>
    public int Port => ((IPEndPoint)toClient.Client.LocalEndPoint!).Port;

    /// <summary>Leads to another server of this machine.</summary>
    public void LeadTo(int serverPort) => server = new IPEndPoint(IPAddress.Loopback, serverPort);

    public void Dispose()
    {
        toClient.Dispose();
        toServer.Dispose();
    }

    private async Task Pass(UdpClient from, UdpClient to, Func<UdpReceiveResult, IPEndPoint?> receiver)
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
            catch (ObjectDisposedException)
            {
                return;
            }
            catch (SocketException)
            {
                // A server that has ended refuses packets; its successor may not.
                continue;
            }
            var target = receiver(packet);
            var luck = random.NextDouble();
            if (luck < Loss || IsCut || target is null)
                continue;
            if (luck < Loss + Swapped && waiting is null)
            {
                waiting = packet.Buffer;
                continue;
            }
            Send(to, packet.Buffer, target, random);
            if (waiting is not null)
                Send(to, waiting, target, random);
            waiting = null;
        }
    }

    private void Send(UdpClient to, byte[] packet, IPEndPoint target, Random random)
    {
        if (Delay + Jitter == 0)
            Deliver();
        else
            Task.Delay(Delay + random.Next(Jitter + 1)).ContinueWith(_ => Deliver(), TaskScheduler.Default);

        void Deliver()
        {
            try
            {
                to.Send(packet, target);
            }
            catch (Exception e) when (e is ObjectDisposedException or SocketException)
            {
                // The line has ended meanwhile.
            }
        }
    }
}
