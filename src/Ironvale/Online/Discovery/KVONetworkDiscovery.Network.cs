using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Ironvale.Match;

namespace Ironvale.Online.Discovery;

/// <summary>Sends and receives the announcements of games on the local network.</summary>
public sealed partial class KVONetworkDiscovery
{
    private void StartTelling(CancellationToken stop)
    {
        var datagram = EncryptionUtil.Encrypt(Prefix + broadcastData, Key);
        var to = new IPEndPoint(IPAddress.Broadcast, broadcastPort);
        _ = Task.Run(() => Tell(datagram, to, broadcastInterval, stop), CancellationToken.None);
    }

    private static async Task Tell(byte[] datagram, IPEndPoint to, int interval, CancellationToken stop)
    {
        using var client = new UdpClient { EnableBroadcast = true };
        while (true)
        {
            try
            {
                await Task.Delay(interval, stop);
                await client.SendAsync(datagram, to, stop);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (SocketException e)
            {
                // The loop goes on, because the network may come back.
                Log.Warning($"The game can't be announced on the local network: {e.Message}");
            }
        }
    }

    private void TellOnce(string data)
    {
        try
        {
            using var client = new UdpClient { EnableBroadcast = true };
            client.Send(EncryptionUtil.Encrypt(Prefix + data, Key), new IPEndPoint(IPAddress.Broadcast, broadcastPort));
        }
        catch (SocketException e)
        {
            Log.Warning($"The end of the game can't be announced on the local network: {e.Message}");
        }
    }

    private void StartListening(CancellationToken stop)
    {
        var client = new UdpClient();
        try
        {
            // Several copies of the game can run on one machine and listen on the same port.
            client.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            client.Client.Bind(new IPEndPoint(IPAddress.Any, broadcastPort));
        }
        catch (SocketException e)
        {
            running = false;
            client.Dispose();
            Log.Exception(e, "listening to games on the local network");
            return;
        }
        var key = Key;
        var prefix = Prefix;
        _ = Task.Run(() => Listen(client, key, prefix, stop), CancellationToken.None);
    }

    private async Task Listen(UdpClient client, byte[] key, string prefix, CancellationToken stop)
    {
        using var listener = client;
        var earshot = new Earshot();
        // Anyone on the network can send nonsense, as often as they like, which must not fill the player's disk.
        var complaints = new Allowance { Most = 10, PerSecond = 0.01 };
        while (!stop.IsCancellationRequested)
        {
            try
            {
                var datagram = await listener.ReceiveAsync(stop);
                if (earshot.Hears(datagram.RemoteEndPoint.Address))
                    Hear(datagram, key, prefix, stop);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception e)
            {
                if (complaints.Take())
                    Log.Exception(e, "a game on the local network");
            }
        }
    }

    private void Hear(UdpReceiveResult datagram, byte[] key, string prefix, CancellationToken stop)
    {
        if (Decipher(datagram.Buffer, key) is not { } text || !text.StartsWith(prefix, StringComparison.Ordinal))
            return;
        var match = MatchGame.DeserializeB64(text[prefix.Length..]);
        Take(match with { NetworkAddress = datagram.RemoteEndPoint.Address.ToString() }, stop);
    }

    /// <summary>Decrypts an announcement; null if that fails, as with another program's message.</summary>
    private static string? Decipher(byte[] datagram, byte[] key)
    {
        try
        {
            return EncryptionUtil.Decrypt(datagram, key);
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>
    /// Keeps the announced game until the next frame, which passes it to the listeners. Only the latest announcement of each game
    /// counts.
    /// </summary>
    internal void Take(MatchGame match, CancellationToken stop)
    {
        lock (m_lock)
        {
            if (stop.IsCancellationRequested)
                return;
            m_InternalReceived.RemoveAll(known => known.IsSame(match));
            m_InternalReceived.Add(match);
        }
    }
}
