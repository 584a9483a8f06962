using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The loops of vehicle engines. They are quiet enough for the music to be heard.</summary>
public static class EngineSounds
{
    // The length of a loop in seconds. In four seconds, the number of strokes is a multiple of the four cylinders, so the rhythm
    // doesn't break where the loop starts again.
    private const float Length = 4;

    // The seconds in which the end of a loop blends into its beginning.
    private const float Blend = 0.25f;

    /// <summary>A small, fast petrol engine.</summary>
    public static readonly AudioClip BuggyIdling = Idle("buggy idling", new(26, 900, Growl: 0.25f));

    public static readonly AudioClip BuggyDriving = Drive("buggy driving", new(54, 1500, Growl: 0.4f));

    /// <summary>A lorry's diesel engine. When it drives, its turbocharger whistles.</summary>
    public static readonly AudioClip LorryIdling = Idle("lorry idling", new(17, 480));

    public static readonly AudioClip LorryDriving = Drive("lorry driving", new(30, 760, Whistle: 1900, Loudness: 0.05f));

    /// <summary>A large, slow diesel engine.</summary>
    public static readonly AudioClip TankIdling = Idle("tank idling", new(14, 380, Rattle: 0.25f));

    /// <summary>The diesel engine under load, and the rattle of the tracks.</summary>
    public static readonly AudioClip TankDriving = Drive("tank driving", new(25, 560, Rattle: 0.5f));

    /// <summary>The very slow engine of a very heavy vehicle.</summary>
    public static readonly AudioClip GiantIdling = Idle("giant idling", new(9, 260, Rattle: 0.15f, Growl: 0.2f));

    public static readonly AudioClip GiantDriving = Drive("giant driving", new(16, 380, Rattle: 0.7f, Growl: 0.22f));

    /// <summary>A turbine, which has no strokes.</summary>
    public static readonly AudioClip TurbineIdling = Idle("turbine idling", new(0, 700, Whistle: 620, Loudness: 0.25f));

    public static readonly AudioClip TurbineDriving = Drive(
        "turbine driving", new(0, 1200, Rattle: 0.4f, Whistle: 1050, Loudness: 0.3f));

    private static AudioClip Idle(string name, Motor motor) => new(name, Length, () => motor.Run().Peak(0.26f));

    private static AudioClip Drive(string name, Motor motor) => new(name, Length, () => motor.Run().Peak(0.32f));

    /// <param name="Beats">Strokes in a second, or 0 for a turbine.</param>
    /// <param name="Brightness">The main frequency of the noise, in hertz.</param>
    /// <param name="Rattle">The loudness of tracks and plates.</param>
    /// <param name="Growl">The loudness of the low hum.</param>
    /// <param name="Whistle">The pitch of the turbocharger or turbine, in hertz.</param>
    /// <param name="Loudness">The loudness of that whistle.</param>
    private sealed record Motor(
        float Beats, float Brightness, float Rattle = 0.08f, float Growl = 0.12f, float Whistle = 0, float Loudness = 0)
    {
        private const float Whole = Length + Blend;

        public Wave Run()
        {
            var engine = Beats > 0 ? Strokes() : Wind();
            var clatter = Beats > 0 ? Beats / 2 : 9;
            engine.Add(Wave.Noise(Whole, 9).BandPass(1800, 2).Gain(Glide.Wobble(0.16f, 0.12f, clatter)), gain: Rattle);
            if (Loudness > 0)
            {
                engine.Add(Wave.Tone(Shape.Sine, Glide.Wobble(Whistle, Whistle * 0.01f, 3), Whole), gain: Loudness * 0.5f)
                    .Add(Wave.Noise(Whole, 11).BandPass(Whistle * 1.5f, 3), gain: Loudness);
            }
            return engine.Extend(Whole).HighPass(50).Loop(Blend, isSteady: true);
        }

        private Wave Strokes()
        {
            var engine = Wave.Tone(Shape.Saw, Beats * 4, Whole).LowPass(Brightness).Gain(Growl);
            for (var i = 0; i < Whole * Beats; i++)
                engine.Add(Cylinder(i % 4), i / Beats);
            return engine;
        }

        // Each cylinder sounds a little different, which gives the engine its rhythm.
        private Wave Cylinder(int which)
        {
            var tuned = 1 + 0.09f * (which - 1.5f);
            return Wave.Noise(0.05f, 5 + which).BandPass(Brightness * tuned, 1.2f).Decay(0.005f)
                .Add(Wave.Noise(0.03f, 15 + which).BandPass(Brightness * 3 * tuned, 1.5f).Decay(0.003f), gain: 0.5f)
                .Add(Wave.Tone(Shape.Sine, Glide.Slide(150 * tuned, 70, 0.04f), 0.08f).Decay(0.012f), gain: 0.6f)
                .Fade()
                .Gain(which == 0 ? 1 : 0.75f + 0.08f * which);
        }

        private Wave Wind() => Wave.Noise(Whole, 13).BandPass(Brightness, 0.8f).Gain(Glide.Wobble(0.5f, 0.06f, 1))
            .Add(Wave.Noise(Whole, 14).BandPass(Brightness * 0.3f, 1.2f), gain: 0.5f)
            .Add(Wave.Tone(Shape.Saw, 92, Whole).LowPass(Brightness), gain: Growl);
    }
}
