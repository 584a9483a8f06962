/*
 * Composes the light battle tune from strings of notes, which BattleMusic.Chase offers as a clip
 * through Length and Play. Play gives each melodic instrument one Line of ten sections, so section
 * n, counted from zero, begins at beat 32 * n. The drums get short patterns with ranges in beats
 * instead, and their rolls end at 128 and 224, where the kick returns. Adding or removing a
 * section therefore means changing Beats, each Line and the later drum ranges together.
 */
using Ironvale.Engine.Audio.Synthesis;
using static Ironvale.Content.Music.BattleMusic;

namespace Ironvale.Content.Music;

/// <summary>A light and fast tune in A minor.</summary>
internal static class ChaseTune
{
    private const float Tempo = 138;
    /// <summary>
    /// Ten sections of 32 beats. At 138 beats a minute this gives a Length of 320 * 60 / 138, about
    /// 139 seconds.
    /// </summary>
    private const float Beats = 320;

    /// <summary>The length in seconds.</summary>
    public const float Length = Beats * 60 / Tempo;

    /// <summary>
    /// A note is a pitch and a length in beats, and a note without a length keeps the last one.
    /// Eight notes of 0.5 fill a bar and eight bars make 32 beats. The first note needs its length,
    /// because Line joins sections and it would otherwise inherit one from the section before. The
    /// bars stand on A, A, F, G, A, C, D and E, which Picking and Chords must share.
    /// </summary>
    private const string Bass = """
        A1:0.5 A2 A1 A1 G2 A1 E2 G2  A1 A2 A1 A1 C3 A1 B2 G2  F1 F2 F1 F1 D2 F1 C2 D2  G1 G2 G1 G1 F2 G1 D2 F2
        A1 A2 A1 A1 G2 A1 E2 G2  C2 C3 C2 C2 A2 C2 G2 A2  D2 D3 D2 D2 C3 D2 A2 C3  E2 E3 E2 E2 D3 E2 B2 G#2
        """;

    private const string Picking = """
        A3:0.5 E4 A4 E4 C5 A4 E4 A4  A3 E4 A4 E4 B4 A4 E4 C4  F3 C4 F4 C4 A4 F4 C4 F4  G3 D4 G4 D4 B4 G4 D4 G4
        A3 E4 A4 E4 C5 A4 E4 A4  C4 G4 C5 G4 E5 C5 G4 C5  D4 A4 D5 A4 F5 D5 A4 D5  E4 B4 E5 B4 G#4 E4 B3 E4
        """;

    /// <summary>
    /// The whistle plays this too, in the fourth section, so a change here is heard in both
    /// instruments.
    /// </summary>
    private const string Horns = """
        A4:3 C5:1  B4:1.5 A4:0.5 E4:2  F4:2 A4:1 C5  B4:3 G4:1
        A4:3 C5:1  E5:1.5 D5:0.5 C5:2  D5:1.5 C5:0.5 A4:1 F4  E4:2 G#4
        """;

    private const string Variation = """
        E5:1.5 D5:0.5 C5:1 A4  C5:1.5 B4:0.5 A4:2  A4:1 C5 F5:2  D5:3 B4:1
        E5:1.5 D5:0.5 C5:1 A4  G4:1 C5 E5:2  F5:1.5 E5:0.5 D5:1 A4  G#4:2 B4
        """;

    /// <summary>
    /// Notes joined by a plus sound together. The first chord covers the two bars on A: 8 + 6 * 4 =
    /// 32 beats.
    /// </summary>
    private const string Chords = "A2+E3+C4:8 F2+C3+A3:4 G2+D3+B3 A2+E3+C4 C3+G3+E4 D3+A3+F4 E3+B3+G#4";

    /// <summary>
    /// Moves away from A through D, G, C, F, D and A, then stays on E for two bars, which pulls
    /// back to the A that opens Bass.
    /// </summary>
    private const string MiddleBass = """
        D2:0.5 D3 D2 D2 C3 D2 A2 C3  G1 G2 G1 G1 F2 G1 D2 F2  C2 C3 C2 C2 B2 C2 G2 A2  F1 F2 F1 F1 E2 F1 C2 E2
        D2 D3 D2 D2 C3 D2 A2 C3  A1 A2 A1 A1 G2 A1 E2 G2  E2 E3 E2 E2 D3 E2 B2 D3  E2 E3 E2 E2 D3 B2 G#2 E2
        """;

