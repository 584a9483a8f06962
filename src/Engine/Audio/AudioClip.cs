using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Audio;

/// <summary>
/// A sound that code generates. Its length is known from the start. The samples are generated on a worker thread when the clip is
/// prepared or first played, so a process without loudspeakers generates none.
/// </summary>
public sealed class AudioClip
{
    private readonly Func<int, Wave> make;
    private readonly short[][]?[] takes;
    private readonly Lock gate = new();
    private Task? making;
    private int lastTake;

    /// <param name="name">The name in logs and lists.</param>
    /// <param name="seconds">
    /// The clip's length. What <paramref name="make"/> returns is cut, or filled up with silence, to fit.
    /// </param>
    /// <param name="make">
    /// Generates the samples. It is called once, on any thread, so it must not use shared data that changes.
    /// </param>
    public AudioClip(string name, float seconds, Func<Wave> make)
        : this(name, seconds, takes: 1, _ => make())
    {
    }

    /// <summary>A clip with several variants, which are played in turn. For sounds that are heard very often.</summary>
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

    /// <summary>The number of samples in each channel.</summary>
    public int SampleCount { get; }

    /// <summary>The length in seconds.</summary>
    public float Length => (float)SampleCount / Frequency;

    /// <summary>
    /// One or two channels of a variant, with equal numbers of samples. Null until they have been generated.
    /// </summary>
    internal short[][]? Samples(int take) => Volatile.Read(ref takes[take]);

    /// <summary>Returns the number of the variant to play next.</summary>
    internal int NextTake() => lastTake = (lastTake + 1) % takes.Length;

    /// <summary>
    /// Starts generating the samples in the background, so that the clip doesn't start late when it is played.
    /// </summary>
    public void Prepare()
    {
        lock (gate)
            making ??= Task.Run(Make);
    }

    /// <summary>
    /// Generates many clips one after another in the background, so that none starts late when it is first played.
    /// </summary>
    public static void PrepareInTurn(IEnumerable<AudioClip> clips)
    {
        if (!Loudspeaker.IsOpen)
            return;
        var waiting = clips.ToList();
        Task.Run(() => waiting.ForEach(static clip => clip.Wait()));
    }

    /// <summary>Waits until all variants have been generated, and returns the channels of the first one.</summary>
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
