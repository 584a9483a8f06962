using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Sounds;

/// <summary>
/// The sounds of important moments for the player. Each has its own pitch and shape, so that players recognise it without
/// looking.
/// </summary>
public static class MomentSounds
{
    /// <summary>The player has damaged another tank: a short high tick, unlike any gun.</summary>
    public static readonly AudioClip Hit =
        new("hit confirmed", 0.16f, static () => Wave.Tone(Shape.Triangle, 1568, 0.16f).Decay(0.018f)
        .Add(Wave.Tone(Shape.Triangle, 2349, 0.12f).Decay(0.014f), 0.035f, 0.9f)
        .Fade(0.001f, 0.02f)
        .Peak(0.3f));

    /// <summary>The player has destroyed another tank: a rising chord with a drum beat.</summary>
    public static readonly AudioClip Kill = new("kill", 1.1f, static () => Brass(523, 0.12f).Extend(0.9f)
        .Add(Brass(659, 0.12f), 0.09f)
        .Add(Brass(784, 0.5f), 0.18f)
        .Add(Brass(1047, 0.5f), 0.18f, 0.7f)
        .Add(Wave.Tone(Shape.Sine, Glide.Slide(180, 70, 0.1f), 0.3f).Decay(0.05f), 0.18f, 0.8f)
        .Room(0.4f, 0.15f)
        .Fade()
        .Peak(0.36f));

    /// <summary>The player's vehicle has little health left: a heartbeat of two thuds.</summary>
    public static readonly AudioClip Heart = new("heartbeat", 0.5f, static () =>
        Thud().Extend(0.5f).Add(Thud(), 0.2f, 0.7f).Fade().Peak(0.34f));

    /// <summary>The player's vehicle is destroyed: two falling tones.</summary>
    public static readonly AudioClip Death =
        new("own death", 1.6f, static () => Wave.Tone(Shape.Saw, Glide.Slide(330, 82, 1.1f), 1.4f)
        .LowPass(Glide.Slide(1800, 200, 1.1f))
        .Envelope(0.01f, 0.4f, 0.5f, 0.8f)
        .Add(
            Wave.Tone(Shape.Saw, Glide.Slide(392, 98, 1.1f), 1.4f)
                .LowPass(Glide.Slide(1500, 200, 1.1f))
                .Envelope(0.01f, 0.4f, 0.5f, 0.8f),
            gain: 0.7f)
        .Room(0.5f, 0.25f)
        .Fade()
        .Peak(0.34f));

    /// <summary>The player is back in the battle: a rising tone and a chord.</summary>
    public static readonly AudioClip Return =
        new("back in battle", 1.2f, static () => Wave.Tone(Shape.Triangle, Glide.Slide(196, 784, 0.45f), 0.6f)
        .Envelope(0.1f, 0.2f, 0.6f, 0.2f)
        .Add(Brass(784, 0.4f), 0.42f)
        .Add(Brass(1175, 0.4f), 0.42f, 0.6f)
        .Room(0.4f, 0.2f)
        .Fade()
        .Peak(0.3f));

    /// <summary>Two soft notes and a pause, while an arrow shows the way to the next objective.</summary>
    public static readonly AudioClip Onwards = new("onwards", 1.5f, static () => Brass(587, 0.12f).Extend(1.5f)
        .Add(Brass(784, 0.3f), 0.16f)
        .LowPass(1800)
        .Fade()
        .Peak(0.24f));

    /// <summary>The player has a new rank or a bonus: a fanfare that ends high.</summary>
    public static readonly AudioClip Promoted = new("promoted", 4.2f, static () => Tune(
        (392, 0, 0.16f), (392, 0.18f, 0.1f), (523, 0.36f, 0.3f), (659, 0.72f, 0.3f), (784, 1.08f, 0.5f), (659, 1.62f, 0.16f),
        (784, 1.8f, 1.6f))
        .Add(Tune((262, 0.36f, 0.3f), (330, 0.72f, 0.3f), (392, 1.08f, 0.5f), (523, 1.8f, 1.6f)), gain: 0.7f)
        .Extend(4.2f)
        .Room(0.6f, 0.2f)
        .Fade()
        .Peak(0.4f));

    private static Wave Tune(params ReadOnlySpan<(float Pitch, float At, float Seconds)> notes)
    {
        var wave = Wave.Silence(notes[^1].At + notes[^1].Seconds + 0.4f);
        foreach (var (pitch, at, seconds) in notes)
            wave.Add(Brass(pitch, seconds), at, 0.6f);
        return wave;
    }

    private static Wave Brass(float pitch, float seconds) => Wave.Tone(Shape.Saw, pitch, seconds + 0.15f)
        .LowPass(pitch * 4)
        .Envelope(0.008f, 0.1f, 0.6f, 0.14f)
        .Peak(0.6f);

    // The overtone makes the thud audible on speakers without bass.
    private static Wave Thud() => Wave.Tone(Shape.Sine, Glide.Slide(95, 55, 0.08f), 0.2f).Decay(0.035f)
        .Add(Wave.Tone(Shape.Sine, Glide.Slide(240, 150, 0.06f), 0.12f).Decay(0.02f), gain: 0.6f);
}
