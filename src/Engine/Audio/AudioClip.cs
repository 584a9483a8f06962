using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Audio;

/// <summary>
/// A sound made by code. Its length is known from the start; the samples are made on a worker thread when it is first
/// to be heard, so a process without loudspeakers never makes any.
/// </summary>
public sealed class AudioClip
{
    private readonly Func<Wave> make;
    private readonly Lock gate = new();
    private Task? making;

    /// <param name="name">For logs and lists.</param>
    /// <param name="seconds">The exact length: what <paramref name="make"/> returns is cut or filled up with silence.</param>
    /// <param name="make">Called once, on any thread, so it must use nothing that changes.</param>
    public AudioClip(string name, float seconds, Func<Wave> make)
    {
        Name = name;
        SampleCount = Math.Max(1, (int)MathF.Round(seconds * Frequency));
        this.make = make;
    }

    public string Name { get; }

    /// <summary>Samples per second.</summary>
    public int Frequency => Wave.SampleRate;

    /// <summary>For each channel.</summary>
    public int SampleCount { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)SampleCount / Frequency;

    /// <summary>One or two channels, the same number of samples each; null until they are made.</summary>
    internal short[][]? Samples { get; private set; }

    /// <summary>Starts making the samples, so that the first note doesn't come late.</summary>
    public void Prepare()
    {
        lock (gate)
            making ??= Task.Run(Make);
    }

    /// <summary>Makes the samples on this thread if nobody did.</summary>
    internal short[][] Wait()
    {
        Prepare();
        making!.Wait();
        return Samples!;
    }

    public override string ToString() => Name;

    private void Make()
    {
        try
        {
            Samples = make().ToSamples(SampleCount);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"clip {Name}");
            Samples = [new short[SampleCount]];
        }
    }
}
