using Ironvale.Engine.Audio.Output;

namespace Ironvale.Engine.Audio;

/// <summary>
/// One sound that plays. Its time follows the loop's clock, heard or not; when there are loudspeakers, a voice sounds along.
/// </summary>
internal sealed class Playback
{
    private static readonly List<Playback> Running = [];
    private static readonly Stack<Playback> Spare = [];

    private AudioSource? source;
    private Voice? voice;
    private Vector3 position;
    private MixerGroup? group;
    private float volume;
    private float pitch;
    private float near;
    private float far;
    private bool isPositional;
    private bool playsInPause;
    private bool isOver;

    static Playback() => GameLoop.Resetting += () =>
    {
        foreach (var sound in Running)
        {
            sound.Stop();
            sound.Release();
        }
        Running.Clear();
    };

    public AudioClip Clip { get; private set; } = null!;

    public float Scale { get; private set; }

    public bool Loops { get; private set; }

    /// <summary>Seconds into the clip; negative before its start.</summary>
    public double Time { get; private set; }

    public bool IsPaused { get; set; }

    public static Playback Start(AudioSource source, AudioClip clip, float scale, bool loop, float delay)
    {
        var sound = Spare.TryPop(out var spare) ? spare : new Playback();
        sound.source = source;
        sound.Clip = clip;
        sound.Scale = scale;
        sound.Loops = loop;
        sound.Time = -Math.Max(0, delay);
        sound.IsPaused = sound.isOver = false;
        if (Loudspeaker.IsOpen)
            clip.Prepare();
        Running.Add(sound);
        return sound;
    }

    public static void AdvanceAll()
    {
        for (var i = 0; i < Running.Count; i++)
            Running[i].Advance();
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            if (!Running[i].isOver)
                continue;
            var over = Running[i];
            Running.RemoveAt(i);
            over.source?.Forget(over);
            over.Release();
            Spare.Push(over);
        }
    }

    public void Stop()
    {
        isOver = true;
        voice?.Stop();
    }

    /// <summary>Goes on where its source was last, without it.</summary>
    public void Outlive()
    {
        Follow();
        source = null;
    }

    private void Advance()
    {
        if (isOver)
            return;
        Follow();
        var halted = IsPaused || (AudioListener.IsPaused && !playsInPause);
        Sound(halted);
        if (halted)
            return;
        Time += Clock.RealFrameTime * (Time < 0 ? 1 : pitch);
        if (Time < Clip.Length)
            return;
        if (Loops)
            Time %= Clip.Length;
        else
            isOver = true;
    }

    private void Follow()
    {
        if (source is null)
            return;
        position = source.Position;
        group = source.Group;
        volume = source.Volume;
        pitch = Math.Max(0, source.Pitch);
        near = source.NearDistance;
        far = source.FarDistance;
        isPositional = source.IsPositional;
        playsInPause = source.PlaysInPause;
    }

    private void Sound(bool halted)
    {
        if (!Loudspeaker.IsOpen || Time < 0)
            return;
        // A delayed clip's first frame begins a little late, but its first sound must not be cut off.
        voice ??= Mixdown.Start(Clip, Time < 0.1 ? 0 : Time, Loops);
        var (left, right) = Gains();
        voice.Set(left, right, pitch, halted);
    }

    private (float Left, float Right) Gains()
    {
        var gain = Math.Max(0, volume) * Scale * (group?.Gain ?? 1);
        if (!isPositional)
            return (gain, gain);
        if (AudioListener.Active is not { } ears)
            return (0, 0);
        var away = position - ears.Position;
        var distance = away.Length();
        gain *= AudioSource.Rolloff(distance, near, far);
        // Close by it is heard with both ears; from the side, mostly with one.
        var side = distance < 0.01f ? 0 : Vector3.Dot(away / distance, ears.Right) * Math.Min(1, distance / near) * 0.8f;
        var angle = (side + 1) * MathF.PI / 4;
        return (gain * MathF.Cos(angle) * MathF.Sqrt(2), gain * MathF.Sin(angle) * MathF.Sqrt(2));
    }

    private void Release()
    {
        voice?.Release();
        voice = null;
        source = null;
    }
}
