using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of choosing, buying and fitting things.</summary>
public static class GarageSounds
{
    /// <summary>The turntable moves to another vehicle and stops.</summary>
    public static readonly AudioClip Turntable = new("turntable", 0.4f, static () =>
        Wave.Noise(0.3f, 3).BandPass(420, 3).Envelope(0.05f, 0.1f, 0.5f, 0.1f).Extend(0.4f).Peak(0.3f)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(210, 120, 0.06f), 0.12f).Decay(0.03f).Peak(0.5f), 0.26f).Peak(0.3f));

    /// <summary>A ratchet tightens an item.</summary>
    public static readonly AudioClip Fitted = new("item fitted", 0.4f, static () =>
        Click().Extend(0.4f).Add(Click(), 0.06f).Add(Click(), 0.12f)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(330, 250, 0.05f), 0.14f).Decay(0.04f).Peak(0.6f), 0.2f).Peak(0.3f));

    /// <summary>Coins fall into a till.</summary>
    public static readonly AudioClip Bought = new("bought", 0.7f, static () =>
        Coin(2093).Extend(0.7f).Add(Coin(2637), 0.07f).Add(Coin(3136), 0.14f).Add(Coin(4186), 0.24f).Peak(0.2f));

    /// <summary>The buzzer for a refused request, such as one for a video advertisement when there is none.</summary>
    public static readonly AudioClip Refused = new("payment refused", 0.35f, static () =>
        Buzz(0.12f).Extend(0.35f).Add(Buzz(0.18f), 0.16f).Peak(0.24f));

    private static Wave Click() => Wave.Noise(0.03f, 5).BandPass(2600, 3).Decay(0.006f).Peak(0.7f);

    private static Wave Coin(float frequency) => Wave.Tone(Shape.Sine, frequency, 0.35f).Decay(0.09f).Peak(0.5f);

    private static Wave Buzz(float seconds) => Wave.Tone(Shape.Saw, 140, seconds).LowPass(900).Fade(0.005f, 0.03f).Peak(0.6f);
}
