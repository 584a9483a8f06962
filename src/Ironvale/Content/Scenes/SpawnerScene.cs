using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Online.Spawning;

namespace Ironvale.Content.Scenes;

/// <summary>The scene of a spawner, which starts game servers on this machine.</summary>
public sealed class SpawnerScene : Scene
{
    protected override IEnumerable<float> Build()
    {
        // Game servers inherit this variable. Without tiered compilation, their code is fast from the first second of a match.
        Environment.SetEnvironmentVariable("DOTNET_TieredCompilation", "0");
        var spawner = new SceneObject("Spawner");
        spawner.Add(new KvSpawnerBehaviour
        {
            PermissionKey = Environment.GetEnvironmentVariable(MasterScene.ServerKeyVariable) ?? "",
        });
        new SceneObject("Connection").Add(new ConnectionToMaster { ConnectOnStart = true }).Object.Add<Reconnects>();
        yield return 1;
    }

    /// <summary>Connects to the master server again after the connection was lost.</summary>
    private sealed class Reconnects : Component
    {
        protected override void OnFirstFrame() => Svm.Connection.Disconnected += Reconnect;

        protected override void OnQuit() => Svm.Connection.Disconnected -= Reconnect;

        private void Reconnect() => StartRoutine(Object.Require<ConnectionToMaster>().StartConnection());
    }
}
