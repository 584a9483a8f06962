using System.Net;
using System.Net.Sockets;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>
/// A TCP relay between clients and a server on this machine. It can let the connections hang, as a lost network does, and delay
/// what they carry.
/// </summary>
internal sealed class StalledLine
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private volatile bool isCut;
    private int serverPort;

    public StalledLine(int serverPort)
    {
        this.serverPort = serverPort;
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public bool IsCut { get => isCut; set => isCut = value; }

    /// <summary>The time in milliseconds that data takes in one direction.</summary>
    public int Delay { get; set; }

    /// <summary>Leads new connections to another server of this machine.</summary>
    public void LeadTo(int otherPort) => serverPort = otherPort;

    private async Task Accept()
    {
        while (true)
        {
            var client = await listener.AcceptTcpClientAsync();
            while (isCut)
                await Task.Delay(50);
            var server = new TcpClient { NoDelay = true };
            client.NoDelay = true;
            await server.ConnectAsync(IPAddress.Loopback, serverPort);
            _ = Pass(client, server);
            _ = Pass(server, client);
        }
    }

    private async Task Pass(TcpClient from, TcpClient to)
    {
        var buffer = new byte[16_384];
        // Once data arrives while the line is cut, this connection stays stuck for ever, as a real one does for a long time.
        var hasHung = false;
        var last = Task.CompletedTask;
        try
        {
            while (await from.GetStream().ReadAsync(buffer) is var count and > 0)
            {
                hasHung |= isCut;
                while (hasHung)
                    await Task.Delay(1000);
                last = Write(buffer[..count], last, Task.Delay(Delay));
                if (Delay == 0)
                    await last;
            }
            await last;
        }
        catch (IOException)
        {
            // One end has closed the connection.
        }
        from.Dispose();
        to.Dispose();

        async Task Write(byte[] data, Task earlier, Task arrival)
        {
            await earlier;
            await arrival;
            await to.GetStream().WriteAsync(data);
        }
    }
}
