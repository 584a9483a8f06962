using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Music;

/// <summary>
/// The instruments of the game's music. Each method makes one note of a pitch in hertz and a length in seconds.
/// </summary>
internal static class Instruments
{
    /// <summary>A deep and round bass that sounds brighter at the beginning.</summary>
    public static Wave Bass(float pitch, float seconds) => Held(seconds, 0.08f, whole => Wave.Tone(Shape.Triangle, pitch, whole)
        .Add(Wave.Tone(Shape.Saw, pitch, whole), gain: 0.5f)
        .LowPass(Glide.Slide(pitch * 16, pitch * 7, 0.25f))
        .HighPass(60))
        .Envelope(0.006f, 0.3f, 0.6f, 0.07f);

    public static Wave Guitar(float pitch, float seconds) =>
        Wave.Pluck(pitch, seconds + 0.9f, 3, 0.997f).HighPass(90).Fade(0.002f, 0.5f);

    /// <summary>A group of horns that swells and has a slight vibrato.</summary>
    public static Wave Horns(float pitch, float seconds) => Held(seconds, 0.16f, whole => Wave.Silence(whole)
        .Add(Wave.Tone(Shape.Saw, Sung(pitch * 0.997f), whole), gain: 0.5f)
        .Add(Wave.Tone(Shape.Saw, Sung(pitch * 1.003f), whole), gain: 0.5f)
        .LowPass(new Func<float, float>(t => pitch * (2.2f + 4.5f * Math.Min(1, t / 0.12f) * MathF.Exp(-t * 0.7f)) + 200), 0.8f))
        .Envelope(0.045f, 0.4f, 0.75f, 0.14f).Room(0.9f, 0.16f);

    /// <summary>Wide and soft strings for the background.</summary>
    public static Wave Strings(float pitch, float seconds) => Held(seconds, 0.7f, whole => Wave.Silence(whole)
        .Add(Wave.Tone(Shape.Saw, pitch * 0.994f, whole), gain: 0.35f)
        .Add(Wave.Tone(Shape.Saw, pitch, whole), gain: 0.35f)
        .Add(Wave.Tone(Shape.Saw, pitch * 1.006f, whole), gain: 0.35f)
        .LowPass(Math.Min(3600, pitch * 7)))
        .Envelope(0.35f, 0.1f, 1, 0.65f);

    /// <summary>A whistle with an audible breath.</summary>
    public static Wave Whistle(float pitch, float seconds) =>
        Held(seconds, 0.1f, whole => Wave.Tone(Shape.Sine, Sung(pitch), whole)
            .Add(Wave.Tone(Shape.Sine, pitch * 2, whole), gain: 0.12f)
            .Add(Wave.Noise(whole, 11).BandPass(pitch * 2, 6), gain: 0.1f))
            .Envelope(0.05f, 0.2f, 0.8f, 0.09f).Room(1, 0.25f);

    // Kick, Snare, Hat and Drum ignore the pitch and the length.
    public static Wave Kick(float pitch, float seconds) => Wave.Tone(Shape.Sine, Glide.Slide(130, 46, 0.09f), 0.32f).Decay(0.06f)
        .Add(Wave.Noise(0.01f, 1).LowPass(3000), gain: 0.3f).Fade();

    public static Wave Snare(float pitch, float seconds) => Wave.Noise(0.22f, 2).HighPass(1100).Decay(0.03f)
        .Add(Wave.Tone(Shape.Triangle, Glide.Slide(230, 175, 0.05f), 0.15f).Decay(0.025f), gain: 0.7f).Fade();

    public static Wave Hat(float pitch, float seconds) => Wave.Noise(0.07f, 3).HighPass(7500).Decay(0.01f).Fade();

    /// <summary>A large drum in a hall.</summary>
    public static Wave Drum(float pitch, float seconds) => Wave.Tone(Shape.Sine, Glide.Slide(105, 68, 0.12f), 0.6f).Decay(0.11f)
        .Add(Wave.Noise(0.08f, 4).LowPass(900).Decay(0.015f), gain: 0.6f).Fade().Room(0.5f, 0.2f);

    private static Wave Held(float seconds, float release, Func<float, Wave> make) => make(seconds + release);

    private static Glide Sung(float pitch) =>
        new Func<float, float>(t => pitch * (1 + 0.004f * Math.Min(1, t) * MathF.Sin(MathF.Tau * 5.2f * t)));
}
