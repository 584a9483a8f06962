using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>
/// A UDP relay between a client and a server on this machine. By default it loses one packet in ten and delays another
/// one in ten until the next packet has passed.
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
        _ = Pass(toServer, toClient, packet =>
        {
            FromServer++;
            if (Deliver is not { } deliver)
                return client;
            foreach (var delivered in deliver(packet.Buffer))
                toClient.Send(delivered, client);
            return null;
        });
    }

    /// <summary>Whether the line is interrupted, so that packets get lost.</summary>
    public bool IsCut { get; set; }

    /// <summary>The share of packets that get lost, from 0 to 1.</summary>
    public double Loss { get; set; } = 0.1;

    /// <summary>The share of packets that wait until the next one has passed, from 0 to 1.</summary>
    public double Swapped { get; set; } = 0.1;

    /// <summary>The least time in milliseconds that a packet takes in one direction.</summary>
    public int Delay { get; set; }

    /// <summary>The most that is added to the delay of a packet, in milliseconds.</summary>
    public int Jitter { get; set; }

    /// <summary>The number of packets that the server has sent.</summary>
    public int FromServer { get; private set; }

    /// <summary>
    /// Answers a client's packet in place of the server, which then doesn't receive it. A null answer lets the packet
    /// pass.
    /// </summary>
    public Func<byte[], byte[]?>? Intercept { get; set; }

    /// <summary>
    /// Returns the packets that the client receives in place of one packet from the server. They are sent immediately, in this
    /// order. While this is null, the server's packets are lost and delayed at random.
    /// </summary>
    public Func<byte[], byte[][]>? Deliver { get; set; }

    /// <summary>The port to which the client connects.</summary>
    public int Port => ((IPEndPoint)toClient.Client.LocalEndPoint!).Port;

    /// <summary>Sends the client's packets to another server of this machine from now on.</summary>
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
                // The port of a server that has stopped refuses packets. The next server may use the relay.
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
                // The relay was disposed while the packet was delayed, or the receiver is gone.
            }
        }
    }
}
