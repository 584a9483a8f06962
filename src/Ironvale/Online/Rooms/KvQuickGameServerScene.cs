using Ironvale.MasterServer.Core;
using Ironvale.Match;

namespace Ironvale.Online.Rooms;

/// <summary>Loads the game server's map as soon as the process is connected to the master server.</summary>
public sealed class KvQuickGameServerScene : Component
{
    protected override void OnFirstFrame() => Svm.Connection.AddConnectionListener(LoadMap);

    protected override void OnDestroyed() => Svm.Connection.RemoveConnectionListener(LoadMap);

    private static void LoadMap()
    {
        var scene = Svm.Args.LoadScene;
        if (scene == GameConsts.K_RANDOM_SCENE)
            scene = GameSettings.Instance!.GetRandomMultiplayerScene();
        if (scene is null)
            Log.Error("A scene to load was not provided");
        // Players send the name of the map, so it may be invalid. Then the process ends, because otherwise it would run for ever
        // without players.
        if (scene is null || !GameSettings.Instance!.HasBattlefield(scene))
        {
            GameLoop.Quit($"there is no map \"{scene}\" for a game server", 1);
            return;
        }
        GameSettings.Instance.isOnline = true;
        Scenes.Load(scene);
    }
}
