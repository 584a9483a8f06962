using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Scenes;

/// <summary>What stands behind the menus. Their panels live on a canvas of their own, which stays during matches too.</summary>
public sealed class LobbyScene : Scene
{
    protected override IEnumerable<float> Build()
    {
        var camera = new SceneObject("Camera");
        camera.Add(new Camera { Background = Color.FromRgb(0x131824), ShowsGroundMarks = true });
        camera.Add<AudioListener>();
        camera.Add<ConfigAudioListen>();
        new SceneObject("Quality").Add<PerformaceManager>();
        if (!KvSystemInfo.IsHeadless())
            Outpost.Build(camera.Require<Camera>());
        GameSounds.Prepare();
        yield return 1;
    }
}
