using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>What is heard where a shot leaves, and on its way.</summary>
public static class GunSounds
{
    /// <summary>A tank's gun: a crack, a thump in the belly, and the land's answer.</summary>
    public static readonly AudioClip Cannon = new("cannon", 1.8f, static () =>
        Shot(0.5f, 120, 38, 1).Room(1.2f, 0.22f).Drive(1.5f).Fade().Peak(0.95f));

    /// <summary>A long thin barrel cracks like a whip.</summary>
    public static readonly AudioClip LightCannon = new("light cannon", 1.3f, static () => Shot(0.34f, 190, 62, 13)
        .Add(Wave.Noise(0.03f, 14).HighPass(2500).Decay(0.006f), gain: 0.6f).Room(0.8f, 0.18f).Drive(1.5f).Fade().Peak(0.85f));

    /// <summary>One feels it more than one hears it.</summary>
    public static readonly AudioClip HeavyCannon = new("heavy cannon", 2.4f, static () =>
        Shot(0.8f, 86, 27, 15).Room(1.6f, 0.26f).Drive(1.8f).Fade().Peak(1));

    /// <summary>Short and wide: a cough.</summary>
    public static readonly AudioClip Mortar = new("mortar", 1.2f, static () =>
        Shot(0.3f, 105, 48, 16).LowPass(2600).Room(0.6f, 0.2f).Drive(1.6f).Fade().Peak(0.85f));

    /// <summary>Artillery: it rolls over the hills.</summary>
    public static readonly AudioClip Howitzer = new("howitzer", 3, static () => Shot(0.7f, 110, 30, 17)
        .Add(Shot(0.6f, 60, 30, 18).LowPass(500), 0.42f, 0.3f).Room(2.2f, 0.4f).Drive(1.6f).Fade(fadeOut: 0.3f).Peak(0.98f));

    /// <summary>One round of a light gun that fires many a second.</summary>
    public static readonly AudioClip FastGun = new("fast gun", 0.25f, static () => Shot(0.1f, 290, 130, 19).HighPass(110)
        .Add(Wave.Noise(0.015f, 20).HighPass(3500).Decay(0.003f), gain: 0.4f).Drive(1.8f).Fade().Peak(0.42f));

    /// <summary>The breech fills with pressure for as long as a full charge takes.</summary>
    public static readonly AudioClip Charging = new("gun charging", 0.8f, static () =>
        Wave.Tone(Shape.Saw, Glide.Slide(70, 290, 0.75f), 0.8f)
            .LowPass(Glide.Slide(240, 1500, 0.75f), 2)
            .Envelope(0.05f, 0.1f, 0.8f, 0.06f)
            .Add(Wave.Noise(0.75f, 12).BandPass(Glide.Slide(700, 3600, 0.75f), 5).Envelope(0.3f, 0.1f, 0.8f, 0.06f), gain: 0.4f)
            .Fade()
            .Peak(0.28f));

    /// <summary>One round of a heavy machine gun.</summary>
    public static readonly AudioClip MachineGun = new("machine gun", 0.35f, static () =>
        Shot(0.16f, 210, 90, 2).Add(Wave.Noise(0.02f, 8).HighPass(3000).Decay(0.004f), gain: 0.5f).Drive(2).Fade().Peak(0.6f));

    public static readonly AudioClip Rifle = new("rifle", 0.4f, static () =>
        Shot(0.12f, 260, 130, 3).HighPass(160).Room(0.3f, 0.15f).Fade().Peak(0.5f));

    public static readonly AudioClip Pistol = new("pistol", 0.3f, static () =>
        Shot(0.08f, 330, 180, 4).HighPass(220).Fade().Peak(0.4f));

    /// <summary>A missile leaves its tube.</summary>
    public static readonly AudioClip MissileLaunch = new("missile launch", 1.4f, static () => Wave.Noise(1.4f, 5)
        .BandPass(Glide.Slide(2600, 420, 1.1f), 0.8f).Envelope(0.02f, 0.25f, 0.35f, 0.8f)
        .Add(Shot(0.2f, 140, 50, 6), gain: 0.8f).Drive(1.4f).Fade().Peak(0.75f));

    /// <summary>Repeated while it flies.</summary>
    public static readonly AudioClip MissileFlight = new("missile flight", 1.2f, static () => Wave.Noise(1.5f, 7)
        .BandPass(Glide.Wobble(700, 90, 5), 1.4f)
        .Add(Wave.Tone(Shape.Saw, 62, 1.5f).LowPass(260), gain: 0.5f)
        .Loop(0.3f)
        .Peak(0.45f));

    /// <summary>A shell tears the air.</summary>
    public static readonly AudioClip ShellFlight = new("shell flight", 0.9f, static () => Wave.Noise(1.2f, 9)
        .BandPass(Glide.Wobble(1500, 120, 3), 4).Loop(0.3f).Peak(0.16f));

    /// <summary>Something is thrown or laid down.</summary>
    public static readonly AudioClip Drop = new("drop", 0.4f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(190, 70, 0.15f), 0.25f).Decay(0.05f)
            .Add(Wave.Noise(0.12f, 10).BandPass(2400, 3).Decay(0.02f), 0.03f, 0.5f).Fade().Peak(0.5f));

    /// <summary>The bang itself: a noise that gets duller as it dies, over a falling tone.</summary>
    private static Wave Shot(float seconds, float from, float to, int seed) => Wave.Noise(seconds * 2, seed)
        .LowPass(Glide.Slide(7000, 300, seconds)).Decay(seconds * 0.16f)
        .Add(Wave.Tone(Shape.Sine, Glide.Slide(from, to, seconds), seconds * 2).Decay(seconds * 0.28f), gain: 1.4f);
}
