using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Audio;

/// <summary>
/// While exactly one vehicle on the battlefield belongs to a player of this device, the match is heard from that vehicle.
/// Otherwise the scene's default listener hears it.
/// </summary>
public sealed partial class AudioManager
{
    private readonly List<AudioListener> m_ListPlayerAudioListener = [];
    private AudioListener? m_defaultAudioListener;

    public void AddDefaultListener(AudioListener? listener)
    {
        m_defaultAudioListener = listener;
        ConfigureAudioListener();
    }

    /// <summary>Chooses the listener again. To be called when a player's vehicle has appeared or disappeared.</summary>
    public void ConfigureAudioListener()
    {
        m_ListPlayerAudioListener.RemoveAll(static listener => !listener.IsAlive());
        var isAlone = m_ListPlayerAudioListener.Count(static listener => listener.Object.ActiveInTree) == 1;
        if (m_defaultAudioListener.IsAlive())
            m_defaultAudioListener.Enabled = !isAlone;
        foreach (var listener in m_ListPlayerAudioListener)
            listener.Enabled = isAlone;
    }

    public void AddPlayerListener(AudioListener listener)
    {
        if (!m_ListPlayerAudioListener.Contains(listener))
        {
            m_ListPlayerAudioListener.Add(listener);
            listener.TurnsWith = Camera.Main?.Object;
        }
        ConfigureAudioListener();
    }

    public void AddPlayerListener(SceneObject vehicle)
    {
        if (vehicle.Get<AudioListener>() is { } listener)
            AddPlayerListener(listener);
    }

    public void RemovePlayerListener(AudioListener listener)
    {
        if (m_ListPlayerAudioListener.Remove(listener))
            ConfigureAudioListener();
    }

    public void RemovePlayerListener(SceneObject vehicle)
    {
        if (vehicle.Get<AudioListener>() is { } listener)
            RemovePlayerListener(listener);
    }
}
