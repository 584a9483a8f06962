using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>How loud music and effects are. What is heard follows the sliders; leaving the panel saves them.</summary>
public sealed class UIConfigAudioPanel : Component
{
    // While a finger drags the slider.
    private const float k_sampleSeconds = 0.15f;

    private AudioManager? m_musicManager;
    private double m_sampledAt = double.NegativeInfinity;

    public Slider m_Music { get; set; } = null!;

    public Slider m_SFX { get; set; } = null!;

    /// <summary>Tells the ear how loud effects are now; the music tells it by itself.</summary>
    public AudioClip? m_SampleClip { get; set; }

    public void Load()
    {
        if (m_musicManager is not { } audio)
            return;
        // Either slider's change sets both volumes.
        var effects = audio.SFXVolume;
        m_Music.Value = audio.MusicVolume;
        m_SFX.Value = effects;
    }

    public void Save()
    {
        if (m_musicManager is not null)
            PlayerDataManager.Instance!.SaveDataAsync();
    }

    public void OnValueChange(float pValue) => OnVolumeChanged();

    public void OnVolumeChanged()
    {
        if (m_musicManager is not { } audio)
            return;
        var changesEffects = MathF.Abs(audio.SFXVolume - m_SFX.Value) > 0.002f;
        audio.MusicVolume = m_Music.Value;
        audio.SFXVolume = m_SFX.Value;
        if (changesEffects && Clock.HasReallyPassed(m_sampledAt, k_sampleSeconds))
        {
            m_sampledAt = Clock.RealTime;
            AudioManager.PlaySoundUI(m_SampleClip);
        }
        var player = PlayerDataManager.Instance!;
        player.MusicVolume = audio.MusicVolumeLog10;
        player.SfxVolume = audio.SFXVolumeLog10;
    }

    public void LazyLoad() => m_musicManager ??= AudioManager.Instance;

    protected override void OnEnabled()
    {
        LazyLoad();
        Load();
        WindowsManager.Instance!.OnBackAction!.Enqueue(Save);
        AnalyticsManager.ScreenVisit("settings", ("Option", "Audio"));
    }

    protected override void OnFirstFrame()
    {
        m_Music.Changed.Add(OnValueChange);
        m_SFX.Changed.Add(OnValueChange);
    }
}
