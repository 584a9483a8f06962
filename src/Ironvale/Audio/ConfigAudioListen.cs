using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

/// <summary>
/// Makes the audio listener below this object the scene's default one, which hears the match while no single player's does.
/// </summary>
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
