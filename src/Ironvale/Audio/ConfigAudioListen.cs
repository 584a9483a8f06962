using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

/// <summary>Tells the audio manager through which ears its scene is heard when no player's are.</summary>
public sealed class ConfigAudioListen : Component
{
    protected override void OnFirstFrame() => StartRoutine(Register());

    private IEnumerator<Wait?> Register()
    {
        while (!AudioManager.InstanceExists)
            yield return null;
        AudioManager.Instance.AddDefaultListener(Object.GetInTree<AudioListener>());
    }
}
