namespace Ironvale.Engine.Audio.Output;

/// <summary>Adds up all voices. Nothing here knows what becomes of the sum.</summary>
internal static class Mixdown
{
    // Half of what the device could play: people set their volume by their other programs, which leave as much.
    private const float Loudest = 0.5f;
    private const float Scale = 1f / short.MaxValue;

    private static readonly Lock Gate = new();
    private static readonly List<Voice> Voices = [];
    private static readonly Stack<Voice> Spare = [];
    private static float gain = 1;

    public static Voice Start(AudioClip clip, double seconds, bool loop)
    {
        lock (Gate)
        {
            var voice = Spare.TryPop(out var spare) ? spare : new Voice();
            voice.Begin(clip, seconds, loop);
            Voices.Add(voice);
            return voice;
        }
    }

    /// <summary>Fills a buffer with the next samples, left and right in turn, never beyond -1 to 1.</summary>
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

    /// <summary>Turns the whole sum down while it is too loud, and slowly up again: many guns at once must not crackle.</summary>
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
