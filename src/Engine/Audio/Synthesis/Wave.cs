namespace Ironvale.Engine.Audio.Synthesis;

public enum Shape { Sine, Triangle, Saw, Square }

/// <summary>
/// A sound in the making: samples from -1 to 1 in one or two channels. Each operation changes this wave and returns it,
/// so that a sound reads as its recipe: <c>Wave.Noise(0.4f, 7).LowPass(900).Decay(0.1f).Peak(0.8f)</c>.
/// </summary>
public sealed partial class Wave
{
    public const int SampleRate = 44100;

    private float[][] channels;

    private Wave(params float[][] channels) => this.channels = channels;

    public int Length => channels[0].Length;

    public float Seconds => (float)Length / SampleRate;

    public int ChannelCount => channels.Length;

    /// <summary>0 is the only or the left channel.</summary>
    public ReadOnlySpan<float> Channel(int number) => channels[number];

    public static Wave Silence(float seconds) => new(new float[Samples(seconds)]);

    /// <summary>A tone of that frequency. Saw and square are rounded where they jump, so high notes don't whistle.</summary>
    public static Wave Tone(Shape shape, Glide frequency, float seconds)
    {
        var wave = Silence(seconds);
        var samples = wave.channels[0];
        var phase = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            var step = Math.Clamp(frequency.At((float)i / SampleRate) / SampleRate, 0, 0.49f);
            samples[i] = shape switch
            {
                Shape.Sine => MathF.Sin(MathF.Tau * phase),
                Shape.Triangle => 1 - 4 * Math.Abs(phase - 0.5f),
                Shape.Saw => 2 * phase - 1 - Corner(phase, step),
                _ => (phase < 0.5f ? 1 : -1) + Corner(phase, step) - Corner((phase + 0.5f) % 1, step),
            };
            phase = (phase + step) % 1;
        }
        return wave;
    }

    /// <summary>Hiss that holds all pitches alike; the same seed gives the same noise.</summary>
    public static Wave Noise(float seconds, int seed)
    {
        var wave = Silence(seconds);
        var random = new Random(seed);
        foreach (ref var sample in wave.channels[0].AsSpan())
            sample = random.NextSingle() * 2 - 1;
        return wave;
    }

    /// <summary>
    /// A plucked string: bright at first, then ever softer.
    /// </summary>
    /// <param name="frequency">Its pitch.</param>
    /// <param name="seconds">How long it may ring.</param>
    /// <param name="seed">No two plucks are quite the same.</param>
    /// <param name="ring">Below 1; the nearer, the longer it rings.</param>
    public static Wave Pluck(float frequency, float seconds, int seed, float ring = 0.996f)
    {
        var wave = Silence(seconds);
        var samples = wave.channels[0];
        // Averaging neighbours, which takes the treble away bit by bit, also delays by a quarter of a sample.
        var period = SampleRate / frequency - 0.25f;
        var whole = (int)period;
        var part = period - whole;
        var start = Noise((period + 3) / SampleRate, seed).LowPass(Math.Min(8000, frequency * 12)).channels[0];
        for (var i = 0; i < samples.Length; i++)
        {
            if (i < whole + 3)
                samples[i] = i < start.Length ? start[i] : 0;
            else
                samples[i] = ring * (0.75f * Back(i) + 0.25f * Back(i - 1));
        }

        float Back(int i) => samples[i - whole] * (1 - part) + samples[i - whole - 1] * part;
        return wave;
    }

    /// <summary>Another one with the same sound, to be changed on its own.</summary>
    public Wave Copy() => new([.. channels.Select(channel => (float[])channel.Clone())]);

    private static int Samples(float seconds) => Math.Max(1, (int)MathF.Round(seconds * SampleRate));

    /// <summary>What to take off a jump at phase 0 so that it holds no pitches beyond the sample rate.</summary>
    private static float Corner(float phase, float step)
    {
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }
}
