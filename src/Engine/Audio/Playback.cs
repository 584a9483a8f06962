using Ironvale.Engine.Audio.Output;

namespace Ironvale.Engine.Audio;

/// <summary>
/// One sound that is playing. It advances in real time, also without loudspeakers. If there are any, it controls a
/// <see cref="Voice"/>, which makes the sound audible.
/// </summary>
internal sealed class Playback
{
    private static readonly List<Playback> Running = [];
    private static readonly Stack<Playback> Spare = [];

    // The greatest numbers of sounds that are heard at the same time: of all clips together, and of the same clip. The loudest
    // are chosen; more would be hard to tell apart.
    private const int MostVoices = 32;
    private const int MostOfOneClip = 4;

    // Beyond this distance, sounds lose their high frequencies, as they do in air.
    private const float ClearMetres = 40;

    private static readonly List<Playback> Audible = [];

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
    private float left;
    private float right;
    private float clearness;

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

    public bool Loops { get; set; }

    /// <summary>The position in the clip, in seconds; negative while the delay lasts.</summary>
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
        if (Loudspeaker.IsOpen)
            SoundAll();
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

    /// <summary>Detaches the sound from its source. It goes on at the source's last position.</summary>
    public void Outlive()
    {
        Follow();
        source = null;
    }

    private bool IsHalted => IsPaused || (AudioListener.IsPaused && !playsInPause);

    /// <summary>Sets the volume of all voices. Only the loudest sounds are heard, and only a few of the same clip.</summary>
    private static void SoundAll()
    {
        Audible.Clear();
        foreach (var sound in Running)
        {
            if (sound.isOver)
                continue;
            sound.Follow();
            if (sound.Time < 0)
                continue;
            sound.Hear();
            Audible.Add(sound);
        }
        Audible.Sort(static (one, other) => (other.left + other.right).CompareTo(one.left + one.right));
        for (var i = 0; i < Audible.Count; i++)
            Audible[i].Sound(isDrowned: i >= MostVoices || IsOneOfMany(i));
    }

    private static bool IsOneOfMany(int index)
    {
        var louder = 0;
        for (var i = 0; i < index; i++)
        {
            if (Audible[i].Clip == Audible[index].Clip && ++louder == MostOfOneClip)
                return true;
        }
        return false;
    }

    private void Advance()
    {
        if (isOver)
            return;
        Follow();
        if (IsHalted)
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

    private void Sound(bool isDrowned)
    {
        // Even a clip without a delay is first mixed slightly after its start, and must not lose its beginning.
        voice ??= Mixdown.Start(Clip, Time < 0.1 ? 0 : Time);
        voice.Set(isDrowned ? 0 : left, isDrowned ? 0 : right, pitch, clearness, IsHalted, Loops);
    }

    /// <summary>Computes the volume for the left and the right ear.</summary>
    private void Hear()
    {
        left = right = Math.Max(0, volume) * Scale * (group?.Gain ?? 1);
        clearness = 1;
        if (!isPositional)
            return;
        if (AudioListener.Active is not { } ears)
        {
            left = right = 0;
            return;
        }
        var away = position - ears.Position;
        var distance = away.Length();
        // Over the last third of the distance the volume falls to 0, so that the sound doesn't end abruptly.
        var gain = left * AudioSource.Rolloff(distance, near, far) * Math.Clamp((far - distance) / (far / 3), 0, 1);
        clearness = distance > ClearMetres ? MathF.Pow(ClearMetres / distance, 1.5f) : 1;
        // A near sound is heard equally by both ears; a far one at the side mostly by one.
        var side = distance < 0.01f ? 0 : Vector3.Dot(away / distance, ears.Right) * Math.Min(1, distance / near) * 0.8f;
        var angle = (side + 1) * MathF.PI / 4;
        left = gain * MathF.Cos(angle) * MathF.Sqrt(2);
        right = gain * MathF.Sin(angle) * MathF.Sqrt(2);
    }

    private void Release()
    {
        voice?.Release();
        voice = null;
        source = null;
    }
}
