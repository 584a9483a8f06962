using System.Net;
using System.Net.Sockets;

namespace Ironvale.EndToEnd.Online;

/// <summary>Carries connections to the master server of this machine, and can let them hang, as a lost network does.</summary>
internal sealed class StalledLine
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private volatile bool isCut;

    public StalledLine(int masterPort)
    {
        listener.Start();
        _ = Accept(masterPort);
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public bool IsCut { get => isCut; set => isCut = value; }

    private async Task Accept(int masterPort)
    {
        while (true)
        {
            var player = await listener.AcceptTcpClientAsync();
            while (isCut)
                await Task.Delay(50);
            var master = new TcpClient();
            await master.ConnectAsync(IPAddress.Loopback, masterPort);
            _ = Pass(player, master);
            _ = Pass(master, player);
        }
    }

    private async Task Pass(TcpClient from, TcpClient to)
    {
        var buffer = new byte[16_384];
        // Once data arrives while the line is cut, this connection stays stuck for ever, as a real one does for a long time.
        var hasHung = false;
        try
        {
            while (await from.GetStream().ReadAsync(buffer) is var count and > 0)
            {
                hasHung |= isCut;
                while (hasHung)
                    await Task.Delay(1000);
                await to.GetStream().WriteAsync(buffer.AsMemory(0, count));
            }
        }
        catch (IOException)
        {
            // One end has closed the connection.
        }
        from.Dispose();
        to.Dispose();
    }
}
