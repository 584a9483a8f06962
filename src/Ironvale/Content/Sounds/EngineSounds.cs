using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>Endless loops of vehicle engines.</summary>
public static class EngineSounds
{
    private const float Blend = 0.25f;

    /// <summary>A big diesel that chugs.</summary>
    public static readonly AudioClip TankIdling = new("tank idling", 2, () => Diesel(2, 21, 220, 0.25f));

    /// <summary>The same under load, with the rattle of tracks.</summary>
    public static readonly AudioClip TankDriving = new("tank driving", 2, () => Diesel(2, 34, 420, 0.5f));

    /// <summary>One of its cylinders fires so many times a second; the rest is its body's hum and hiss.</summary>
    private static Wave Diesel(float seconds, float beats, float brightness, float rattle)
    {
        var whole = seconds + Blend;
        var fire = Wave.Noise(0.09f, 5).LowPass(brightness).Decay(0.018f).Add(Wave.Tone(Shape.Sine, Glide.Slide(beats * 4, beats * 2, 0.09f), 0.09f).Decay(0.03f), gain: 2).Fade();
        var engine = Wave.Tone(Shape.Saw, beats * 2, whole).LowPass(brightness).Gain(0.25f);
        for (var i = 0; i < whole * beats; i++)
            engine.Add(fire, i / beats, i % 4 == 0 ? 1 : 0.7f);
        engine.Add(Wave.Noise(whole, 9).BandPass(1800, 2).Gain(Glide.Wobble(0.1f, 0.08f, beats / 2)), gain: rattle);
        return engine.Extend(whole).Drive(1.6f).Loop(Blend).Peak(0.7f);
    }
}
