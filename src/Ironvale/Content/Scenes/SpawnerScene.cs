using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Online.Spawning;

namespace Ironvale.Content.Scenes;

/// <summary>A spawner, which starts game servers on this machine for as long as it runs.</summary>
public sealed class SpawnerScene : Scene
{
    protected override IEnumerable<float> Build()
    {
        // A game server plays from its first second on: it is compiled well at once instead of twice.
        Environment.SetEnvironmentVariable("DOTNET_TieredCompilation", "0");
        var spawner = new SceneObject("Spawner");
        spawner.Add(new KvSpawnerBehaviour
        {
            PermissionKey = Environment.GetEnvironmentVariable(MasterScene.ServerKeyVariable) ?? "",
        });
        new SceneObject("Connection").Add(new ConnectionToMaster { ConnectOnStart = true }).Object.Add<Reconnects>();
        yield return 1;
    }

    /// <summary>A master may be restarted; its spawners come back by themselves.</summary>
    private sealed class Reconnects : Component
    {
        protected override void OnFirstFrame() => Svm.Connection.Disconnected += Reconnect;

        protected override void OnQuit() => Svm.Connection.Disconnected -= Reconnect;

        private void Reconnect() => StartRoutine(Object.Require<ConnectionToMaster>().StartConnection());
    }
}
