using System.Runtime.InteropServices;

namespace Ironvale.Engine.Audio.Synthesis;

public sealed partial class Wave
{
    /// <summary>
    /// Mixes another wave into this one, starting at a time in seconds. This wave grows if the other one ends later.
    /// </summary>
    public Wave Add(Wave other, float at = 0, float gain = 1)
    {
        var start = (int)MathF.Round(Math.Max(0, at) * SampleRate);
        if (start + other.Length > Length)
            Extend((start + other.Length + 0.1f) / SampleRate);
        if (other.ChannelCount > ChannelCount)
            Pan(0);
        for (var side = 0; side < channels.Length; side++)
        {
            var from = other.channels[Math.Min(side, other.ChannelCount - 1)];
            Mix(from, channels[side].AsSpan(start), gain);
        }
        return this;
    }

    /// <summary>Like <see cref="Add"/>, but what would go past the end of this wave continues at its beginning.</summary>
    public Wave AddAround(Wave other, float at, float gain = 1)
    {
        if (other.ChannelCount > ChannelCount)
            Pan(0);
        var start = (int)MathF.Round(Math.Max(0, at) * SampleRate) % Length;
        for (var side = 0; side < channels.Length; side++)
        {
            ReadOnlySpan<float> from = other.channels[Math.Min(side, other.ChannelCount - 1)];
            for (var into = start; !from.IsEmpty; into = 0)
            {
                var run = Math.Min(from.Length, Length - into);
                Mix(from[..run], channels[side].AsSpan(into), gain);
                from = from[run..];
            }
        }
        return this;
    }

    /// <summary>Makes the wave stereo and places it between the ears: -1 is the left one, 1 the right one.</summary>
    public Wave Pan(float side)
    {
        if (ChannelCount == 1)
            channels = [channels[0], (float[])channels[0].Clone()];
        var left = Math.Min(1, 1 - side);
        var right = Math.Min(1, 1 + side);
        for (var i = 0; i < Length; i++)
        {
            channels[0][i] *= left;
            channels[1][i] *= right;
        }
        return this;
    }

    /// <summary>Sets the length: cuts the wave, or adds silence.</summary>
    public Wave Extend(float seconds)
    {
        for (var i = 0; i < channels.Length; i++)
            Array.Resize(ref channels[i], Samples(seconds));
        return this;
    }

    /// <summary>
    /// Blends the wave's end into its beginning, so that it can loop without a seam. It becomes shorter by the length of
    /// the blend.
    /// </summary>
    /// <param name="blend">The length of the blend in seconds.</param>
    /// <param name="isSteady">
    /// Whether both ends sound alike, as those of a hum do. Similar sounds add up to a louder sum than different ones, so
    /// they are blended with other weights.
    /// </param>
    public Wave Loop(float blend, bool isSteady = false)
    {
        var overlap = Math.Min(Samples(blend), Length / 2);
        var kept = Length - overlap;
        for (var side = 0; side < channels.Length; side++)
        {
            var channel = channels[side];
            for (var i = 0; i < overlap; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / overlap);
                if (isSteady)
                {
                    sin *= sin;
                    cos *= cos;
                }
                channel[i] = channel[i] * sin + channel[kept + i] * cos;
            }
            Array.Resize(ref channels[side], kept);
        }
        return this;
    }

    /// <summary>Adds samples to others, several at a time for speed, because a piece of music has thousands of notes.</summary>
    private static void Mix(ReadOnlySpan<float> from, Span<float> to, float gain)
    {
        var source = MemoryMarshal.Cast<float, Vector<float>>(from);
        var sum = MemoryMarshal.Cast<float, Vector<float>>(to);
        for (var i = 0; i < source.Length; i++)
            sum[i] += source[i] * gain;
        for (var i = source.Length * Vector<float>.Count; i < from.Length; i++)
            to[i] += from[i] * gain;
    }

    /// <summary>
    /// Converts to the format of clips, with <paramref name="count"/> samples in each channel. Samples below -1 or above 1 are
    /// set to these limits.
    /// </summary>
    internal short[][] ToSamples(int count)
    {
        var samples = new short[ChannelCount][];
        for (var side = 0; side < samples.Length; side++)
        {
            samples[side] = new short[count];
            for (var i = 0; i < Math.Min(count, Length); i++)
                samples[side][i] = (short)MathF.Round(Math.Clamp(channels[side][i], -1, 1) * short.MaxValue);
        }
        return samples;
    }
}
