using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds.Voices;

/// <summary>
/// Makes the voice of a kind of character. Most shouts are sounds without words, such as "hahahaha" and "auauau", so players of
/// all languages understand them.
/// </summary>
internal sealed record Throat
{
    /// <summary>The average level of a shout. It is low, so that players still hear the guns.</summary>
    public const float Loud = 0.045f;

    /// <summary>The average level of a murmur.</summary>
    public const float Soft = 0.028f;

    /// <summary>The pitch of the calm voice, in hertz.</summary>
    public required float Pitch { get; init; }

    /// <summary>The size of the head. 1 is a grown man's; smaller heads sound higher.</summary>
    public float Size { get; init; } = 1;

    /// <summary>The roughness of the voice, from 0 to 1.</summary>
    public float Roughness { get; init; } = 0.2f;

    /// <summary>How far the voice trembles, as a share of its pitch.</summary>
    public float Tremble { get; init; } = 0.015f;

    /// <summary>How often the voice trembles in a second.</summary>
    public float TrembleRate { get; init; } = 5.5f;

    /// <summary>How long the sounds are drawn out. 1 is normal, more is slower.</summary>
    public float Drawl { get; init; } = 1;

    /// <summary>Whether the voice comes through a radio or a loudhailer.</summary>
    public bool IsOnTheAir { get; init; }

    /// <param name="name">The name of the clip.</param>
    /// <param name="sounds">The sounds of the shout, one letter for each. A double letter makes a longer sound.</param>
    /// <param name="tune">The pitch at the beginning, at the peak and at the end, relative to the calm voice.</param>
    /// <param name="loudness">
    /// The average level of the clip. With equal peaks instead of equal averages, clear voices would be much louder than
    /// rough ones.
    /// </param>
    public AudioClip Shout(string name, string sounds, (float From, float Peak, float To) tune, float loudness = Loud)
    {
        var phones = Phone.Read(sounds);
        var seconds = phones.Sum(static phone => phone.Seconds) * Drawl;
        var length = seconds + 0.12f;
        return new AudioClip(name, length, () =>
        {
            var voice = Make(phones, seconds, tune).Extend(length).Fade(0.004f, 0.06f);
            return voice.Gain(loudness / voice.Level());
        });
    }

    private Wave Make(IReadOnlyList<Phone> phones, float seconds, (float From, float Peak, float To) tune)
    {
        var pitch = new Curve(new CurveKey(0, tune.From), new(seconds * 0.35f, tune.Peak), new(seconds, tune.To));
        var tone = Follow(phones, static phone => phone.Tone, isSteep: true);
        var trembling = new Func<float, float>(t => Pitch * pitch.At(t) * (1 + Tremble * MathF.Sin(MathF.Tau * TrembleRate * t)));
        // Every second vibration of a rough voice is weaker.
        var growl = new Func<float, float>(t => 1 - Roughness * (0.3f + 0.3f * MathF.Sin(MathF.PI * Pitch * pitch.At(t) * t)));
        var source = Wave.Tone(Shape.Saw, trembling, seconds).Gain(tone).Gain(growl);
        source.Add(Wave.Noise(seconds, 5).Gain(tone), gain: 0.08f + 0.25f * Roughness);

        var breath = Follow(phones, static phone => phone.HissPitch == 0 ? phone.Hiss : 0, isSteep: true);
        var open = source.Add(Wave.Noise(seconds, 9).Gain(breath));
        var first = Follow(phones, phone => phone.Mouth.X / Size);
        var second = Follow(phones, phone => phone.Mouth.Y / Size);
        var third = Follow(phones, phone => phone.Mouth.Z / Size);
        var voice = open.Copy().BandPass(first, 5)
            .Add(open.Copy().BandPass(second, 7), gain: 1.1f)
            .Add(open.Copy().BandPass(third, 8), gain: 1.1f)
            // These high frequencies keep a shout audible among other sounds.
            .Add(open.Copy().BandPass(3500 / Size, 5), gain: 1.2f)
            .Add(open.Copy().LowPass(500), gain: 0.1f);
        AddBursts(voice, phones);
        voice.HighPass(140).Peak(1).Drive(1.8f);
        return IsOnTheAir ? voice.BandPass(1500, 0.9f).Peak(1).Drive(4).LowPass(3400) : voice;
    }

    private void AddBursts(Wave voice, IReadOnlyList<Phone> phones)
    {
        var at = 0f;
        foreach (var phone in phones)
        {
            var length = phone.Seconds * Drawl;
            if (phone.HissPitch > 0)
            {
                var hiss = Wave.Noise(length, (int)phone.HissPitch).BandPass(phone.HissPitch, 1.4f);
                if (phone.IsBurst)
                    voice.Add(hiss.Decay(0.008f).Extend(0.05f).Fade(0.001f), at + length * 0.6f, phone.Hiss * 1.5f);
                else
                    voice.Add(hiss.Envelope(length * 0.3f, 0, 1, length * 0.4f), at, phone.Hiss);
            }
            at += length;
        }
    }

    /// <summary>Returns a smooth curve through a value of each sound, since a mouth doesn't change abruptly.</summary>
    private Glide Follow(IReadOnlyList<Phone> phones, Func<Phone, float> value, bool isSteep = false)
    {
        var keys = new List<CurveKey>();
        var at = 0f;
        foreach (var phone in phones)
        {
            var length = phone.Seconds * Drawl;
            var edge = isSteep ? 0.2f : 0.35f;
            keys.Add(new CurveKey(at + length * edge, value(phone)));
            keys.Add(new CurveKey(at + length * (1 - edge), value(phone)));
            at += length;
        }
        if (isSteep)
        {
            keys.Insert(0, new CurveKey(0, 0));
            keys.Add(new CurveKey(at, 0));
        }
        return new Func<float, float>(new Curve(keys).At);
    }
}
