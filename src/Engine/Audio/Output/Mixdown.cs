namespace Ironvale.Engine.Audio.Output;

/// <summary>
/// Adds up all voices, which are the sounds that play now, for the sound device or for a <see cref="Recording"/>.
/// </summary>
internal static class Mixdown
{
    // The largest sample of the sum. It is half of what the device can play, since that is about as loud as most other programs.
    private const float Loudest = 0.5f;
    private const float Scale = 1f / short.MaxValue;

    private static readonly Lock Gate = new();
    private static readonly List<Voice> Voices = [];
    private static readonly Stack<Voice> Spare = [];
    private static float gain = 1;

    /// <summary>The number of voices that <see cref="Fill"/> adds up.</summary>
    public static int VoiceCount
    {
        get
        {
            lock (Gate)
                return Voices.Count;
        }
    }

    public static Voice Start(AudioClip clip, double seconds)
    {
        lock (Gate)
        {
            var voice = Spare.TryPop(out var spare) ? spare : new Voice();
            voice.Begin(clip, seconds);
            Voices.Add(voice);
            return voice;
        }
    }

    /// <summary>Fills a buffer with the next samples, left and right alternating, from -1 to 1.</summary>
    public static void Fill(Span<float> stereo)
    {
        stereo.Clear();
        lock (Gate)
        {
            for (var i = Voices.Count - 1; i >= 0; i--)
            {
                var voice = Voices[i];
                voice.AddTo(stereo);
                if (!voice.CanBeReused)
                    continue;
                Voices.RemoveAt(i);
                Spare.Push(voice);
            }
        }
        Limit(stereo);
    }

    /// <summary>
    /// Turns the sum down immediately when it is too loud, and slowly up again afterwards, so that many guns together don't
    /// distort.
    /// </summary>
    private static void Limit(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2)
        {
            var left = stereo[i] * Scale;
            var right = stereo[i + 1] * Scale;
            var peak = Math.Max(Math.Abs(left), Math.Abs(right)) * gain;
            gain = peak > Loudest ? gain * Loudest / peak : Math.Min(1, gain + 0.00002f);
            stereo[i] = left * gain;
            stereo[i + 1] = right * gain;
        }
    }
}
