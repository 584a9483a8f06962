/*
 * Sets up a running master server with login, rooms, spawners and lobbies, and gives lobby tests
 * helpers that act as its clients. The constructor adds the modules and the lobby factories, then
 * starts the server. After that, Create, Join, AddSpawner and RunGameServer send requests over
 * in-memory connections and run the game loop so that the replies arrive. A Guest keeps one
 * logged-in connection and turns the messages that reach it into short lines of text for a test to
 * compare.
 */
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Lobbies;

/// <summary>Base of lobby tests: a master server with lobbies, and guests that record the messages they receive.</summary>
public abstract class LobbyWorld : MasterWorld
{
    protected LobbyWorld()
    {
        AddModule<AuthModule>();
        Rooms = AddModule<RoomsModule>();
        Spawners = AddModule<SpawnersModule>();
        Lobbies = AddModule<LobbiesModule>();
        Lobbies.Object.Add<DemoFactoriesSetup>();
        Svm.Server.DbAccessors.SetAccessor<IAuthDatabase>(new AuthDatabaseDummy());
        GameLoop.Step();
        Master.StartServer();
    }

    private protected RoomsModule Rooms { get; }

    private protected SpawnersModule Spawners { get; }

    private protected LobbiesModule Lobbies { get; }

    private protected static int Create(string factory, Guest by, params (string Key, string Value)[] properties)
    {
        var all = properties.ToDictionary(pair => pair.Key, pair => pair.Value);
        // Set after the copy, so the factory argument wins over a property given under the same
        // key. Two properties with equal keys already fail in ToDictionary.
        all[SvmDictKeys.LobbyFactoryId] = factory;
        var answer = Ask(by.Socket, SvmOpCodes.CreateLobby, all.ToBytes());
        Assert.Equal(ResponseStatus.Success, answer.Status);
        // A successful answer carries the new lobby's id, which Join takes.
        return answer.Number;
    }

    private protected static Guest Join(int lobbyId)
    {
        var guest = new Guest();
        Assert.Equal(ResponseStatus.Success, Ask(guest.Socket, SvmOpCodes.JoinLobby, lobbyId).Status);
        // Drops the messages caused by joining, so that the test's first Heard starts with what
        // happens afterwards.
        guest.Heard();
        return guest;
    }

    /// <summary>
    /// Adds a spawner, which the master server asks to start game servers. This one starts none, but answers every request with
    /// success.
    /// </summary>
    private protected static MemoryClientSocket AddSpawner()
    {
        var spawner = Connect();
        // Both handlers are in place before the spawner registers, so a request that follows the
        // registration at once finds them.
        spawner.SetHandler(SvmOpCodes.SpawnRequest, TestTerms.Free, message => message.Respond(ResponseStatus.Success));
        spawner.SetHandler(SvmOpCodes.KillSpawnedProcess, TestTerms.Free, message => message.Respond(ResponseStatus.Success));
        Ask(spawner, SvmOpCodes.RegisterSpawner, new SpawnerOptions());
        return spawner;
    }

    /// <summary>
    /// Does what a game server does after a spawner has started it: registers its process and a room for players.
    /// </summary>
    private protected MemoryClientSocket RunGameServer(int spawnId, string scene = "")
    {
        var server = Connect();
        // The code has to match the spawn task's own. It is read straight from the module, so the
        // task must exist before this call.
        var code = Spawners.GetSpawnTask(spawnId)!.UniqueCode;
        Ask(server, SvmOpCodes.RegisterSpawnedProcess, new RegisterSpawnedProcessPacket { SpawnId = spawnId, SpawnCode = code });
        RoomController? room = null;
        var options = new RoomOptions
        {
            RoomIp = "1.2.3.4",
            RoomPort = 1500,
            Properties = new() { [SvmDictKeys.SceneName] = scene },
        };
        // The callback fills room while the loop runs for the next 0.1 seconds. The completion
        // request below needs the room's id, so it can't be sent earlier.
        new SvmRoomsServer(server).RegisterRoom(options, (controller, _) => room = controller);
        GameLoop.StepFor(0.1);
        Ask(server, SvmOpCodes.CompleteSpawnProcess, new SpawnFinalizationPacket
        {
            SpawnId = spawnId,
            FinalizationData = new() { [SvmDictKeys.RoomId] = room!.RoomId.ToString() },
        });
        // Lets the messages that follow from the finished spawn arrive before the caller looks for
        // them.
        GameLoop.StepFor(0.1);
        return server;
    }

