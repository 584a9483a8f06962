using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>
/// The sounds of shots and of projectiles in flight. The call of "Peak" that ends each sound decides how loud it is compared
/// with the others.
/// </summary>
public static class GunSounds
{
    private const int Takes = 3;

    /// <summary>The gun of an ordinary tank.</summary>
    public static readonly AudioClip Cannon = new("cannon", 1.3f, Takes, static take =>
        Bang.Shot(0.7f, 150, 7000, 3.5f, 1 + take).Room(0.9f, 0.12f).Fade().Peak(0.36f));

    /// <summary>The sharp crack of a long, thin barrel.</summary>
    public static readonly AudioClip LightCannon = new("light cannon", 1, Takes, static take =>
        Bang.Shot(0.42f, 230, 9500, 1.8f, 101 + take).HighPass(90).Room(0.6f, 0.1f).Fade().Peak(0.36f));

    /// <summary>The deep shot of a very heavy gun.</summary>
    public static readonly AudioClip HeavyCannon = new("heavy cannon", 1.9f, Takes, static take =>
        Bang.Shot(1.1f, 105, 5200, 5, 201 + take).Room(1.3f, 0.16f).Fade().Peak(0.44f));

    /// <summary>The dull shot of a short, wide barrel.</summary>
    public static readonly AudioClip Mortar = new("mortar", 0.9f, Takes, static take =>
        Bang.Shot(0.4f, 190, 1800, 1.2f, 301 + take).BandPass(420, 0.5f).Room(0.4f, 0.15f).Fade().Peak(0.4f));

    /// <summary>The shot of artillery, with an echo from far away.</summary>
    public static readonly AudioClip Howitzer = new("howitzer", 2.6f, Takes, static take =>
        Bang.Shot(0.9f, 125, 6000, 4, 401 + take)
            .Add(Bang.Shot(0.8f, 90, 1500, 5, 451 + take).LowPass(700), 0.36f, 0.4f)
            .Room(1.9f, 0.3f)
            .Fade(fadeOut: 0.3f)
            .Peak(0.44f));

    /// <summary>One shot of a light rapid-fire gun, with the click of its mechanism.</summary>
    public static readonly AudioClip FastGun = new("fast gun", 0.25f, Takes, static take =>
        Bang.Shot(0.16f, 340, 8000, 0.5f, 501 + take)
            .HighPass(350)
            .Add(Wave.Noise(0.01f, 551 + take).BandPass(4200, 4).Decay(0.002f), 0.022f, 1.5f)
            .Fade()
            .Peak(0.34f));

    /// <summary>The rising tone while a shot is charged. It is about as long as the full charge of most guns.</summary>
    public static readonly AudioClip Charging = new("gun charging", 0.8f, static () =>
        Wave.Tone(Shape.Saw, Glide.Slide(70, 290, 0.75f), 0.8f)
            .LowPass(Glide.Slide(240, 1500, 0.75f), 2)
            .Envelope(0.05f, 0.1f, 0.8f, 0.06f)
            .Add(Wave.Noise(0.75f, 12).BandPass(Glide.Slide(700, 3600, 0.75f), 5).Envelope(0.3f, 0.1f, 0.8f, 0.06f), gain: 0.4f)
            .HighPass(120)
            .Fade()
            .Peak(0.13f));

    /// <summary>One shot of a heavy machine gun.</summary>
    public static readonly AudioClip MachineGun = new("machine gun", 0.35f, Takes, static take =>
        Bang.Shot(0.24f, 230, 5500, 1.4f, 601 + take).HighPass(110).Fade().Peak(0.36f));

    /// <summary>A short, crisp shot with a little echo.</summary>
    public static readonly AudioClip Rifle = new("rifle", 0.4f, Takes, static take => Bang.Shot(0.2f, 300, 9000, 0, 701 + take)
        .HighPass(260)
        .Add(Wave.Noise(0.1f, 751 + take).BandPass(1600, 2).Decay(0.02f), 0.05f, 0.35f)
        .Fade()
        .Peak(0.28f));

    public static readonly AudioClip Pistol = new("pistol", 0.3f, Takes, static take =>
        Bang.Shot(0.11f, 520, 5000, 0, 801 + take).BandPass(1100, 0.6f).Fade().Peak(0.2f));

    public static readonly AudioClip MissileLaunch = new("missile launch", 1.4f, static () => Wave.Noise(1.4f, 5)
        .BandPass(Glide.Slide(2600, 420, 1.1f), 0.8f)
        .Envelope(0.02f, 0.25f, 0.35f, 0.8f)
        .Add(Bang.Shot(0.2f, 140, 5000, 1, 6), gain: 0.6f)
        .HighPass(90)
        .Fade()
        .Peak(0.34f));

    /// <summary>A missile in flight. The sound repeats.</summary>
    public static readonly AudioClip MissileFlight = new("missile flight", 1.2f, static () => Wave.Noise(1.5f, 7)
        .BandPass(Glide.Wobble(900, 120, 5), 0.9f)
        .Add(Wave.Tone(Shape.Saw, 130, 1.5f).LowPass(700), gain: 0.12f)
        .HighPass(110)
        .Loop(0.3f)
        .Peak(0.22f));

    /// <summary>A shell in flight. The sound repeats.</summary>
    public static readonly AudioClip ShellFlight = new("shell flight", 0.9f, static () => Wave.Noise(1.2f, 9)
        .BandPass(Glide.Wobble(1500, 120, 3), 4).Loop(0.3f).Peak(0.1f));

    /// <summary>The sound with which a soldier throws a grenade or a tank lays a mine.</summary>
    public static readonly AudioClip Drop = new("drop", 0.4f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(260, 110, 0.12f), 0.25f).Decay(0.04f)
            .Add(Wave.Noise(0.12f, 10).BandPass(2400, 3).Decay(0.02f), 0.03f, 0.9f).Fade().Peak(0.3f));
}
