/*
 * Converts between samples and seconds at the frequency of the source's current clip, and throws
 * if there is none.
 */
using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

public static class SoundSourceExtensions
{
    public static double ConvertSamplesToTime(this AudioSource source, int samples) => samples / (double)ClipOf(source).Frequency;

    /// <summary>
    /// The cast drops fractions: at 44100 Hz, 0.0001 seconds are 4.41 samples and give 4.
    /// </summary>
    public static int ConvertTimeToSamples(this AudioSource source, double seconds) => (int)(ClipOf(source).Frequency * seconds);

    private static AudioClip ClipOf(AudioSource source) =>
        source.Clip ?? throw new InvalidOperationException("Audio clip is null.");
}
