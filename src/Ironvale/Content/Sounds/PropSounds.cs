using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of small things that vehicles run over. Heavier things play them at a lower pitch.</summary>
public static class PropSounds
{
    /// <summary>A board cracks, and its pieces fall.</summary>
    public static readonly AudioClip Wood = new("wood breaks", 0.6f, 3, static take =>
        Crack(51 + take, 1700 - 150 * take).Extend(0.6f)
            .Add(Crack(61 + take, 1100), 0.04f + 0.02f * take, 0.9f)
            .Add(Crack(71 + take, 620 + 90 * take), 0.19f, 0.5f)
            .Add(Crack(81 + take, 880), 0.31f - 0.03f * take, 0.3f)
            .Peak(0.34f));

    /// <summary>A stem breaks, and leaves rustle.</summary>
    public static readonly AudioClip Leaves = new("plant breaks", 0.8f, static () =>
    {
        var rustle = Wave.Noise(0.8f, 61).BandPass(3400, 0.8f).Envelope(0.05f, 0.2f, 0.3f, 0.4f).Gain(0.35f);
        for (var leaf = 0; leaf < 12; leaf++)
            rustle.Add(
                Wave.Noise(0.06f, 62 + leaf).BandPass(2600 + leaf * 731 % 2400, 1.5f).Decay(0.015f).Fade(0.004f, 0.01f),
                0.03f + leaf * 0.05f, 0.7f - leaf * 0.04f);
        return rustle.Add(Crack(60, 900)).Peak(0.33f);
    });

    /// <summary>A block of snow falls apart.</summary>
    public static readonly AudioClip Snow = new("snow breaks", 0.5f, static () =>
        Wave.Noise(0.5f, 81).LowPass(Glide.Slide(1500, 300, 0.3f)).Decay(0.07f).Fade(0.003f, 0.05f)
            .Add(Wave.Noise(0.2f, 82).BandPass(2300, 1.2f).Decay(0.03f).Fade(0.002f, 0.02f), 0.02f, 0.4f)
            .Peak(0.34f));

    private static Wave Crack(int seed, float pitch) =>
        Wave.Noise(0.12f, seed).BandPass(pitch, 1.8f).Decay(0.014f).Fade(0.001f, 0.01f).Peak(0.9f)
            .Add(
                Wave.Tone(Shape.Triangle, Glide.Slide(pitch * 0.24f, pitch * 0.15f, 0.06f), 0.12f)
                    .Decay(0.02f).Fade(0.001f, 0.01f),
                gain: 0.5f);
}
