namespace Ironvale.Engine.Audio;

/// <summary>
/// Plays sounds at its object's position. Without loudspeakers the sounds are silent, but last as long, and soldiers
/// still hear them.
/// </summary>
public sealed class AudioSource : Component
{
    private readonly List<Playback> playing = [];
    private Playback? main;
    private float? due;

    /// <summary>The clip that <see cref="Play()"/> starts. A change doesn't affect a clip that is playing.</summary>
    public AudioClip? Clip { get; set; }

    /// <summary>
    /// Whether <see cref="Clip"/> is repeated without a gap. If this is set to false while the clip plays, the clip still plays
    /// to its end.
    /// </summary>
    public bool Loop
    {
        get;
        set
        {
            field = value;
            main?.Loops = value;
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>The playing speed, which also changes the pitch: 2 is an octave higher and half as long.</summary>
    public float Pitch { get; set; } = 1;

    public MixerGroup? Group { get; set; }

    /// <summary>
    /// Whether distance and direction matter. False for music and interface sounds, which need no listener.
    /// </summary>
    public bool IsPositional { get; set; } = true;

    /// <summary>
    /// Up to this distance in metres the sound has its full volume. From there the volume halves with each doubling of
    /// the distance.
    /// </summary>
    public float NearDistance { get; set; } = 10;

    /// <summary>
    /// From this distance in metres on the sound is silent. Over the last third of the distance, players hear it fade out.
    /// </summary>
    public float FarDistance { get; set; } = 150;

    /// <summary>Whether the sounds go on while <see cref="AudioListener.IsPaused"/>, as a menu's clicks do.</summary>
    public bool PlaysInPause { get; set; }

    /// <summary>
    /// Whether any sound plays or waits for its delay. A sound that <see cref="Pause"/> has paused doesn't count.
    /// </summary>
    public bool IsPlaying => playing.Exists(static sound => !sound.IsPaused);

    /// <summary>
    /// The position in <see cref="Clip"/>, in seconds. It is negative while the delay lasts, stays the same during a pause, and
    /// is 0 when the clip has ended or was stopped.
    /// </summary>
    public double Time => main?.Time ?? 0;

    /// <summary>Starts <see cref="Clip"/> from its beginning, or resumes it after <see cref="Pause"/>.</summary>
    public void Play() => Play(0);

    public void Play(float delay)
    {
        if (!IsRunning)
        {
            // When several objects are activated together, another component may call this before the source itself is enabled.
            // The clip is then started when the source is enabled.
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
    /// Plays a clip once, in addition to what plays already. It plays to its end even if this object is deactivated.
    /// </summary>
    public void PlayOnce(AudioClip? clip, float volumeScale = 1) => Start(clip, volumeScale, loop: false, delay: 0);

    /// <summary>Pauses <see cref="Clip"/>. Sounds of <see cref="PlayOnce"/> go on.</summary>
    public void Pause()
    {
        if (main is not null)
            main.IsPaused = true;
    }

    /// <summary>Stops all sounds of this source.</summary>
    public void Stop()
    {
        foreach (var sound in playing)
            sound.Stop();
        playing.Clear();
        main = null;
    }

    /// <summary>How loud the source is at a point, from 0 to 1, by volume and distance alone.</summary>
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
