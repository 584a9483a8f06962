using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>
/// Makes the sounds of guns and explosions from four parts: a very short crack, a body of noise that becomes duller, a deep
/// thump, and a long rumble. The crack is audible even on small speakers, which play little of the thump and the rumble.
/// </summary>
internal static class Bang
{
    /// <param name="seconds">Seconds until the body has died away.</param>
    /// <param name="pitch">The pitch of the thump, in hertz.</param>
    /// <param name="bright">The highest frequency of the body at its beginning, in hertz.</param>
    /// <param name="rumble">The loudness of the rumble.</param>
    /// <param name="seed">A number that makes each variant of the sound a little different.</param>
    public static Wave Shot(float seconds, float pitch, float bright, float rumble, int seed) => Wave.Noise(seconds, seed)
        .LowPass(Glide.Slide(bright, 400, seconds * 0.5f))
        .Decay(seconds * 0.065f)
        .Add(Crack(seed + 40), gain: 1.6f)
        .Add(Wave.Tone(Shape.Sine, Glide.Slide(pitch, pitch * 0.4f, 0.09f), 0.5f).Decay(0.035f).Fade(), gain: 0.9f)
        .Add(Rumble(seconds, pitch, seed + 60), 0.006f, rumble)
        .Peak(1)
        .Drive(2);

    /// <summary>Makes an explosion: it swells for a moment, and at the end falling stones are heard.</summary>
    /// <param name="seconds">Seconds until the body has died away.</param>
    /// <param name="pitch">The pitch of the thump, in hertz.</param>
    /// <param name="rubble">The amount of falling stones.</param>
    /// <param name="seed">A number that makes each variant of the sound a little different.</param>
    public static Wave Blast(float seconds, float pitch, float rubble, int seed)
    {
        var blast = Wave.Noise(seconds, seed)
            .LowPass(Glide.Slide(6000, 300, seconds * 0.6f))
            .Decay(seconds * 0.09f)
            .Gain(Glide.Line(0.2f, 1, 0.025f))
            .Add(Crack(seed + 40), gain: 1.3f)
            .Add(Crack(seed + 41), 0.028f, 1.1f)
            .Add(Wave.Tone(Shape.Sine, Glide.Slide(pitch * 1.6f, pitch * 0.55f, 0.13f), 0.6f).Decay(0.05f).Fade(), gain: 1.1f)
            .Add(Rumble(seconds * 1.2f, pitch, seed + 60), 0.01f, 2.4f)
            .Peak(1)
            .Drive(2);
        var random = new Random(seed);
        for (var i = 0; i < rubble * 28; i++)
        {
            var stone = Wave.Noise(0.05f, seed + i).BandPass(600 + 1800 * random.NextSingle(), 2.5f).Decay(0.01f);
            blast.Add(stone, 0.2f + 0.25f * seconds + random.NextSingle() * seconds, 0.3f * random.NextSingle());
        }
        return blast;
    }

    /// <summary>Makes the ring of struck steel. Its overtones are out of tune, like those of a bell.</summary>
    public static Wave Clang(float pitch, int seed)
    {
        var plate = Wave.Noise(0.02f, seed).HighPass(2000).Decay(0.004f);
        foreach (var (overtone, loud, life) in (ReadOnlySpan<(float, float, float)>)
        [
            (1, 1, 0.16f), (1.59f, 0.7f, 0.1f), (2.31f, 0.5f, 0.07f), (3.74f, 0.3f, 0.04f),
        ])
            plate.Add(Wave.Tone(Shape.Sine, pitch * overtone, 0.8f).Decay(life), gain: loud * 0.4f);
        return plate.Fade();
    }

    private static Wave Crack(int seed) => Wave.Noise(0.02f, seed).HighPass(1800).Decay(0.0015f);

    private static Wave Rumble(float seconds, float pitch, int seed) =>
        Wave.Noise(seconds * 2, seed).LowPass(pitch * 1.7f).HighPass(45).Decay(seconds * 0.2f).Fade();
}
