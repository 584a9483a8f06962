namespace Ironvale.Engine.Audio.Synthesis;

public sealed partial class Wave
{
    /// <summary>The largest sample of all, whatever its sign.</summary>
    public float PeakLevel => channels.Max(channel => channel.Max(Math.Abs));

    /// <summary>The average power of a stretch, as a level from 0 to 1: what the ear takes for loudness.</summary>
    public float Level(float from = 0, float seconds = float.MaxValue)
    {
        var start = Math.Clamp((int)(from * SampleRate), 0, Length);
        var end = (int)Math.Clamp((from + (double)seconds) * SampleRate, start, Length);
        if (end == start)
            return 0;
        var sum = 0.0;
        foreach (var channel in channels)
        {
            for (var i = start; i < end; i++)
                sum += (double)channel[i] * channel[i];
        }
        return (float)Math.Sqrt(sum / (end - start) / channels.Length);
    }

    public Wave Gain(Glide factor) => Change((sample, gain) => sample * gain, factor);

    /// <summary>Makes it as loud as can be with this largest sample.</summary>
    public Wave Peak(float level = 0.9f) => PeakLevel is > 0 and var peak ? Gain(level / peak) : this;

    /// <summary>Half as loud after so many seconds, a quarter after twice as many, and so on.</summary>
    public Wave Decay(float halfLife) => Gain(new Func<float, float>(t => MathF.Pow(0.5f, t / halfLife)));

    /// <summary>Rises to full, falls to a level that it keeps, and dies away at the end of the wave.</summary>
    /// <param name="attack">Seconds until it is full.</param>
    /// <param name="decay">Seconds from there to <paramref name="sustain"/>.</param>
    /// <param name="sustain">The level kept, 0 to 1.</param>
    /// <param name="release">Seconds to silence; they end with the wave.</param>
    public Wave Envelope(float attack, float decay, float sustain, float release)
    {
        var end = Seconds;
        return Gain(new Func<float, float>(t =>
        {
            var level = t < attack ? t / attack : t < attack + decay ? 1 + (sustain - 1) * (t - attack) / decay : sustain;
            return end - t < release ? level * Math.Max(0, end - t) / release : level;
        }));
    }

    /// <summary>Takes the clicks off both ends.</summary>
    public Wave Fade(float fadeIn = 0.002f, float fadeOut = 0.01f) =>
        Envelope(Math.Max(fadeIn, 1e-6f), 0, 1, Math.Max(fadeOut, 1e-6f));

    /// <summary>Warm overdrive: loud parts are rounded off instead of cut, the more the higher the amount.</summary>
    public Wave Drive(float amount) => Change((sample, _) => MathF.Tanh(sample * amount) / MathF.Tanh(amount), 0);

    /// <summary>Each sample by itself, with a value that glides.</summary>
    private Wave Change(Func<float, float, float> change, Glide with)
    {
        foreach (var channel in channels)
        {
            for (var i = 0; i < channel.Length; i++)
                channel[i] = change(channel[i], with.At((float)i / SampleRate));
        }
        return this;
    }
}
