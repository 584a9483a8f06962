using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of menus and of the display during a match.</summary>
public static class InterfaceSounds
{
    /// <summary>The click of a button.</summary>
    public static readonly AudioClip Press = new("button pressed", 0.12f, static () =>
        Wave.Tone(Shape.Triangle, Glide.Slide(620, 420, 0.05f), 0.12f).Decay(0.018f)
            .Add(Wave.Noise(0.03f, 2).BandPass(3200, 2).Decay(0.004f), gain: 0.5f).Fade(0.001f, 0.02f).Peak(0.45f));

    public static readonly AudioClip Back = new("back", 0.2f, static () =>
        Wave.Tone(Shape.Triangle, Glide.Slide(330, 190, 0.12f), 0.2f).Decay(0.03f)
            .Add(Wave.Noise(0.02f, 3).BandPass(900, 2).Decay(0.004f), 0.05f, 0.8f)
            .Fade(0.001f, 0.03f)
            .Peak(0.4f));

    /// <summary>A short fanfare of four notes.</summary>
    public static readonly AudioClip Achievement = new("achievement", 1.8f, static () =>
        new Score(240, 7.2f).Play(Horn, "C5:1 E5 G5 C6:3", to: 6).ToWave().Room(0.5f, 0.2f).Peak(0.28f));

    /// <summary>The change to another secondary weapon.</summary>
    public static readonly AudioClip WeaponChanged = new("weapon changed", 0.2f, static () =>
        Wave.Noise(0.04f, 5).BandPass(1500, 2).Decay(0.007f).Extend(0.2f)
            .Add(Wave.Noise(0.05f, 6).BandPass(2300, 2.5f).Decay(0.01f), 0.07f)
            .Fade(0.001f, 0.02f)
            .Peak(0.4f));

    /// <summary>
    /// Two rising notes: the first place in the match was shared, and now one player or team leads alone. All players hear them.
    /// </summary>
    public static readonly AudioClip LeadTaken = new("lead taken", 0.5f, static () =>
        Horn(784, 0.1f).Extend(0.5f).Add(Horn(1175, 0.25f), 0.1f).Peak(0.28f));

    /// <summary>Two falling notes for the player who led the match alone: another one now has as many points.</summary>
    public static readonly AudioClip LeadLost = new("lead lost", 0.6f, static () =>
        Horn(587, 0.12f).Extend(0.6f).Add(Horn(440, 0.3f), 0.12f).Peak(0.28f));

    private static Wave Horn(float frequency, float seconds) =>
        Wave.Tone(Shape.Saw, frequency, seconds + 0.15f).LowPass(frequency * 3).Envelope(0.015f, 0.1f, 0.6f, 0.14f).Peak(0.6f);
}
