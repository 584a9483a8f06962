using Ironvale.Engine.Audio;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.Audio;

/// <summary>
/// Chooses the music, plays the sounds of menus, and decides how loud the match is and which listener hears it.
/// </summary>
public sealed partial class AudioManager : PersistentSingleton<AudioManager>
{
    private float m_fadeLevel = 1;
    private float m_originalVolume = 1;
    private AudioSource? m_musicSource;

    /// <summary>Seconds of silence before a new piece of music begins.</summary>
    public float m_startDelay { get; set; } = 0.5f;

    /// <summary>
    /// How fast music fades in; a higher value is faster. A frame of t seconds adds t times this value of the volume that is
    /// still missing.
    /// </summary>
    public float m_fadeRate { get; set; } = 2;

    public AudioClip? m_menuMusic { get; set; }

    /// <summary>The music of maps that have none of their own.</summary>
    public AudioClip? m_LevelMusic { get; set; }

    /// <summary>The sound of purchases, repairs and coins that the player is given in the menus.</summary>
    public AudioClip? m_BaySound { get; set; }

    public AudioSource? m_UIEfectsSource { get; set; }

    public AudioMixer AudioMixer => GameMixer.Mixer;

    public AudioSource? MusicSource => m_musicSource;

    public AudioSource? UiEfectsSource => m_UIEfectsSource;

    /// <summary>
    /// Plays a sound of the interface; other sounds go on. Does nothing without a clip, or before the manager exists.
    /// </summary>
    public static void PlaySoundUI(AudioClip? clip, float volumeScale = 1)
    {
        if (InstanceExists)
            Instance.m_UIEfectsSource?.PlayOnce(clip, volumeScale);
    }

    /// <summary>Starts the boss music of the current map, if the map has any.</summary>
    public static void playBosMusic()
    {
        if (InstanceExists && GameSettings.Instance?.map?.bosMusic is { } music)
            Instance.PlayMusic(music, fadeIn: true, loop: true);
    }

    /// <summary>Returns to the usual music of the current map, if its boss music is still the one that plays.</summary>
    public static void stopBosMusic()
    {
        if (InstanceExists && GameSettings.Instance?.map is { bosMusic: { } music } map && Instance.MusicSource?.Clip == music)
            Instance.PlayLevelMusic(map);
    }

    public void PlayMusic(AudioClip? clip, bool fadeIn, bool loop)
    {
        if (m_musicSource is not { } source)
            return;
        source.Stop();
        source.Loop = loop;
        source.Clip = clip;
        source.Play(m_startDelay);
        if (fadeIn && m_fadeRate > 0)
            Fade(source, -m_startDelay);
    }

    public void StopMusic() => m_musicSource?.Stop();

    public void pauseMusic() => m_musicSource?.Pause();

    public void PlayCurrentMusic() => m_musicSource?.Play();

    public void PlayBayItem() => PlaySoundUI(m_BaySound);

    protected override void OnFirstFrame()
    {
        m_musicSource = Object.Require<AudioSource>();
        m_originalVolume = m_musicSource.Volume;
        Scenes.Changed += FollowScene;
        PlayMusic(m_menuMusic, fadeIn: false, loop: true);
        if (GameSettings.InstanceExists)
            GameSettings.Instance.mapChanged += FollowMap;
    }

    protected override void OnFrame()
    {
        if (m_fadeLevel >= 1 || m_fadeRate <= 0 || m_musicSource is null)
            return;
        var level = m_fadeLevel + (1 - m_fadeLevel) * Math.Clamp(Clock.FrameTime * m_fadeRate, 0, 1);
        Fade(m_musicSource, level >= 0.99f ? 1 : level);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Scenes.Changed -= FollowScene;
    }

    private void Fade(AudioSource source, float level)
    {
        m_fadeLevel = level;
        source.Volume = m_originalVolume * MathF.Max(level, 0);
    }

    private void FollowScene(string scene)
    {
        m_musicSource!.Pitch = 1;
        if (scene != LobbyManager.lobbyScene)
            PlayLevelMusic(GameSettings.Instance?.map);
        else if (m_musicSource.Clip != m_menuMusic)
            PlayMusic(m_menuMusic, fadeIn: true, loop: true);
    }

    private void FollowMap(SceneItemDetail? map)
    {
        if (WindowsManager.Instance is { inGameScene: true })
            PlayLevelMusic(map);
    }

    private void PlayLevelMusic(SceneItemDetail? map)
    {
        if (map is not null)
            PlayMusic(map.levelMusic ?? m_LevelMusic, fadeIn: true, loop: true);
    }
}
