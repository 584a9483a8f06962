namespace Ironvale.Engine.Audio.Synthesis;

public sealed partial class Wave
{
    /// <summary>The largest absolute value of all samples.</summary>
    public float PeakLevel => channels.Max(channel => channel.Max(Math.Abs));

    /// <summary>The root mean square of a part of the wave, which is close to how loud it is perceived.</summary>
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

    /// <summary>Scales the wave so that its largest sample has this value.</summary>
    public Wave Peak(float level = 0.9f) => PeakLevel is > 0 and var peak ? Gain(level / peak) : this;

    /// <summary>
    /// Fades the wave exponentially: its volume halves in each <paramref name="halfLife"/>, given in seconds.
    /// </summary>
    public Wave Decay(float halfLife) => Gain(new Func<float, float>(t => MathF.Pow(0.5f, t / halfLife)));

    /// <summary>Gives the wave a volume that rises, falls to a level, keeps it, and falls to silence at the end.</summary>
    /// <param name="attack">Seconds until the full volume is reached.</param>
    /// <param name="decay">Seconds from there to <paramref name="sustain"/>.</param>
    /// <param name="sustain">The level that is kept, from 0 to 1.</param>
    /// <param name="release">Seconds from that level to silence, at the end of the wave.</param>
    public Wave Envelope(float attack, float decay, float sustain, float release)
    {
        var end = Seconds;
        return Gain(new Func<float, float>(t =>
        {
            var level = t < attack ? t / attack : t < attack + decay ? 1 + (sustain - 1) * (t - attack) / decay : sustain;
            return end - t < release ? level * Math.Max(0, end - t) / release : level;
        }));
    }

    /// <summary>Fades in and out quickly, so that the ends don't click.</summary>
    public Wave Fade(float fadeIn = 0.002f, float fadeOut = 0.01f) =>
        Envelope(Math.Max(fadeIn, 1e-6f), 0, 1, Math.Max(fadeOut, 1e-6f));

    /// <summary>
    /// Distorts the wave softly: loud parts are rounded off instead of being cut. A higher amount distorts more.
    /// </summary>
    public Wave Drive(float amount) => Change((sample, _) => MathF.Tanh(sample * amount) / MathF.Tanh(amount), 0);

    /// <summary>Applies a function to each sample, with the value that the glide has at that time.</summary>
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
