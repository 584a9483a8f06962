namespace Ironvale.Engine.Audio.Synthesis;

public enum Shape { Sine, Triangle, Saw, Square }

/// <summary>
/// A sound that is being made: samples, normally from -1 to 1, in one or two channels. Each operation changes this wave and
/// returns it, so that calls can be chained: <c>Wave.Noise(0.4f, 7).LowPass(900).Decay(0.1f).Peak(0.8f)</c>.
/// </summary>
public sealed partial class Wave
{
    public const int SampleRate = 44100;

    private float[][] channels;

    private Wave(params float[][] channels) => this.channels = channels;

    public int Length => channels[0].Length;

    public float Seconds => (float)Length / SampleRate;

    public int ChannelCount => channels.Length;

    /// <summary>The samples of a channel; 0 is the left or the only one.</summary>
    public ReadOnlySpan<float> Channel(int number) => channels[number];

    public static Wave Silence(float seconds) => new(new float[Samples(seconds)]);

    /// <summary>
    /// A tone of the given frequency. The jumps of saw and square waves are smoothed, so that high notes don't alias.
    /// </summary>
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

    /// <summary>White noise. The same seed gives the same noise.</summary>
    public static Wave Noise(float seconds, int seed)
    {
        var wave = Silence(seconds);
        var random = new Random(seed);
        foreach (ref var sample in wave.channels[0].AsSpan())
            sample = random.NextSingle() * 2 - 1;
        return wave;
    }

    /// <summary>A plucked string, whose sound loses its high frequencies first.</summary>
    /// <param name="frequency">The string's pitch.</param>
    /// <param name="seconds">The length of the wave.</param>
    /// <param name="seed">Different seeds give slightly different plucks.</param>
    /// <param name="ring">How slowly the sound fades; it must be below 1.</param>
    public static Wave Pluck(float frequency, float seconds, int seed, float ring = 0.996f)
    {
        var wave = Silence(seconds);
        var samples = wave.channels[0];
        // The average of neighbouring samples, which dampens the high frequencies, also delays the sound by a quarter of
        // a sample.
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

    /// <summary>A copy that can be changed on its own.</summary>
    public Wave Copy() => new([.. channels.Select(channel => (float[])channel.Clone())]);

    private static int Samples(float seconds) => Math.Max(1, (int)MathF.Round(seconds * SampleRate));

    /// <summary>The correction for a jump at phase 0, which removes frequencies above half the sample rate.</summary>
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
