/*
 * Composes the dark battle tune, which BattleMusic.Duel offers as a clip through Length and Play.
 * The strings of notes are sections of 32 beats that Line chains for each melodic instrument,
 * while the drums and the calm melody are placed by beat. Parts that sound in the same section
 * share its chords, so a changed chord has to be changed in the bass, guitar and horns as well.
 */
using Ironvale.Engine.Audio.Synthesis;
using static Ironvale.Content.Music.BattleMusic;

namespace Ironvale.Content.Music;

/// <summary>A dark and urgent tune in D minor.</summary>
internal static class DuelTune
{
    private const float Tempo = 150;
    /// <summary>
    /// Nine sections of 32 beats, so Length is 288 * 60 / 150 = 115.2 seconds.
    /// </summary>
    private const float Beats = 288;

    /// <summary>The length in seconds.</summary>
    public const float Length = Beats * 60 / Tempo;

    /// <summary>
    /// The bars stand on D, D, A#, C, G, D#, A and A. The run down in the last bar ends on C#2, a
    /// semitone below the D that opens this section again.
    /// </summary>
    private const string Bass = """
        D2:0.5 D2 D3 D2 D2 F2 D#2 D2  D2 D2 D3 D2 A2 G#2 G2 F2  A#1 A#1 A#2 A#1 A#1 D2 F2 D2  C2 C2 C3 C2 C2 E2 G2 E2
        G1 G1 G2 G1 G1 A#1 D2 A#1  D#2 D#2 D#3 D#2 D#2 G2 A#2 G2  A1 A1 A2 A1 A1 C#2 E2 C#2  A1 A1 A2 A1 G2 F2 E2 C#2
        """;

    private const string Picking = """
        D4:0.5 A4 D5 A4 F5 D5 A4 F4  D4 A4 D5 A4 F5 D5 A4 F4  A#3 F4 A#4 F4 D5 A#4 F4 D4  C4 G4 C5 G4 E5 C5 G4 E4
        G3 D4 G4 D4 A#4 G4 D4 A#3  D#4 A#4 D#5 A#4 G5 D#5 A#4 G4  A3 E4 A4 E4 C#5 A4 E4 C#4  A3 E4 A4 E4 C#5 E5 C#5 A4
        """;

    private const string Horns = """
        D4:3 D#4:0.5 D4  A4:3 G#4:1  A#4:2 F4:1 D4  G4:1.5 A#4:0.5 C5:2
        G4:3 A#4:1  D#5:2 A#4:1 G4  A4:1.5 G4:0.5 E4:2  C#4:2 E4
        """;

    /// <summary>
    /// Follows the bars of Bass: 8 beats on D, four chords of 4, and 8 beats on A.
    /// </summary>
    private const string Chords = "D3+A3+F4:8 A#2+F3+D4:4 C3+G3+E4 G2+D3+A#3 D#3+A#3+G4 A2+E3+C#4:8";

    // Each chord of the middle part lasts two bars, which builds tension.
    private const string MiddleBass = """
        G1:0.5 G1 G2 G1 G1 A#1 D2 A#1  G1 G1 G2 G1 D2 C2 A#1 G1  D2 D2 D3 D2 D2 F2 A2 F2  D2 D2 D3 D2 C2 D2 F2 D2
        D#2 D#2 D#3 D#2 D#2 G2 A#2 G2  D#2 D#2 D#3 D#2 F2 G2 A#2 G2  A1 A1 A2 A1 A1 C#2 E2 C#2  A1 A1 A2 A1 G2 F2 E2 C#2
        """;

    /// <summary>
    /// Heard only in the fifth section. When the middle part returns in the eighth, the horns are
    /// silent and leave it to bass, strings and drums.
    /// </summary>
    private const string MiddleHorns = """
        G4:1 A#4 D5:2  D5:1.5 C5:0.5 A#4:2  A4:3 F4:1  D4:1 F4 A4:2
        A#4:1.5 G4:0.5 D#5:2  D#5:1 D5 A#4:2  C#5:3 A4:1  G4:1 E4 C#4:2
        """;

    private const string MiddleChords = "G2+D3+A#3:8 D3+A3+F4 D#3+A#3+G4 A2+E3+C#4";

    private const string CalmBass = "D2:4 D2 G2 G2 A#1 G2 A1 A1:3 C#2:1";
    /// <summary>
    /// Played by the horns from beat 192 to 224, where their Line has a Rest. It has a Play of its
    /// own because a Line has one gain for all its sections, and this melody is softer: 0.18
    /// instead of 0.3.
    /// </summary>
    private const string CalmTune = "D4:3 F4:1 A4:4 A#4:3 A4:1 G4:4 F4:2 A#4 D5:3 A#4:1 C#5:4 A4";
    private const string CalmChords = "D3+A3+F4:8 G2+D3+A#3 A#2+F3+D4:4 G2+D3+A#3 A2+E3+C#4:8";

    private const string Beat = "C4:1 C4:0.5 C4 C4:1.5 C4:0.5";
    /// <summary>
    /// One bar, with hits on the second and fourth beats and one half a beat later. From 32 to 92
    /// it fits exactly 15 times, which leaves the last bar before 96 to Roll.
    /// </summary>
    private const string Snare = "-:1 C4 -:1 C4:0.5 C4";
    private const string Ticking = "C4:0.5 C4:0.25 C4";

    // The tune has nine sections of 32 beats. Each argument of Line is a section, and Rest is one in which the instrument is
    // silent.
    public static Wave Play() => new Score(Tempo, Beats) { IsPlayedByHand = true }
        .Play(
            Instruments.Bass,
            Line(Bass, Bass, Bass, Bass, MiddleBass, Bass, CalmBass, MiddleBass, Bass),
            gain: 0.28f)
        .Play(
            Instruments.Horns,
            Line(Rest, Horns, Horns, Rest, MiddleHorns, Horns, Rest, Rest, Horns),
            gain: 0.3f, pan: -0.2f)
        .Play(
            Instruments.Guitar,
            Line(Rest, Rest, Picking, Picking, Rest, Picking, Rest, Rest, Picking),
            gain: 0.36f, pan: -0.35f)
        .Play(
            Instruments.Strings,
            Line(Chords, Chords, Chords, Chords, MiddleChords, Chords, CalmChords, MiddleChords, Chords),
            gain: 0.12f, pan: 0.15f)
        .Play(Instruments.Horns, CalmTune, 192, 224, 0.18f, -0.2f)
        .Play(Instruments.Drum, Beat, to: 192, gain: 0.24f)
        .Play(Instruments.Drum, "C4:0.5 C4:3.5", 192, 224, 0.24f)
        .Play(Instruments.Drum, Beat, 224, gain: 0.24f)
        .Play(Instruments.Snare, Snare, 32, 92, 0.24f, 0.1f)
        .Play(Instruments.Snare, Roll, 92, 96, 0.2f, 0.1f)
        .Play(Instruments.Snare, Roll, 124, 128, 0.2f, 0.1f)
        .Play(Instruments.Snare, Snare, 128, 188, 0.24f, 0.1f)
        .Play(Instruments.Snare, Roll, 188, 192, 0.2f, 0.1f)
        .Play(Instruments.Snare, Snare, 240, 284, 0.24f, 0.1f)
        .Play(Instruments.Snare, Roll, 284, gain: 0.2f, pan: 0.1f)
        .Play(Instruments.Hat, Ticking, 64, 192, 0.14f, 0.35f)
        .Play(Instruments.Hat, Ticking, 224, gain: 0.14f, pan: 0.35f)
        .ToWave().Peak(0.9f);
}