    private const string MiddlePicking = """
        D4:0.5 A4 D5 A4 F5 D5 A4 D5  G3 D4 G4 D4 B4 G4 D4 G4  C4 G4 C5 G4 E5 C5 G4 C5  F3 C4 F4 C4 A4 F4 C4 F4
        D4 A4 D5 A4 F5 D5 A4 D5  A3 E4 A4 E4 C5 A4 E4 A4  E4 B4 E5 B4 G#4 E4 B3 E4  E4 B4 G#4 B4 E5 B4 G#4 E4
        """;

    private const string MiddleHorns = """
        A4:1.5 D5:0.5 F5:2  D5:1.5 B4:0.5 G4:2  G4:1.5 C5:0.5 E5:2  C5:1.5 A4:0.5 F4:2
        F4:1 A4 D5 F5  E5:2 C5:1 A4  B4:3 G#4:1  G#4:2 B4
        """;

    private const string MiddleChords = "D3+A3+F4:4 G2+D3+B3 C3+G3+E4 F2+C3+A3 D3+A3+F4 A2+E3+C4 E3+B3+G#4:8";

    /// <summary>
    /// Each bar holds its root for three beats and then steps to the fifth. The last bar ends on
    /// G#2 instead, a semitone below the A on which Bass goes on.
    /// </summary>
    private const string CalmBass = """
        A1:3 E2:1 F2:3 C2:1 C2:3 G2:1 G2:3 D2:1 A1:3 E2:1 F2:3 C2:1 D2:3 A2:1 E2:3 G#2:1
        """;

    /// <summary>
    /// Keeps up the half-beat notes, so the pulse goes on while the kick rests in this section.
    /// </summary>
    private const string CalmPicking = """
        A3:0.5 E4 A4 E4 C5 A4 E4 A4  F3 C4 F4 C4 A4 F4 C4 F4  C4 G4 C5 G4 E5 C5 G4 C5  G3 D4 G4 D4 B4 G4 D4 G4
        A3 E4 A4 E4 C5 A4 E4 A4  F3 C4 F4 C4 A4 F4 C4 F4  D4 A4 D5 A4 F5 D5 A4 D5  E4 B4 E5 B4 G#4 E4 B3 E4
        """;

    private const string CalmTune = "E5:3 C5:1 A4:3 C5:1 G4:2 E5 D5:3 B4:1 C5:3 E5:1 A4:4 D5:2 F5 E5:3 B4:1";
    private const string CalmChords = "A2+E3+C4:4 F2+C3+A3 C3+G3+E4 G2+D3+B3 A2+E3+C4 F2+C3+A3 D3+A3+F4 E3+B3+G#4";

    // The sections: drums and bass; the guitar; horns; a quiet one; the middle part; horns; a calm one; the guitar again; the
    // middle part; all instruments except the whistle.
    public static Wave Play() => new Score(Tempo, Beats) { IsPlayedByHand = true }
        .Play(
            Instruments.Bass,
            Line(Bass, Bass, Bass, Bass, MiddleBass, Bass, CalmBass, Bass, MiddleBass, Bass),
            gain: 0.28f)
        .Play(
            Instruments.Guitar,
            Line(Rest, Picking, Picking, Picking, MiddlePicking, Rest, CalmPicking, Picking, MiddlePicking, Picking),
            gain: 0.38f, pan: -0.35f)
        .Play(
            Instruments.Horns,
            Line(Rest, Rest, Horns, Rest, MiddleHorns, Horns, Rest, Rest, MiddleHorns, Variation),
            gain: 0.27f, pan: 0.1f)
        .Play(
            Instruments.Whistle,
            Line(Rest, Rest, Rest, Horns, Rest, Rest, CalmTune, Rest, Rest, Rest),
            gain: 0.13f, pan: 0.2f)
        .Play(
            Instruments.Strings,
            Line(Rest, Rest, Chords, Chords, MiddleChords, Chords, CalmChords, Rest, MiddleChords, Chords),
            gain: 0.11f, pan: 0.15f)
        .Play(Instruments.Kick, "C4:1", to: 96, gain: 0.42f)
        .Play(Instruments.Kick, "C4:1", 128, 192, 0.42f)
        .Play(Instruments.Kick, "C4:1", 224, gain: 0.42f)
        .Play(Instruments.Snare, "-:1 C4", 16, 92, 0.26f)
        .Play(Instruments.Snare, Roll, 124, 128, 0.2f)
        .Play(Instruments.Snare, "-:1 C4", 128, 188, 0.26f)
        .Play(Instruments.Snare, Roll, 220, 224, 0.2f)
        .Play(Instruments.Snare, "-:1 C4", 240, gain: 0.26f)
        .Play(Instruments.Hat, "-:0.5 C4 -:0.5 C4:0.25 C4", 32, gain: 0.16f, pan: 0.35f)
        .ToWave().Peak(0.85f);
}
