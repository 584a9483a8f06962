using System.Diagnostics;
using System.Net.WebSockets;
using System.Text.Json;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.Bench;

/// <summary>A player who is signed in on a master server, and sends what the game sends.</summary>
internal sealed class LoadedPlayer(ClientWebSocket socket) : IDisposable
{
    private const double LongestSilence = 10;

    private readonly byte[] answer = new byte[64 * 1024];
    private SecretLine? line;
    private int battles = 1000;

    /// <summary>The state of the player's account after the last save.</summary>
    public long State { get; set; }

    /// <param name="port">The port of the master server on this machine.</param>
    /// <param name="token">The secret of the player's device.</param>
    /// <param name="address">The device's address, if the master server believes this machine as a proxy.</param>
    public static async Task<LoadedPlayer> Connect(int port, string token, string? address = null)
    {
        while (true)
        {
            var socket = new ClientWebSocket();
            socket.Options.Proxy = null;
            if (address is not null)
                socket.Options.SetRequestHeader("X-Forwarded-For", address);
            try
            {
                await socket.ConnectAsync(new Uri($"ws://127.0.0.1:{port}/w"), CancellationToken.None);
                var player = new LoadedPlayer(socket);
                using var keys = SecretLine.MakeKeys();
                player.line = SecretLine.Agree(keys, await player.Send(PlayersOpCodes.Hello, keys.ExportSubjectPublicKeyInfo()));
                await player.Ask(new EnterRequest(token, IsSignedIn: true));
                return player;
            }
            catch (WebSocketException)
            {
                // The master server is still starting.
                await Task.Delay(100);
            }
        }
    }

    /// <summary>A save of a usual profile, with some entries of its ledger.</summary>
    public static SaveRequest Describe(string user, IEnumerable<int> entries, long state)
    {
        var item = new FireBaseDataStoreItem
        {
            UserID = user,
            playerName = user,
            unlockedTanks2 = [.. Enumerable.Range(0, 5).Select(static i => new UnlockTank { tankID = $"tank {i}" })],
            levels = [.. Enumerable.Range(0, 10).Select(static i => new LevelData($"level {i}"))],
        };
        var ledger = entries.Select(static entry => new Transactions
        {
            transactionID = Guid.NewGuid().ToString(),
            coins = entry,
            score = 10,
            source = "Round_M",
            dateTime = Transactions.GenerateDateTime(),
        });
        return new SaveRequest(
            state, ProfileFormat.Pack(item), LedgerFormat.Write(ledger), ProfileFormat.Pack(new FireBaseDataDevice()),
            new Dictionary<string, long> { [Leaderboards.Score] = entries.Last() * 100 });
    }

    /// <summary>Finishes a battle now and then, and returns the milliseconds that each save took.</summary>
    public async Task<List<double>> Play(int number, double seconds, CancellationToken end)
    {
        var waits = new List<double>();
        var next = TimeSpan.FromSeconds(Random.Shared.NextDouble() * seconds);
        for (var clock = Stopwatch.StartNew(); !end.IsCancellationRequested; next += TimeSpan.FromSeconds(seconds))
        {
            // The socket answers the server's pings only while it waits for an answer.
            for (; clock.Elapsed < next && !end.IsCancellationRequested; await Ask(new LoadRequest(State)))
                await Task.Delay(TimeSpan.FromSeconds(Math.Clamp((next - clock.Elapsed).TotalSeconds, 0, LongestSilence)));
            var watch = Stopwatch.StartNew();
            var saved = await Ask(Describe($"player{number}", Enumerable.Range(battles += 4, 4), State));
            State = saved.State ?? throw new InvalidOperationException("The master server has refused a save.");
            waits.Add(watch.Elapsed.TotalMilliseconds);
        }
        return waits;
    }

    public async Task<T> Ask<T>(PlayersRequest<T> request)
    {
        var answer = new Parts();
        for (var part = await Begin(request); !answer.Add(part); part = await Send(PlayersOpCodes.Request, Parts.Next))
            continue;
        var text = line!.Open(answer.Take());
        return Refusal.Read(text) is { } refusal ? throw refusal : JsonSerializer.Deserialize<T>(text)!;
    }

    /// <summary>Sends a request, and returns the first part of the answer.</summary>
    public async Task<byte[]> Begin(PlayersRequest request)
    {
        var parts = Parts.Split(line!.Close(request.Write()), Parts.LongestToMaster);
        foreach (var part in parts[..^1])
            await socket.SendAsync(
                MessageHelper.Create(PlayersOpCodes.Request, part).ToBytes(), WebSocketMessageType.Binary, true, default);
        return await Send(PlayersOpCodes.Request, parts[^1]);
    }

    public void Dispose() => socket.Dispose();

    private async Task<byte[]> Send(short opCode, byte[] data)
    {
        await socket.SendAsync(HostileClients.Ask(opCode, data), WebSocketMessageType.Binary, true, default);
        var count = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(answer.AsMemory(count), default);
            count += part.Count;
            if (part.EndOfMessage)
                return MessageHelper.FromBytes(answer.AsSpan(0, count), 0, new UnconnectedPeer())!.AsBytes();
        }
    }
}
