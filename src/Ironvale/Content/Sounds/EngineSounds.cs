using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>
/// Endless loops of vehicle engines: the heavier the vehicle, the slower and deeper they beat. They never pause, so they are soft
/// enough for the music to be heard over them.
/// </summary>
public static class EngineSounds
{
    private const float Length = 2;
    private const float Blend = 0.25f;

    /// <summary>A small petrol engine that never calms down.</summary>
    public static readonly AudioClip BuggyIdling = Idle("buggy idling", new(26, 700, Growl: 0.5f));

    public static readonly AudioClip BuggyDriving = Drive("buggy driving", new(54, 1300, Growl: 0.8f));

    /// <summary>A lorry's diesel, with the whistle of its charger when it drives.</summary>
    public static readonly AudioClip LorryIdling = Idle("lorry idling", new(17, 300));

    public static readonly AudioClip LorryDriving = Drive("lorry driving", new(30, 560, Whistle: 1900, Loudness: 0.05f));

    /// <summary>A big diesel that chugs.</summary>
    public static readonly AudioClip TankIdling = Idle("tank idling", new(21, 220, Rattle: 0.25f));

    /// <summary>The same under load, with the rattle of tracks.</summary>
    public static readonly AudioClip TankDriving = Drive("tank driving", new(34, 420, Rattle: 0.5f));

    /// <summary>Something very large breathes.</summary>
    public static readonly AudioClip GiantIdling = Idle("giant idling", new(12, 150, Rattle: 0.15f, Growl: 0.4f));

    public static readonly AudioClip GiantDriving = Drive("giant driving", new(20, 270, Rattle: 0.7f, Growl: 0.45f));

    /// <summary>A turbine: more wind than beat.</summary>
    public static readonly AudioClip TurbineIdling = Idle("turbine idling", new(24, 260, Whistle: 620, Loudness: 0.12f));

    public static readonly AudioClip TurbineDriving = Drive(
        "turbine driving", new(40, 480, Rattle: 0.4f, Whistle: 1050, Loudness: 0.2f));

    private static AudioClip Idle(string name, Motor motor) => new(name, Length, () => motor.Run().Peak(0.2f));

    private static AudioClip Drive(string name, Motor motor) => new(name, Length, () => motor.Run().Peak(0.24f));

    /// <param name="Beats">So many times a second a cylinder fires.</param>
    /// <param name="Brightness">In hertz: duller is heavier.</param>
    /// <param name="Rattle">How loud tracks and plates are.</param>
    /// <param name="Growl">How loud the hum of the body is.</param>
    /// <param name="Whistle">The pitch of its charger or turbine.</param>
    /// <param name="Loudness">And how loud that is.</param>
    private sealed record Motor(
        float Beats, float Brightness, float Rattle = 0.08f, float Growl = 0.25f, float Whistle = 0, float Loudness = 0)
    {
        public Wave Run()
        {
            const float whole = Length + Blend;
            var fire = Wave.Noise(0.09f, 5).LowPass(Brightness).Decay(0.018f)
                .Add(Wave.Tone(Shape.Sine, Glide.Slide(Beats * 4, Beats * 2, 0.09f), 0.09f).Decay(0.03f), gain: 2).Fade();
            var engine = Wave.Tone(Shape.Saw, Beats * 2, whole).LowPass(Brightness).Gain(Growl);
            for (var i = 0; i < whole * Beats; i++)
                engine.Add(fire, i / Beats, i % 4 == 0 ? 1 : 0.7f);
            engine.Add(Wave.Noise(whole, 9).BandPass(1800, 2).Gain(Glide.Wobble(0.1f, 0.08f, Beats / 2)), gain: Rattle);
            if (Loudness > 0)
                engine.Add(
                    Wave.Tone(Shape.Sine, Glide.Wobble(Whistle, Whistle * 0.01f, 3), whole)
                        .Add(Wave.Noise(whole, 11).BandPass(Whistle * 1.5f, 3)),
                    gain: Loudness);
            return engine.Extend(whole).Drive(1.6f).Loop(Blend);
        }
    }
}
