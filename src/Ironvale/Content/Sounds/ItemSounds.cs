/*
 * Synthesises each clip from filtered noise and plain tones. Clack, Bell and Warning make short
 * parts, and the clips mix these with further waves, each at a start time in seconds and with a
 * gain. Where the first part is shorter than the clip, Extend lengthens it before later parts are
 * added. The closing Peak sets the level of the finished mix, so the gains inside a clip only
 * balance its parts against each other.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of pick-ups, crates, coins and mines.</summary>
public static class ItemSounds
{
    /// <summary>Shells slide into their rack, followed by two notes.</summary>
    public static readonly AudioClip Ammo = new("ammunition taken", 0.7f, static () =>
        Clack(7, 1900)
            .Extend(0.7f)
            .Add(Clack(8, 2500), 0.11f)
            .Add(Bell(523, 0.4f), 0.16f, 0.6f)
            .Add(Bell(784, 0.4f), 0.24f, 0.6f)
            .Peak(0.28f));

    /// <summary>A rising tone, as a force field builds up.</summary>
    public static readonly AudioClip Shield = new("shield taken", 0.9f, static () =>
        Wave.Tone(Shape.Triangle, Glide.Slide(220, 880, 0.5f), 0.9f)
            .Envelope(0.25f, 0.2f, 0.5f, 0.4f)
            .Add(Wave.Tone(Shape.Sine, Glide.Slide(330, 1320, 0.5f), 0.9f).Envelope(0.3f, 0.2f, 0.4f, 0.4f), gain: 0.6f)
            .Add(Wave.Noise(0.9f, 3).BandPass(Glide.Slide(900, 5000, 0.6f), 3).Envelope(0.3f, 0.2f, 0.3f, 0.3f), gain: 0.5f)
            .Peak(0.19f));

    /// <summary>
    /// The bells start at 0, 0.09 and 0.18 s and overlap into a chord; the last ends at 0.78 s,
    /// inside the 0.9 s of the clip.
    /// </summary>
    public static readonly AudioClip Artefact = new("equipment taken", 0.9f, static () =>
        Bell(392, 0.6f).Extend(0.9f).Add(Bell(523, 0.6f), 0.09f).Add(Bell(659, 0.6f), 0.18f).Peak(0.18f));

    /// <summary>Two rising notes, which differ between the variants.</summary>
    public static readonly AudioClip Coin = new("coin", 0.45f, 3, static take =>
        Bell(take == 0 ? 1319 : 1175, 0.1f).Extend(0.45f).Add(Bell(take == 1 ? 1568 : 1760, 0.36f), 0.06f).Peak(0.15f));

    /// <summary>Planks split and fall.</summary>
    public static readonly AudioClip CrateBursts = new("crate bursts", 1, static () =>
        Wave.Noise(0.25f, 21).BandPass(Glide.Slide(2600, 700, 0.2f), 1.2f).Decay(0.05f).Extend(1)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(240, 130, 0.08f), 0.2f).Decay(0.04f))
            .Add(Clack(22, 900), 0.12f, 0.8f)
            .Add(Clack(23, 650), 0.24f, 0.7f)
            .Add(Clack(24, 1150), 0.31f, 0.5f)
            .Add(Clack(25, 540), 0.5f, 0.35f)
            .Peak(0.4f));

    /// <summary>The cloth of a parachute flutters.</summary>
    public static readonly AudioClip Canopy = new("parachute", 5, static () =>
    {
        var wind = Wave.Noise(5, 31).BandPass(420, 0.9f).Envelope(0.6f, 0.2f, 0.8f, 1.2f);
        // The two remainders make the flaps irregular yet the same on every run. The pitch goes
        // 700, 761, 822, 883, 704, and the delay on top of the steady 0.15 s goes 0, 24, 48, 12,
        // 36 ms and repeats. The last flap starts at 4.15 s and ends at 4.27 s, before the wind
        // does.
        for (var flap = 0; flap < 26; flap++)
            wind = wind.Add(
                Wave.Noise(0.12f, 40 + flap).BandPass(700 + flap * 61 % 240, 1.4f).Decay(0.03f).Fade(0.004f, 0.02f),
                0.4f + flap * 0.15f + flap * 7 % 5 * 0.012f, 0.5f);
        return wind.Peak(0.16f);
    });

    public static readonly AudioClip CrateLands = new("crate lands", 0.6f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(120, 58, 0.1f), 0.6f).Decay(0.07f)
            .Add(Clack(33, 480), 0.01f, 0.8f)
            .Add(Clack(34, 760), 0.07f, 0.35f)
            .Peak(0.4f));

    /// <summary>A magnetic mine sticks to armour.</summary>
    public static readonly AudioClip Stick = new("mine sticks", 0.5f, static () =>
        Clack(4, 700)
            .Extend(0.5f)
            .Add(Wave.Tone(Shape.Sine, 310, 0.45f).Decay(0.07f))
            .Add(Wave.Tone(Shape.Sine, 823, 0.45f).Decay(0.05f), gain: 0.6f)
            .Peak(0.45f));

    /// <summary>
    /// Two beeps and a pause. The sound repeats. The beeps are a semitone apart, which sounds like danger and not like a reward.
    /// </summary>
    public static readonly AudioClip Beep = new("mine beeps", 0.4f, static () =>
        Warning(587).Extend(0.4f).Add(Warning(622), 0.13f).Peak(0.22f));

    /// <summary>
    /// At 0.09 s, the first beep of the mine ends 0.04 s before the second starts at 0.13 s.
    /// </summary>
    private static Wave Warning(float pitch) => Wave.Tone(Shape.Square, pitch, 0.09f).LowPass(4200).Fade(0.004f, 0.02f);

    /// <summary>
    /// Peak comes last because the filter keeps a different share of the noise at each pitch; with
    /// equal peaks, the gains of the callers are comparable.
    /// </summary>
    private static Wave Clack(int seed, float pitch) =>
        Wave.Noise(0.08f, seed).BandPass(pitch, 2.5f).Decay(0.012f).Fade(0.001f, 0.01f).Peak(0.9f);

    /// <summary>
    /// The overtone is no whole multiple of the note, which sounds like metal, and it dies away
    /// sooner: for 0.4 s the decays are 0.1 and 0.04.
    /// </summary>
    private static Wave Bell(float frequency, float seconds) =>
        Wave.Tone(Shape.Sine, frequency, seconds)
            .Decay(seconds / 4)
            .Add(Wave.Tone(Shape.Sine, frequency * 2.76f, seconds).Decay(seconds / 10), gain: 0.4f)
            .Fade(0.002f, 0.03f)
            .Peak(0.8f);
}