    private protected sealed class Guest
    {
        /// <summary>
        /// Maps each positive op code to the name of its field, read by reflection. The casts
        /// unbox, so the fields must be shorts, and two fields with the same positive value would
        /// make ToDictionary throw.
        /// </summary>
        private static readonly Dictionary<short, string> Names = typeof(SvmOpCodes).GetFields()
            .Where(field => (short)field.GetValue(null)! > 0)
            .ToDictionary(field => (short)field.GetValue(null)!, field => field.Name);

        public Guest()
        {
            Socket = Connect();
            new SvmAuthClient(Socket).LogInAsGuest((info, _) => Name = info!.Username);
            // The login's callback sets Name during these frames. Clearing the record afterwards
            // keeps the login's own messages out of Heard.
            GameLoop.StepFor(0.1);
            Socket.Received.Clear();
        }

        public MemoryClientSocket Socket { get; }

        public string Name { get; private set; } = "";

        /// <summary>The master server's messages since the last call, in order and without answers to requests.</summary>
        public List<string> Heard()
        {
            // Runs frames first, so that messages still on their way are included.
            GameLoop.StepFor(0.1);
            var messages = Socket.Received.Select(frame => MessageHelper.FromBytes(frame, 0, Socket.Peer)!)
                .Where(message => message.AckRequestId is null);
            // The query reads Received only when ToList runs, so the list must be built before the
            // record is cleared.
            var lines = messages.Select(Describe).ToList();
            Socket.Received.Clear();
            return lines;
        }

        /// <summary>
        /// Decodes the payload in the format that belongs to the op code, and as plain text for
        /// codes not listed. A LeftLobby message with the number 3 becomes "LeftLobby 3", and a
        /// LobbyPropertyChanged with the pair "map" and "x" becomes "LobbyPropertyChanged map x".
        /// </summary>
        private static string Describe(IIncommingMessage message) => $"{Names[message.OpCode]} {message.OpCode switch
        {
            SvmOpCodes.LobbyStateChange => ((LobbyState)message.AsInt()).ToString(),
            SvmOpCodes.LeftLobby => message.AsInt().ToString(),
            SvmOpCodes.LobbyChatMessage => Chat(message.Deserialize(new LobbyChatPacket())),
            SvmOpCodes.LobbyMemberJoined => message.Deserialize(new LobbyMemberData()).Username,
            SvmOpCodes.LobbyMemberPropertyChanged => Change(message.Deserialize(new LobbyMemberPropChangePacket())),
            SvmOpCodes.LobbyPropertyChanged or SvmOpCodes.LobbyMemberChangedTeam or SvmOpCodes.LobbyMemberReadyStatusChange =>
                Pair(message.Deserialize(new StringPairPacket())),
            _ => message.AsString(),
        }}";

        /// <summary>
        /// An error ends with an exclamation mark: "Ann: hi" becomes "Ann: hi!".
        /// </summary>
        private static string Chat(LobbyChatPacket packet) => $"{packet.Sender}: {packet.Message}{(packet.IsError ? "!" : "")}";

        private static string Change(LobbyMemberPropChangePacket packet) =>
            $"{packet.LobbyId} {packet.Username} {packet.Property}={packet.Value}";

        private static string Pair(StringPairPacket packet) => $"{packet.A} {packet.B}";
    }
}
