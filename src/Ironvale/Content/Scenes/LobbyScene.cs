using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Scenes;

/// <summary>The scene behind the menus. The panels are on a canvas of their own, which stays during matches.</summary>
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
