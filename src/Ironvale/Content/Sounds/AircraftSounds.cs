using Ironvale.Content.Sounds.Voices;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>The sounds of aircraft, and what their pilots say.</summary>
public static class AircraftSounds
{
    private const float Length = 2;
    private const float Blend = 0.25f;

    // The average level of radio messages, from 0 to 1. They are louder than a soldier's shouts, because they tell players of
    // kills.
    private const float Radio = 0.06f;

    private static readonly Throat Pilot = new() { Pitch = 165, Roughness = 0.15f, IsOnTheAir = true };

    /// <summary>The beats of broad blades, with the whistle of a turbine.</summary>
    public static readonly AudioClip AttackRotor = Rotor("attack rotor", beats: 11, pitch: 95, whistle: 1450, peak: 0.26f);

    /// <summary>The slower beats of two rotors.</summary>
    public static readonly AudioClip TransportRotor = Rotor("transport rotor", beats: 8, pitch: 70, whistle: 980, peak: 0.27f);

    /// <summary>The buzz of four small propellers.</summary>
    public static readonly AudioClip DroneHum = new("drone hum", Length, static () =>
    {
        const float whole = Length + Blend;
        return Wave.Tone(Shape.Saw, Glide.Wobble(186, 3, 5), whole).BandPass(900, 0.9f)
            .Add(Wave.Tone(Shape.Saw, Glide.Wobble(193, 4, 3), whole).BandPass(1300, 1.2f), gain: 0.8f)
            .Add(Wave.Noise(whole, 41).BandPass(2600, 1.5f), gain: 0.25f)
            .HighPass(150)
            .Loop(Blend, isSteady: true)
            .Peak(0.16f);
    });

    /// <summary>The roar of a jet, which repeats. The jet's distance from the listener makes it louder and quieter.</summary>
    public static readonly AudioClip JetRoar = new("jet roar", Length, static () =>
    {
        const float whole = Length + Blend;
        return Wave.Noise(whole, 43).BandPass(Glide.Wobble(420, 60, 7), 0.6f)
            .Add(Wave.Noise(whole, 44).BandPass(2300, 1.5f), gain: 0.45f)
            .Add(Wave.Tone(Shape.Saw, Glide.Wobble(1760, 8, 4), whole).BandPass(1800, 4), gain: 0.1f)
            .HighPass(60)
            .Loop(Blend, isSteady: true)
            .Peak(0.42f);
    });

    /// <summary>The falling whistle of a bomb.</summary>
    public static readonly AudioClip BombFalls = new("bomb falls", 2.2f, static () =>
        Wave.Tone(Shape.Sine, Glide.Slide(1900, 620, 2.1f), 2.2f)
            .Add(Wave.Tone(Shape.Triangle, Glide.Slide(1910, 625, 2.1f), 2.2f), gain: 0.4f)
            .Add(Wave.Noise(2.2f, 45).BandPass(Glide.Slide(2600, 900, 2.1f), 6), gain: 0.5f)
            .Fade(0.2f, 0.05f)
            .Peak(0.19f));

    public static readonly AudioClip SmokeHiss = new("smoke hisses", 3, static () =>
        Wave.Noise(3, 46).BandPass(Glide.Slide(5200, 2600, 2.5f), 1.1f).Envelope(0.05f, 0.5f, 0.5f, 1.6f).Fade().Peak(0.22f));

    // Radio messages of pilots who have destroyed a tank.
    public static readonly AudioClip Hit = Pilot.Shout("pilot has hit", "target daun", (1.2f, 1.5f, 1.1f), Radio);
    public static readonly AudioClip HitAgain = Pilot.Shout("pilot is pleased", "jes gud hit", (1.3f, 1.6f, 1.2f), Radio);

    private static AudioClip Rotor(string name, float beats, float pitch, float whistle, float peak) => new(name, Length, () =>
    {
        const float whole = Length + Blend;
        var rotor = Wave.Noise(whole, 40).BandPass(500, 0.7f).Gain(0.1f).Extend(whole);
        for (var i = 0; i < whole * beats; i++)
        {
            var slap = Wave.Noise(0.09f, 50 + i % 3).BandPass(430 + i % 2 * 70, 0.8f).Decay(0.018f)
                .Add(Wave.Tone(Shape.Sine, Glide.Slide(pitch * 1.6f, pitch, 0.05f), 0.09f).Decay(0.03f), gain: 0.9f)
                .Fade();
            rotor.Add(slap, i / beats, i % 2 == 0 ? 1 : 0.85f);
        }
        return rotor.Extend(whole)
            .Add(Wave.Tone(Shape.Sine, Glide.Wobble(whistle, whistle * 0.006f, 2), whole), gain: 0.05f)
            .Add(Wave.Noise(whole, 42).BandPass(whistle * 1.4f, 3), gain: 0.12f)
            .HighPass(45)
            .Loop(Blend, isSteady: true)
            .Peak(peak);
    });
}
