namespace Ironvale.Engine.Audio.Synthesis;

public sealed partial class Wave
{
    private const int SamplesPerStep = 32;

    private enum Pass { Low, High, Band }

    /// <summary>
    /// Removes what lies above a frequency. Resonance amplifies the frequency itself: 0.7 is neutral, 5 whistles.
    /// </summary>
    public Wave LowPass(Glide frequency, float resonance = 0.7f) => Filter(Pass.Low, frequency, resonance);

    /// <summary>Removes what lies below a frequency.</summary>
    public Wave HighPass(Glide frequency, float resonance = 0.7f) => Filter(Pass.High, frequency, resonance);

    /// <summary>Keeps a band around a frequency. A higher resonance makes it narrower.</summary>
    public Wave BandPass(Glide frequency, float resonance = 1) => Filter(Pass.Band, frequency, resonance);

    /// <summary>Adds the echo of a room, and makes the wave stereo.</summary>
    /// <param name="seconds">Seconds until the echo has died away. The wave becomes longer by as much.</param>
    /// <param name="amount">The echo's volume, relative to the sound.</param>
    public Wave Room(float seconds, float amount = 0.25f)
    {
        var dry = Pan(0).Copy();
        Extend(Seconds + seconds);
        for (var side = 0; side < 2; side++)
        {
            var wet = new float[Length];
            dry.channels[side].CopyTo(wet, 0);
            var sum = new float[Length];
            // The delays of the echoes have no common divisor, and differ a little between the ears, which makes them
            // sound natural.
            foreach (var milliseconds in new[] { 29.7f, 37.1f, 41.1f, 43.7f })
                AddReflections(wet, sum, (milliseconds + side * 0.6f) / 1000, seconds);
            Diffuse(sum, 0.005f);
            Diffuse(sum, 0.0017f);
            for (var i = 0; i < sum.Length; i++)
                channels[side][i] += sum[i] * amount * 0.5f;
        }
        return this;
    }

    private static void AddReflections(float[] source, float[] sum, float delay, float seconds)
    {
        var back = Samples(delay);
        var keep = MathF.Pow(0.001f, delay / seconds);
        var line = new float[source.Length];
        var dull = 0f;
        for (var i = 0; i < source.Length; i++)
        {
            var reflected = i >= back ? line[i - back] : 0;
            // Each reflection loses some of its high frequencies.
            dull += (reflected - dull) * 0.6f;
            line[i] = source[i] + dull * keep;
            sum[i] += reflected;
        }
    }

    /// <summary>An all-pass filter, which blurs single echoes without changing their tone.</summary>
    private static void Diffuse(float[] samples, float delay)
    {
        const float strength = 0.7f;
        var back = Samples(delay);
        var line = new float[back];
        for (var i = 0; i < samples.Length; i++)
        {
            ref var stored = ref line[i % back];
            var output = stored - strength * samples[i];
            stored = samples[i] + strength * output;
            samples[i] = output;
        }
    }

    /// <summary>A state-variable filter, which stays stable while its frequency changes.</summary>
    private Wave Filter(Pass pass, Glide frequency, float resonance)
    {
        foreach (var channel in channels)
        {
            var low = 0f;
            var band = 0f;
            var g = 0f;
            var damping = 1 / Math.Max(0.1f, resonance);
            for (var i = 0; i < channel.Length; i++)
            {
                if (i % SamplesPerStep == 0)
                    g = MathF.Tan(MathF.PI * Math.Clamp(frequency.At((float)i / SampleRate) / SampleRate, 1e-5f, 0.45f));
                var high = (channel[i] - (damping + g) * band - low) / (1 + g * (damping + g));
                var middle = g * high + band;
                band = g * high + middle;
                var deep = g * middle + low;
                low = g * middle + deep;
                channel[i] = pass switch { Pass.Low => deep, Pass.High => high, _ => middle * damping };
            }
        }
        return this;
    }
}
