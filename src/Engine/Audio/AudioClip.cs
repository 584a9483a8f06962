using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Audio;

/// <summary>
/// A sound made by code. Its length is known from the start; the samples are made on a worker thread when it is first
/// to be heard, so a process without loudspeakers never makes any.
/// </summary>
public sealed class AudioClip
{
    private readonly Func<int, Wave> make;
    private readonly short[][]?[] takes;
    private readonly Lock gate = new();
    private Task? making;
    private int lastTake;

    /// <param name="name">For logs and lists.</param>
    /// <param name="seconds">The exact length: what <paramref name="make"/> returns is cut or filled up with silence.</param>
    /// <param name="make">Called once, on any thread, so it must use nothing that changes.</param>
    public AudioClip(string name, float seconds, Func<Wave> make)
        : this(name, seconds, takes: 1, _ => make())
    {
    }

    /// <summary>A sound heard so often that it needs several takes, which are played in turn.</summary>
    public AudioClip(string name, float seconds, int takes, Func<int, Wave> make)
    {
        Name = name;
        SampleCount = Math.Max(1, (int)MathF.Round(seconds * Frequency));
        this.takes = new short[takes][][];
        this.make = make;
    }

    public string Name { get; }

    /// <summary>Samples per second.</summary>
    public int Frequency => Wave.SampleRate;

    /// <summary>For each channel.</summary>
    public int SampleCount { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)SampleCount / Frequency;

    /// <summary>One or two channels of a take, the same number of samples each; null until they are made.</summary>
    internal short[][]? Samples(int take) => Volatile.Read(ref takes[take]);

    /// <summary>Which one to play now.</summary>
    internal int NextTake() => lastTake = (lastTake + 1) % takes.Length;

    /// <summary>Starts making the samples, so that the first note doesn't come late.</summary>
    public void Prepare()
    {
        lock (gate)
            making ??= Task.Run(Make);
    }

    /// <summary>
    /// Makes many clips one after another, beside everything else, so that none comes late when it is first played.
    /// </summary>
    public static void PrepareInTurn(IEnumerable<AudioClip> clips)
    {
        if (!Loudspeaker.IsOpen)
            return;
        var waiting = clips.ToList();
        Task.Run(() => waiting.ForEach(static clip => clip.Wait()));
    }

    /// <summary>Waits until all takes are made, and returns the channels of the first one.</summary>
    public short[][] Wait()
    {
        Prepare();
        making!.Wait();
        return takes[0]!;
    }

    public override string ToString() => Name;

    private void Make()
    {
        for (var take = 0; take < takes.Length; take++)
        {
            short[][] samples;
            try
            {
                samples = make(take).ToSamples(SampleCount);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"clip {Name}");
                samples = [new short[SampleCount]];
            }
            Volatile.Write(ref takes[take], samples);
        }
    }
}
