using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of a steam train.</summary>
public static class TrainSounds
{
    /// <summary>Two long calls that warn players to leave the rails.</summary>
    public static readonly AudioClip Whistle = new("train whistles", 2.6f, static () =>
        Call(0.9f).Extend(2.6f).Add(Call(1.3f), 1.15f).Peak(0.36f));

    /// <summary>The wheels of a train on the joints of the rails. The train comes closer and goes away again.</summary>
    public static readonly AudioClip Rolling = new("train passes", 12, static () =>
    {
        var wave = Wave.Noise(12, 31).BandPass(420, 0.8f).Envelope(4.5f, 0.5f, 0.7f, 5).Peak(0.35f);
        for (var beat = 0; beat < 40; beat++)
        {
            var loud = MathF.Sin(MathF.PI * (beat + 1) / 42);
            wave.Add(Clank(beat), beat * 0.29f, loud).Add(Clank(beat + 50), beat * 0.29f + 0.1f, loud * 0.8f);
        }
        return wave.Peak(0.34f);
    });

    // A chord with the noise of steam.
    private static Wave Call(float seconds) =>
        Wave.Tone(Shape.Triangle, Glide.Slide(500, 523, 0.12f), seconds)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(630, 659, 0.12f), seconds), gain: 0.8f)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(750, 784, 0.12f), seconds), gain: 0.7f)
            .Add(Wave.Noise(seconds, 30).BandPass(1500, 1.5f), gain: 0.35f)
            .Envelope(0.06f, 0.1f, 0.9f, 0.2f);

    private static Wave Clank(int seed) => Wave.Noise(0.09f, seed).BandPass(950, 2).Decay(0.016f).Peak(0.5f);
}
