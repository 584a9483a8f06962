using Ironvale.Engine.Tweening;

namespace Ironvale.Audio;

public sealed partial class AudioManager
{
    private const string k_InGameSounds = "InGameSoundsVolume";

    // A slider below this share is silent. The limit keeps the logarithm finite at 0.
    private const float k_Silence = 0.001f;

    private float m_musicVolumeLog10;
    private float m_sfxVolumeLog10;
    private float m_lastVolume;
    private bool m_PausedInGameSounds;

    /// <summary>The music's volume as a slider's share, from 0 to 1.</summary>
    public float MusicVolume { get => ToShare(MusicVolumeLog10); set => MusicVolumeLog10 = ToDecibels(value); }

    /// <summary>The music's volume in decibels, which is how settings are saved.</summary>
    public float MusicVolumeLog10
    {
        get => m_musicVolumeLog10;
        set
        {
            m_musicVolumeLog10 = value;
            AudioMixer.SetDecibels("MusicVolume", value);
        }
    }

    public float SFXVolume { get => ToShare(SFXVolumeLog10); set => SFXVolumeLog10 = ToDecibels(value); }

    public float SFXVolumeLog10
    {
        get => m_sfxVolumeLog10;
        set
        {
            m_sfxVolumeLog10 = value;
            AudioMixer.SetDecibels("SFXVolume", value);
        }
    }

    /// <summary>Fades all sounds of the match to silence within 2 seconds.</summary>
    public void StopInGameSounds()
    {
        if (m_PausedInGameSounds)
            return;
        m_PausedInGameSounds = true;
        m_lastVolume = AudioMixer.GetDecibels(k_InGameSounds);
        Tween.Of(AudioMixer)
            .To(
                () => AudioMixer.GetDecibels(k_InGameSounds),
                decibels => AudioMixer.SetDecibels(k_InGameSounds, decibels),
                -80,
                2)
            .Play();
    }

    /// <summary>
    /// Sets the match's sounds back to the volume that they had before <see cref="StopInGameSounds"/>, without a fade.
    /// </summary>
    public void ResumeInGameSounds()
    {
        if (!m_PausedInGameSounds)
            return;
        m_PausedInGameSounds = false;
        Tween.StopAll(AudioMixer);
        AudioMixer.SetDecibels(k_InGameSounds, m_lastVolume);
    }

    // A factor of 40 instead of the physical 20 makes the middle of a slider sound half as loud as its end.
    private static float ToDecibels(float share) => 40 * MathF.Log10(MathF.Max(share, k_Silence));

    private static float ToShare(float decibels) => MathF.Pow(10, decibels / 40);
}
