using System.Diagnostics;
using System.Net.WebSockets;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Bench;

/// <summary>
/// Honest clients of a master server, each of which sends a small request about ten times a second and waits for the answer.
/// </summary>
internal sealed class PatientPlayers
{
    private readonly List<ClientWebSocket> players = [];
    private readonly byte[] answer = new byte[64 * 1024];

    public static async Task<PatientPlayers> Connect(int port, int count)
    {
        var all = new PatientPlayers();
        while (all.players.Count < count)
        {
            var player = new ClientWebSocket();
            player.Options.Proxy = null;
            try
            {
                await player.ConnectAsync(new Uri($"ws://127.0.0.1:{port}/w"), CancellationToken.None);
                all.players.Add(player);
            }
            catch (WebSocketException)
            {
                // The server is still starting.
                await Task.Delay(100);
            }
        }
        return all;
    }

    /// <summary>Opens lobbies, which the master server then has to list.</summary>
    public async Task OpenLobbies(int count)
    {
        var lobby = new Dictionary<string, string>
        {
            [SvmDictKeys.LobbyFactoryId] = "Deathmatch", [SvmDictKeys.IsPublic] = "true", ["story"] = new('x', 1800),
        };
        for (var i = 0; i < count; i++)
            await Ask(players[i], HostileClients.Ask(SvmOpCodes.CreateLobby, lobby.ToBytes()));
    }

    /// <summary>Sends requests for some seconds, and returns the milliseconds that only one answer in twenty exceeds.</summary>
    public async Task<double> Play(double seconds)
    {
        var request = HostileClients.Ask(SvmOpCodes.PeerGuidRequest, []);
        var waits = await Task.WhenAll(players.Select(player => Task.Run(async () =>
        {
            var own = new List<double>();
            for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds; await Task.Delay(100))
                own.Add(await Ask(player, request));
            return own;
        })));
        var all = waits.SelectMany(static own => own).Order().ToList();
        return all[all.Count * 95 / 100];
    }

    private async Task<double> Ask(ClientWebSocket player, byte[] request)
    {
        var watch = Stopwatch.StartNew();
        await player.SendAsync(request, WebSocketMessageType.Binary, true, CancellationToken.None);
        while (!(await player.ReceiveAsync(answer.AsMemory(), CancellationToken.None)).EndOfMessage)
        {
        }
        return watch.Elapsed.TotalMilliseconds;
    }
}
