using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>The volumes of music and effects. Changes are heard immediately, and are saved when the player goes back.</summary>
public sealed class UIConfigAudioPanel : Component
{
    private AudioManager? m_musicManager;

    public Slider m_Music { get; set; } = null!;

    public Slider m_SFX { get; set; } = null!;

    public void Load()
    {
        if (m_musicManager is not { } audio)
            return;
        // Setting a slider takes over the values of both, so the volume of the effects is read before the first is set.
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
        audio.MusicVolume = m_Music.Value;
        audio.SFXVolume = m_SFX.Value;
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
