using Ironvale.Engine.Tweening;

namespace Ironvale.Audio;

public sealed partial class AudioManager
{
    private const string k_InGameSounds = "InGameSoundsVolume";

    // At this share of a slider nothing is heard any more; a true 0 would be minus infinity decibels.
    private const float k_Silence = 0.001f;

    private float m_musicVolumeLog10;
    private float m_sfxVolumeLog10;
    private float m_lastVolume;
    private bool m_PausedInGameSounds;

    /// <summary>As sliders show it, from 0 to 1.</summary>
    [NotAuthored] public float MusicVolume { get => ToShare(MusicVolumeLog10); set => MusicVolumeLog10 = ToDecibels(value); }

    /// <summary>In decibels, as it is saved.</summary>
    [NotAuthored]
    public float MusicVolumeLog10
    {
        get => m_musicVolumeLog10;
        set
        {
            m_musicVolumeLog10 = value;
            AudioMixer.SetDecibels("MusicVolume", value);
        }
    }

    [NotAuthored] public float SFXVolume { get => ToShare(SFXVolumeLog10); set => SFXVolumeLog10 = ToDecibels(value); }

    [NotAuthored]
    public float SFXVolumeLog10
    {
        get => m_sfxVolumeLog10;
        set
        {
            m_sfxVolumeLog10 = value;
            AudioMixer.SetDecibels("SFXVolume", value);
        }
    }

    /// <summary>Fades the match's sounds away, as at the end of a round.</summary>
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

    /// <summary>Brings them back at once.</summary>
    public void ResumeInGameSounds()
    {
        if (!m_PausedInGameSounds)
            return;
        m_PausedInGameSounds = false;
        Tween.StopAll(AudioMixer);
        AudioMixer.SetDecibels(k_InGameSounds, m_lastVolume);
    }

    // The 40, where sound has 20, is the sliders' own curve: the ear finds their middle in the middle.
    private static float ToDecibels(float share) => 40 * MathF.Log10(MathF.Max(share, k_Silence));

    private static float ToShare(float decibels) => MathF.Pow(10, decibels / 40);
}
