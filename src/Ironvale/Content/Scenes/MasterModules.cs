using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Modules.Chat;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.MasterServer.Modules.Stores;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Regions;

namespace Ironvale.Content.Scenes;

/// <summary>Adds the modules that every master server has, on the internet and on the local network.</summary>
public static class MasterModules
{
    /// <summary>
    /// The permission level of game servers, and of spawners, the programs that start them. Players have a lower one.
    /// </summary>
    public const int ServerLevel = 1;

    /// <param name="master">The object with the master server.</param>
    /// <param name="spawners">The module that has the spawners start game servers.</param>
    public static void Add(SceneObject master, SpawnersModule spawners)
    {
        spawners.CreateSpawnerPermissionLevel = ServerLevel;
        spawners.SpawnedProcessPermissionLevel = ServerLevel;
        Component[] modules =
        [
            new AuthModule { GetPeerDataPermissionsLevel = ServerLevel },
            new ProfilesModule { EditProfilePermissionLevel = ServerLevel },
            new RoomsModule { RegisterRoomPermissionLevel = ServerLevel },
            spawners,
            new LobbiesModule(),
            new ChatModule(),
            new MatchmakerModule(),
            new CustomMatchmakerModule(),
            new RegionsServerInfoModule(),
            new PlayerProfiles(),
            new DemoFactoriesSetup(),
            new DbFactoryDummy(),
        ];
        foreach (var module in modules)
            new SceneObject(module.GetType().Name, master).Add(module);
    }
}
