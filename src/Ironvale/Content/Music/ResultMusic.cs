using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Music;

/// <summary>
/// The music after a level of the campaign: a short piece for the result, then quiet music while the player reads it. The game
/// fades music in, so the first notes are quiet. To keep the melodies audible, <see cref="Won"/> begins with a drum roll and
/// <see cref="Lost"/> with a low chord.
/// </summary>
public static class ResultMusic
{
    private const float WonTempo = 92;
    private const float LostTempo = 72;

    // The guitar repeats four bars of four beats, in both pieces.
    private const string WonPicking = """
        F3:0.5 C4 F4 A4 C5 A4 F4 C4  D3 A3 D4 F4 A4 F4 D4 A3  Bb2 F3 Bb3 D4 F4 D4 Bb3 F3  C3 G3 C4 E4 G4 E4 C4 G3
        """;

    private const string WonTune = """
        A4:2 C5:1 F5  E5:1.5 D5:0.5 A4:2  D5:2 Bb4:1 F4  G4:3 C5:1  A4:2 C5:1 F5  D5:4  Bb4:2 D5  C5:4
        """;

    private const string LostPicking = "D3:1 A3 D4 F4 Bb2 F3 Bb3 D4 G2 D3 G3 Bb3 A2 E3 A3 C#4";

    /// <summary>A fanfare, then a calm tune.</summary>
    public static readonly AudioClip Won = new("level won", 72 * 60 / WonTempo, PlayWon);

    /// <summary>A falling melody, then a slow guitar.</summary>
    public static readonly AudioClip Lost = new("level lost", 56 * 60 / LostTempo, PlayLost);

    private static Wave PlayWon() => new Score(WonTempo, 72) { IsPlayedByHand = true }
        .Play(Instruments.Snare, "C4:0.25", to: 1, gain: 0.3f)
        .Play(Instruments.Horns, "C4:0.75 C4:0.25 F4:1 A4 C5:1.5 A4:0.5 C5:3", 1, 9, 0.5f, -0.15f)
        .Play(Instruments.Horns, "A3:1 C4:1 F4 A4:1.5 F4:0.5 A4:3", 1, 9, 0.4f, 0.2f)
        .Play(Instruments.Drum, "C4:1 C4 C4 C4:1.5 C4:0.5 C4:4", 1, 9, 0.5f)
        .Play(Instruments.Strings, "F3+C4+A4:4", 6, 10, 0.2f)
        .Play(Instruments.Guitar, WonPicking, 10, 66, 0.6f, -0.3f)
        .Play(Instruments.Strings, "F3+C4+A4:4 D3+A3+F4 Bb2+F3+D4 C3+G3+E4", 10, 66, 0.1f, 0.2f)
        .Play(Instruments.Whistle, WonTune, 26, 58, 0.13f, 0.25f)
        .ToWave().Fade(fadeOut: 5).Peak(1).Drive(2).Peak(0.6f);

    private static Wave PlayLost() => new Score(LostTempo, 56) { IsPlayedByHand = true }
        .Play(Instruments.Drum, "C4:2", to: 8, gain: 0.4f)
        .Play(Instruments.Strings, "D3+A3+F4:8", to: 8, gain: 0.2f)
        .Play(Instruments.Horns, "A4:1 G4 F4 D4:4", 1, 8, 0.45f, -0.1f)
        .Play(Instruments.Guitar, LostPicking, 8, 50, 0.6f, -0.3f)
        .Play(Instruments.Strings, "D3+A3+F4:4 Bb2+F3+D4 G2+D3+Bb3 A2+E3+C#4", 8, 50, 0.12f, 0.2f)
        .ToWave().Fade(fadeOut: 5).Peak(1).Drive(2).Peak(0.6f);
}
