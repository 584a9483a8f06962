using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

/// <summary>
/// Makes the audio listener on this object or on one of its children the default one. Sounds in the world are heard from there,
/// unless exactly one vehicle on the battlefield belongs to a player of this device; then they are heard from that vehicle.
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
