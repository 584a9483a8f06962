using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>What is heard where something hits or goes off.</summary>
public static class BlastSounds
{
    public static readonly AudioClip ShellBlast = new("shell blast", 2.2f, static () => Blast(1.1f, 75, 0.8f, 21));

    /// <summary>With the ring of the plates.</summary>
    public static readonly AudioClip ShellOnArmour = new("shell on armour", 2, static () => Blast(0.9f, 95, 0.5f, 22)
        .Add(Clang(410, 23), gain: 0.55f).Add(Clang(633, 24), 0.01f, 0.35f).Fade().Peak(0.9f));

    public static readonly AudioClip SmallBlast = new("small blast", 1.4f, static () => Blast(0.7f, 110, 0.4f, 25).Peak(0.7f));

    public static readonly AudioClip BigBlast = new("big blast", 2.9f, static () => Blast(1.8f, 52, 1.1f, 26).Peak(1));

    public static readonly AudioClip Splash = new("splash", 1.2f, static () => Wave.Noise(1.2f, 27)
        .BandPass(Glide.Slide(700, 2600, 0.8f), 0.9f)
        .Envelope(0.03f, 0.3f, 0.3f, 0.7f)
        .Add(Blast(0.4f, 80, 0.1f, 28), gain: 0.5f)
        .Fade()
        .Peak(0.6f));

    /// <summary>On a force field.</summary>
    public static readonly AudioClip ShieldHit = new("shield hit", 0.8f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(1250, 320, 0.5f), 0.8f)
            .Gain(Glide.Wobble(0.6f, 0.4f, 31))
            .Decay(0.12f)
            .Add(Wave.Noise(0.3f, 29).BandPass(3200, 2).Decay(0.05f), gain: 0.4f)
            .Fade()
            .Peak(0.6f));

    public static readonly AudioClip BulletInGround = new("bullet in ground", 0.25f, static () => Wave.Noise(0.25f, 30)
        .BandPass(Glide.Slide(900, 300, 0.1f), 1.2f).Decay(0.025f).Fade().Peak(0.35f));

    /// <summary>It glances off and sings.</summary>
    public static readonly AudioClip Ricochet = new("ricochet", 0.6f, static () =>
        Wave.Tone(Shape.Triangle, Glide.Slide(2600, 1300, 0.5f), 0.6f)
            .Gain(Glide.Wobble(0.7f, 0.3f, 24)).Decay(0.1f).Add(Clang(1480, 31), gain: 0.7f).Fade().Peak(0.32f));

    public static readonly AudioClip BulletInCloth = new("bullet in cloth", 0.2f, static () =>
        Wave.Noise(0.2f, 32).LowPass(520).Decay(0.02f).Fade().Peak(0.4f));

    // What the crew hears when its vehicle is hurt.
    public static readonly AudioClip HullStruck = new("hull struck", 0.7f, static () => Hull(150, 34));
    public static readonly AudioClip HullShaken = new("hull shaken", 0.7f, static () => Hull(118, 35));
    public static readonly AudioClip HullTorn = new("hull torn", 0.8f, static () => Hull(182, 36)
        .Add(Wave.Noise(0.4f, 37).BandPass(Glide.Slide(2100, 700, 0.3f), 6).Decay(0.09f), 0.05f, 0.7f).Peak(0.55f));

    /// <summary>A blow that presses on the ears, a long rumble, and what falls down again.</summary>
    private static Wave Blast(float seconds, float pitch, float rubble, int seed)
    {
        var blast = Wave.Noise(seconds * 1.6f, seed).LowPass(Glide.Slide(5200, 110, seconds)).Decay(seconds * 0.17f)
            .Add(
                Wave.Tone(Shape.Sine, Glide.Slide(pitch, pitch * 0.42f, seconds), seconds * 1.4f).Decay(seconds * 0.22f),
                gain: 1.6f)
            .Add(Wave.Noise(0.05f, seed + 50).HighPass(1400).Decay(0.008f), gain: 0.9f);
        var random = new Random(seed);
        for (var i = 0; i < rubble * 14; i++)
        {
            var stone = Wave.Noise(0.06f, seed + i).BandPass(500 + 1400 * random.NextSingle(), 2.5f).Decay(0.012f);
            blast.Add(stone, 0.3f * seconds + random.NextSingle() * seconds, 0.22f * random.NextSingle());
        }
        return blast.Room(seconds * 0.6f, 0.18f).Drive(1.7f).Fade().Peak(0.9f);
    }

    private static Wave Hull(float pitch, int seed) =>
        Wave.Tone(Shape.Sine, Glide.Slide(pitch, pitch * 0.7f, 0.2f), 0.7f)
            .Decay(0.06f)
            .Add(Clang(pitch * 2.3f, seed), gain: 0.5f)
            .Add(Wave.Noise(0.1f, seed).LowPass(900).Decay(0.02f))
            .Extend(0.7f)
            .Fade()
            .Peak(0.55f);

    /// <summary>Struck steel: its overtones fit together as badly as a bell's.</summary>
    private static Wave Clang(float pitch, int seed)
    {
        var plate = Wave.Noise(0.02f, seed).HighPass(2000).Decay(0.004f);
        foreach (var (overtone, loud, life) in (ReadOnlySpan<(float, float, float)>)
        [
            (1, 1, 0.16f), (1.59f, 0.7f, 0.1f), (2.31f, 0.5f, 0.07f), (3.74f, 0.3f, 0.04f),
        ])
            plate.Add(Wave.Tone(Shape.Sine, pitch * overtone, 0.8f).Decay(life), gain: loud * 0.4f);
        return plate.Fade();
    }
}
