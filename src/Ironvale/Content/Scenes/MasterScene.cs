using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Chat;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Modules.Stores;

namespace Ironvale.Content.Scenes;

/// <summary>The master server with its modules.</summary>
public sealed class MasterScene : Scene
{
    /// <summary>
    /// The environment variable with the key that spawners show to the master. Without it, only this machine's own processes
    /// may run game servers; behind a proxy everybody looks like one, so a public master needs a key.
    /// </summary>
    public const string ServerKeyVariable = "IRONVALE_SERVER_KEY";

    // What game servers and spawners may do and players may not.
    private const int ServerLevel = 1;

    protected override IEnumerable<float> Build()
    {
        var key = Environment.GetEnvironmentVariable(ServerKeyVariable);
        if (string.IsNullOrEmpty(key))
            Log.Info(
                "Only this machine's own processes may run games. To let others do so, give them and this master "
                    + $"the same {ServerKeyVariable}.");
        var master = new SceneObject("Master").Add<MasterServerBehaviour>(server =>
        {
            server.TrustsLocalPeers = string.IsNullOrEmpty(key);
            if (!server.TrustsLocalPeers)
                server.Permissions.Add(new ServerBehaviour.PermissionEntry(key!, ServerLevel));
        });
        AddModule(new AuthModule { GetPeerDataPermissionsLevel = ServerLevel });
        AddModule(new ProfilesModule { EditProfilePermissionLevel = ServerLevel });
        AddModule(new RoomsModule { RegisterRoomPermissionLevel = ServerLevel });
        AddModule(new SpawnersModule
        {
            CreateSpawnerPermissionLevel = ServerLevel,
            SpawnedProcessPermissionLevel = ServerLevel,
        });
        AddModule(new LobbiesModule());
        AddModule(new ChatModule());
        AddModule(new MatchmakerModule());
        AddModule(new DemoFactoriesSetup());
        AddModule(new DbFactoryDummy());
        yield return 1;

        void AddModule(Component module) => new SceneObject(module.GetType().Name, master.Object).Add(module);
    }
}
