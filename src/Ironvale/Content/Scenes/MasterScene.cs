using Ironvale.MasterServer.Core.Servers;

namespace Ironvale.Content.Scenes;

/// <summary>The master server with its modules.</summary>
public sealed class MasterScene : Scene
{
    protected override IEnumerable<float> Build()
    {
        new SceneObject("Master").Add<MasterServerBehaviour>();
        yield return 1;
    }
}
