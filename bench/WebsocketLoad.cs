using System.Buffers.Binary;
using System.Diagnostics;
using System.Net.Sockets;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Bench;

/// <summary>
/// Many clients that each keep a number of small requests open. They write websocket frames by hand, which takes little time, so
/// that the server's speed decides the result. Every answer is checked.
/// </summary>
internal sealed class WebsocketLoad
{
    /// <summary>The request that opens a websocket.</summary>
    public static readonly byte[] Greeting = (
        "GET /w HTTP/1.1\r\nHost: bench\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        + "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n\r\n").ToBytes();

    private readonly List<Client> clients = [];

    public static async Task<WebsocketLoad> Connect(int port, int connections, int underWay, int answerLength, int idAt)
    {
        var load = new WebsocketLoad();
        for (var i = 0; i < connections; i++)
        {
            var client = new Client(underWay, answerLength, idAt);
            await client.Connect(port);
            load.clients.Add(client);
        }
        return load;
    }

    /// <summary>Returns the answers per second. All requests are answered when it returns.</summary>
    public async Task<double> Measure(TimeSpan duration)
    {
        var watch = Stopwatch.StartNew();
        var counts = await Task.WhenAll(clients.Select(client => Task.Run(() => client.Run(watch, duration))));
        return counts.Sum() / watch.Elapsed.TotalSeconds;
    }

    private sealed class Client(int underWay, int answerLength, int idAt)
    {
        private const byte Ping = 0x89;
        private const byte Pong = 0x8A;
        private const int FrameHead = 2;
        private const int Mask = 4;
        private const int RequestLength = 11;
        private const int Size = FrameHead + Mask + RequestLength;

        private Socket socket = null!;
        private readonly byte[] requests = new byte[Size * underWay];
        private readonly byte[] answers = new byte[64 * 1024];
        private int lastSent;
        private int lastAnswered;
        private int unread;

        public async Task Connect(int port)
        {
            socket = await ConnectWhenReady(port);
            await socket.SendAsync(Greeting);
            for (var count = 0; !answers.AsSpan(0, count).EndsWith("\r\n\r\n"u8);)
                count += await socket.ReceiveAsync(answers.AsMemory(count));
            for (var i = 0; i < underWay; i++)
                WriteRequest(requests.AsSpan(i * Size, Size));
        }

        public async Task<long> Run(Stopwatch watch, TimeSpan duration)
        {
            var first = lastAnswered;
            while (true)
            {
                if (watch.Elapsed < duration)
                    await SendRequests(underWay - (lastSent - lastAnswered));
                if (lastSent == lastAnswered)
                    return lastAnswered - first;
                var count = await socket.ReceiveAsync(answers.AsMemory(unread));
                if (count == 0)
                    throw new InvalidOperationException("The server has ended.");
                unread += count;
                await ReadAnswers();
            }
        }

        /// <summary>Connects to a server that may still be starting.</summary>
        private static async Task<Socket> ConnectWhenReady(int port)
        {
            for (var attempt = 0; ; attempt++)
            {
                var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                try
                {
                    await socket.ConnectAsync("127.0.0.1", port);
                    return socket;
                }
                catch (SocketException) when (attempt < 100)
                {
                    socket.Dispose();
                    await Task.Delay(100);
                }
            }
        }

        // Writes a request for this connection's permission level. A mask of zeros leaves the data unchanged.
        private static void WriteRequest(Span<byte> frame)
        {
            frame[0] = 0x82;
            frame[1] = 0x80 | RequestLength;
            frame[FrameHead + Mask] = (byte)MessageFlag.AckRequest;
            BinaryPrimitives.WriteInt16BigEndian(frame[(FrameHead + Mask + 1)..], SvmOpCodes.RequestPermissionLevel);
        }

        private async Task SendRequests(int count)
        {
            for (var i = 0; i < count; i++)
                BinaryPrimitives.WriteInt32BigEndian(requests.AsSpan(i * Size + FrameHead + Mask + 7), ++lastSent);
            await socket.SendAsync(requests.AsMemory(0, count * Size));
        }

        private async Task ReadAnswers()
        {
            var at = 0;
            while (unread - at >= FrameHead && unread - at >= FrameHead + answers[at + 1])
            {
                var frame = answers.AsMemory(at, FrameHead + answers[at + 1]);
                at += frame.Length;
                if (frame.Span[0] == Ping)
                    await AnswerPing(frame);
                else
                    CheckAnswer(frame.Span);
            }
            answers.AsSpan(at, unread - at).CopyTo(answers);
            unread -= at;
        }

        /// <summary>Answers a ping, which the server sends after half a minute without data.</summary>
        private async Task AnswerPing(ReadOnlyMemory<byte> ping) =>
            await socket.SendAsync((byte[])[Pong, (byte)(0x80 | ping.Span[1]), 0, 0, 0, 0, .. ping.Span[FrameHead..]]);

        private void CheckAnswer(ReadOnlySpan<byte> frame)
        {
            lastAnswered++;
            if (frame.Length != FrameHead + answerLength
                || BinaryPrimitives.ReadInt32BigEndian(frame[(FrameHead + idAt)..]) != lastAnswered)
                throw new InvalidOperationException($"Request {lastAnswered} got a wrong answer.");
        }
    }
}
