using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of hits and explosions.</summary>
public static class BlastSounds
{
    private const int Takes = 3;

    public static readonly AudioClip ShellBlast = new("shell blast", 1.9f, Takes, static take =>
        Bang.Blast(1, 95, 0.8f, 21 + take * 100).Room(0.8f, 0.14f).Fade().Peak(0.44f));

    /// <summary>A shell's explosion and the ring of the armour.</summary>
    public static readonly AudioClip ShellOnArmour = new("shell on armour", 1.6f, Takes, static take =>
        Bang.Blast(0.7f, 120, 0.4f, 22 + take * 100)
            .Add(Bang.Clang(410 + 12 * take, 23), gain: 0.8f)
            .Add(Bang.Clang(633 + 17 * take, 24), 0.01f, 0.6f)
            .Room(0.6f, 0.12f)
            .Fade()
            .Peak(0.46f));

    /// <summary>A dull explosion, with more falling debris than after a shell's explosion.</summary>
    public static readonly AudioClip SmallBlast = new("small blast", 1.2f, Takes, static take =>
        Bang.Blast(0.5f, 160, 1.1f, 25 + take * 100).LowPass(2600).HighPass(90).Room(0.4f, 0.12f).Fade().Peak(0.36f));

    public static readonly AudioClip BigBlast = new("big blast", 2.9f, Takes, static take =>
        Bang.Blast(1.7f, 70, 1.6f, 26 + take * 100).Room(1.4f, 0.2f).Fade().Peak(0.5f));

    public static readonly AudioClip Splash = new("splash", 1.2f, static () => Wave.Noise(1.2f, 27)
        .BandPass(Glide.Slide(700, 2600, 0.8f), 0.9f)
        .Envelope(0.03f, 0.3f, 0.3f, 0.7f)
        .Add(Bang.Blast(0.3f, 120, 0, 28).LowPass(1500), gain: 0.4f)
        .HighPass(80)
        .Fade()
        .Peak(0.3f));

    /// <summary>A hit on a force field.</summary>
    public static readonly AudioClip ShieldHit = new("shield hit", 0.8f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(1250, 320, 0.5f), 0.8f)
            .Gain(Glide.Wobble(0.6f, 0.4f, 31))
            .Decay(0.12f)
            .Add(Wave.Noise(0.3f, 29).BandPass(3200, 2).Decay(0.05f), gain: 0.4f)
            .Fade()
            .Peak(0.36f));

    public static readonly AudioClip BulletInGround = new("bullet in ground", 0.25f, static () => Wave.Noise(0.25f, 30)
        .BandPass(Glide.Slide(1300, 500, 0.1f), 1.2f).Decay(0.025f).Fade().Peak(0.16f));

    /// <summary>A bullet that bounces off metal.</summary>
    public static readonly AudioClip Ricochet = new("ricochet", 0.6f, static () =>
        Wave.Tone(Shape.Triangle, Glide.Slide(2600, 1300, 0.5f), 0.6f)
            .Gain(Glide.Wobble(0.7f, 0.3f, 24)).Decay(0.1f).Add(Bang.Clang(1480, 31), gain: 0.7f).Fade().Peak(0.16f));

    public static readonly AudioClip BulletInCloth = new("bullet in cloth", 0.2f, static () =>
        Wave.Noise(0.2f, 32).LowPass(720).Decay(0.02f).Fade().Peak(0.2f));

    // The ring of the hull after a heavy hit: for a tank a random one of these three, for other units always the first.
    public static readonly AudioClip HullStruck = new("hull struck", 0.7f, static () => Hull(150, 34).Peak(0.36f));
    public static readonly AudioClip HullShaken = new("hull shaken", 0.7f, static () => Hull(118, 35).Peak(0.36f));
    public static readonly AudioClip HullTorn = new("hull torn", 0.8f, static () => Hull(182, 36)
        .Add(Wave.Noise(0.4f, 37).BandPass(Glide.Slide(2100, 700, 0.3f), 6).Decay(0.09f), 0.05f, 0.5f).Peak(0.36f));

    /// <summary>
    /// The sound of light hits on a hull, such as bullets. Many can come in a second, so it is short and has several variants.
    /// </summary>
    public static readonly AudioClip HullPelted = new("hull pelted", 0.22f, 4, static take =>
        Wave.Tone(Shape.Sine, Glide.Slide(260 + 20 * take, 170, 0.05f), 0.22f).Decay(0.02f)
            .Add(Bang.Clang(980 + 130 * take, 38 + take).Decay(0.05f), gain: 1.5f)
            .Add(Wave.Noise(0.02f, 42 + take).HighPass(1800).Decay(0.002f), gain: 0.4f)
            .Extend(0.22f)
            .Peak(1)
            .Drive(3)
            .Fade()
            .Peak(0.26f));

    private static Wave Hull(float pitch, int seed) =>
        Wave.Tone(Shape.Sine, Glide.Slide(pitch, pitch * 0.7f, 0.2f), 0.7f).Decay(0.05f).Gain(0.7f)
            .Add(Bang.Clang(pitch * 4.1f, seed), gain: 1.6f)
            .Add(Bang.Clang(pitch * 6.3f, seed + 1), gain: 1)
            .Add(Wave.Noise(0.02f, seed).HighPass(1500).Decay(0.002f), gain: 0.35f)
            .Extend(0.7f)
            .Peak(1)
            .Drive(3)
            .Fade();
}
