/*
 * Run sets up a master server on in-memory sockets, registers one simulated spawner, and has
 * AddPlayer connect each player and send a request. The requests are then worked off in
 * GameLoop.Step, which Run repeats until the shared counter, raised from the players' status
 * handlers, reaches Players. The server has to be started before anything connects, and the
 * spawner is registered before the first player asks.
 */
using System.Diagnostics;
using Ironvale.Engine.Objects;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Spawning;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>
/// Players who all ask a master server for a quick match at the same moment. Connections and game servers are simulated in
/// memory.
/// </summary>
public sealed class Seating : Measurement
{
    private const int Players = 10_000;
    /// <summary>
    /// 10,000 players on 4 maps are 2,500 a map, which fill 250 matches of ten with nobody left
    /// over. Keep the division even, since Run steps until the last player is seated.
    /// </summary>
    private const int Places = 10;
    private const int Maps = 4;

    public override string Question => $"How fast do {Players:#,0} waiting players get their matches?";

    public override void Run()
    {
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        var master = new SceneObject("Master").Add<MasterServerBehaviour>();
        master.Object.Add<RoomsModule>();
        master.Object.Add<CustomSpawnersModule>();
        master.Object.Add<CustomMatchmakerModule>();
        master.StartServer();
        AddSpawner();
        var seated = 0;
        for (var i = 0; i < Players; i++)
            AddPlayer(i % Maps, () => seated++);
        var longest = 0.0;
        // Taken after AddSpawner, so that its 0.2 seconds of game time don't count.
        var begin = Clock.GameTime;
        var (seconds, _) = CostOf(() =>
        {
            // The longest frame is measured only after this one, which handles all requests together. Real connections would
            // spread them over several frames.
            GameLoop.Step();
            while (seated < Players)
            {
                var frame = Stopwatch.StartNew();
                GameLoop.Step();
                longest = Math.Max(longest, frame.Elapsed.TotalMilliseconds);
            }
        });
        Report("game time until all have one", Clock.GameTime - begin, "s");
        Report("processor time of it", seconds, "s");
        Report("longest frame", longest, "ms");
    }

    private static MemoryClientSocket Connect()
    {
        var socket = new MemoryClientSocket();
        socket.Connect("127.0.0.1", 5000);
        return socket;
    }

    private static void AddSpawner()
    {
        var spawner = Connect();
        // Answers each spawn request with success but starts no process.
        spawner.SetHandler(
            SvmOpCodes.SpawnRequest, new(Sender.Anybody, 10_000, 10_000),
            static message => message.Respond(ResponseStatus.Success));
        spawner.SendMessage(SvmOpCodes.RegisterSpawner, new SpawnerOptions { Region = "eu" }.ToBytes(), static (_, _) => { });
        // Gives the registration time to be handled before players ask for matches.
        GameLoop.StepFor(0.2);
    }

    private static void AddPlayer(int map, Action whenSeated)
    {
        var player = Connect();
        // The peer with the highest id is taken as the one just connected, so no other connection
        // may come between these two lines. It gets its user directly, without a login message.
        var peer = MasterServerBehaviour.instance!.ConnectedPeers.Values.MaxBy(static one => one.Id)!;
        peer.AddExtension<IUserExtension>(new UserExtension(peer));
        var isSeated = false;
        player.SetHandler(CustomOpCodes.MatchmakerStatus, new(Sender.Anybody, 10_000, 10_000), message =>
        {
            var status = message.Deserialize(new CustomMatchmakerStatusPacket()).status;
            // A player counts once, as soon as a game server is being started for the match. A
            // repeated status would otherwise end the loop in Run too early.
            if (isSeated || status != StatusMatchemakr.StartingGameServer)
                return;
            isSeated = true;
            whenSeated();
        });
        var wish = new CustomMatchmakerStartGamePacket
        {
            playersPerMatch = Places,
            matchProperts = new() { [SvmDictKeys.Region] = "us;eu", [SvmDictKeys.SceneName] = $"map {map}" },
        };
        player.SendMessage(CustomOpCodes.RequestMatchmakerGame, wish.ToBytes(), static (_, _) => { });
    }
}
