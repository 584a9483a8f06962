namespace Ironvale.Engine.Audio;

/// <summary>
/// Plays sounds at its object's place. Without loudspeakers it plays all the same, in silence: clips last as long,
/// and soldiers hear them.
/// </summary>
public sealed class AudioSource : Component
{
    private readonly List<Playback> playing = [];
    private Playback? main;
    private float? due;

    /// <summary>What <see cref="Play()"/> plays. Changing it doesn't change what plays already.</summary>
    public AudioClip? Clip { get; set; }

    /// <summary>Whether <see cref="Clip"/> starts again at its end, without a gap.</summary>
    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>The speed, which also moves the pitch: 2 is an octave up and half as long.</summary>
    public float Pitch { get; set; } = 1;

    public MixerGroup? Group { get; set; }

    /// <summary>Music and interface sounds are not: they sound the same everywhere, and need no listener.</summary>
    public bool IsPositional { get; set; } = true;

    /// <summary>Up to this many metres it is as loud as it can be; beyond, twice as far is half as loud.</summary>
    public float NearDistance { get; set; } = 10;

    /// <summary>Beyond it there is silence.</summary>
    public float FarDistance { get; set; } = 150;

    /// <summary>Whether it goes on while <see cref="AudioListener.IsPaused"/>, as the menu's clicks do.</summary>
    public bool PlaysInPause { get; set; }

    /// <summary>Whether anything of it sounds or waits to; not while paused.</summary>
    public bool IsPlaying => playing.Exists(static sound => !sound.IsPaused);

    /// <summary>Seconds into the clip; negative while a delayed one waits.</summary>
    public double Time => main?.Time ?? 0;

    /// <summary>Starts the clip, again if it plays already; goes on with it after <see cref="Pause"/>.</summary>
    public void Play() => Play(0);

    public void Play(float delay)
    {
        if (!IsRunning)
        {
            // Whoever asks for it while their common tree is being switched on may come before this source does.
            due = Enabled && Object.ActiveInTree ? delay : null;
            return;
        }
        if (main is { IsPaused: true } && delay <= 0 && main.Clip == Clip)
        {
            main.IsPaused = false;
            return;
        }
        if (main is not null)
        {
            main.Stop();
            playing.Remove(main);
        }
        main = Start(Clip, 1, Loop, delay);
    }

    /// <summary>
    /// Plays a clip once, over everything that plays. It is heard to its end, even when this object is deactivated.
    /// </summary>
    public void PlayOnce(AudioClip? clip, float volumeScale = 1) => Start(clip, volumeScale, loop: false, delay: 0);

    /// <summary>Halts the clip, and only that, where it is.</summary>
    public void Pause()
    {
        if (main is not null)
            main.IsPaused = true;
    }

    /// <summary>Ends all its sounds.</summary>
    public void Stop()
    {
        foreach (var sound in playing)
            sound.Stop();
        playing.Clear();
        main = null;
    }

    /// <summary>How loud it is at a place now, 0 to 1, by volume and distance alone.</summary>
    public float LoudnessAt(Vector3 point)
    {
        var scale = 0f;
        foreach (var sound in playing)
        {
            if (!sound.IsPaused && sound.Time >= 0)
                scale = Math.Max(scale, sound.Scale);
        }
        return scale == 0 ? 0 : scale * Volume * Rolloff(Vector3.Distance(point, Position), NearDistance, FarDistance);
    }

    internal static float Rolloff(float distance, float near, float far) =>
        distance >= far ? 0 : distance <= near ? 1 : near / distance;

    internal void Forget(Playback sound)
    {
        playing.Remove(sound);
        if (main == sound)
            main = null;
    }

    protected internal override void OnEnabled()
    {
        if (due is { } delay)
            Play(delay);
        due = null;
    }

    protected internal override void OnDisabled()
    {
        main?.Stop();
        foreach (var sound in playing)
            sound.Outlive();
        playing.Clear();
        main = null;
    }

    private Playback? Start(AudioClip? clip, float scale, bool loop, float delay)
    {
        if (clip is null || !IsRunning)
            return null;
        var sound = Playback.Start(this, clip, scale, loop, delay);
        playing.Add(sound);
        return sound;
    }
}
