/*
 * Composes the heavy battle tune, which BattleMusic.March offers as a clip through Length and
 * Play. Play layers the instruments on one Score: Line chains eleven sections of 32 beats for
 * bass, horns, guitar and strings, while the whistle and drums are placed by beat. The calm
 * section from 224 to 256 shows how the two ways meet, since the bass and horns have a Rest there,
 * the drum changes its pattern and the hat stops. A section that moves must take these beat ranges
 * with it.
 */
using Ironvale.Engine.Audio.Synthesis;
using static Ironvale.Content.Music.BattleMusic;

namespace Ironvale.Content.Music;

/// <summary>A heavy and steady tune in E minor.</summary>
internal static class MarchTune
{
    private const float Tempo = 126;
    /// <summary>
    /// Eleven sections of 32 beats. Length becomes 352 * 60 / 126, about 168 seconds.
    /// </summary>
    private const float Beats = 352;

    /// <summary>The length in seconds.</summary>
    public const float Length = Beats * 60 / Tempo;

    // Each section has eight bars of four beats.
    private const string Bass = """
        E2:0.5 E2 B1 E2 E2 D2 E2 G2  E2 E2 B1 E2 E2 G2 A2 G2  C2 C2 G1 C2 C2 E2 G2 E2  D2 D2 A1 D2 D2 F#2 A2 F#2
        E2 E2 B1 E2 E2 D2 E2 G2  E2 E2 B1 E2 E2 G2 A2 G2  A1 A1 E2 A1 A1 C2 E2 C2  B1 B1 F#2 B1 B1 D#2 F#2 B2
        """;

    /// <summary>
    /// Breaks up the same chords as Bass, bar by bar: E, E, C, D, E, E, A and B. In the fourth
    /// section the bass is silent, so the guitar's low notes carry the harmony there.
    /// </summary>
    private const string Picking = """
        E3:0.5 B3 E4 B3 G4 E4 B3 E4  E3 B3 E4 B3 G4 E4 B3 E4  C3 G3 C4 G3 E4 C4 G3 C4  D3 A3 D4 A3 F#4 D4 A3 D4
        E3 B3 E4 B3 G4 E4 B3 E4  E3 B3 E4 B3 G4 E4 B3 E4  A2 E3 A3 E3 C4 A3 E3 A3  B2 F#3 B3 F#3 D#4 B3 F#3 B3
        """;

    private const string Horns = """
        E4:1.5 B3:0.5 E4:1 G4  F#4:1.5 G4:0.5 E4:2  G4:1.5 E4:0.5 C4:1 E4  F#4:3 D4:1
        E4:1.5 B3:0.5 E4:1 G4  B4:1.5 A4:0.5 G4:2  A4:1 G4 E4 C4  D#4:2 F#4
        """;

    /// <summary>
    /// Replaces Horns over the same chords, so it fits the same Bass and Chords.
    /// </summary>
    private const string Variation = """
        E4:1 G4:0.5 E4 B4:1.5 A4:0.5  G4:1 F#4 E4:2  E5:1.5 D5:0.5 C5:1 G4  A4:2 F#4:1 D4
        E4:1 G4:0.5 E4 B4:1.5 D5:0.5  E5:1.5 D5:0.5 B4:2  C5:1 E5 A4 E4  F#4:2 B4
        """;

    /// <summary>
    /// A second voice for the horns. It must fit both Horns and Variation, because it sounds with
    /// the first in section three and with the other in section eleven. It is panned to the
    /// opposite side, which keeps the two voices apart.
    /// </summary>
    private const string Answer = """
        B4:3 G4:1  B4:2 E5  C5:3 G4:1  A4:2 F#4
        B4:3 G4:1  E5:2 D5  C5:2 A4  B4:3 D#5:1
        """;

    private const string Chords = "E3+B3+G4:8 C3+G3+E4:4 D3+A3+F#4 E3+B3+G4:8 A2+E3+C4:4 B2+F#3+D#4";

    // The middle part is brighter: it changes to G major and back.
    private const string MiddleBass = """
        G2:0.5 G2 D2 G2 G2 A2 B2 A2  F#2 F#2 D2 F#2 F#2 A2 F#2 D2  E2 E2 B1 E2 E2 G2 B2 G2  C2 C2 G1 C2 C2 E2 G2 E2
        G2 G2 D2 G2 G2 B2 A2 G2  D2 D2 A1 D2 D2 F#2 A2 F#2  A1 A1 E2 A1 A1 C2 E2 C2  B1 B1 F#2 B1 B1 D#2 F#2 B2
        """;

    /// <summary>
    /// Played twice in a row. MiddleAnswer joins only the second time, so the repeat sounds fuller.
    /// </summary>
    private const string MiddleHorns = """
        D5:1.5 B4:0.5 G4:2  A4:1.5 G4:0.5 F#4:2  G4:1 A4 B4 E5  E5:1.5 D5:0.5 C5:2
        D5:1.5 B4:0.5 G4:1 B4  A4:2 D5  C5:1 B4 A4 C5  B4:3 F#4:1
        """;

    private const string MiddleAnswer = "B3:3 D4:1 D4:3 A3:1 B3:2 E4 E4 G4 B3:3 D4:1 F#4:2 A4 E4 C4 D#4:4";

    /// <summary>
    /// The second chord is D major with F# at the bottom, so the lowest notes step down G, F#, E as
    /// in MiddleBass.
    /// </summary>
    private const string MiddleChords = "G3+D4+B4:4 F#3+D4+A4 E3+B3+G4 C3+G3+E4 G3+D4+B4 D3+A3+F#4 A2+E3+C4 B2+F#3+D#4";

    private const string CalmPicking = """
        E3:0.5 B3 E4 G4 B4 G4 E4 B3  C3 G3 C4 E4 G4 E4 C4 G3  G2 D3 G3 B3 D4 B3 G3 D3  D3 A3 D4 F#4 A4 F#4 D4 A3
        A2 E3 A3 C4 E4 C4 A3 E3  E3 B3 E4 G4 B4 G4 E4 B3  C3 G3 C4 E4 G4 E4 C4 G3  B2 F#3 B3 D#4 F#4 D#4 B3 F#3
        """;

    /// <summary>
    /// The whistle plays this once, from 224 to 256, over CalmPicking and CalmChords. Its lengths
    /// add up to exactly these 32 beats.
    /// </summary>
    private const string CalmTune = "B4:3 G4:1 E5:3 D5:1 D5:2 B4 A4:3 F#4:1 C5:2 E5 B4:4 G4:2 C5 B4:3 F#4:1";
    private const string CalmChords = "E3+B3+G4:4 C3+G3+E4 G3+D4+B4 D3+A3+F#4 A2+E3+C4 E3+B3+G4 C3+G3+E4 B2+F#3+D#4";

    private const string Beat = "C4:1.5 C4:0.5 C4:1 C4:0.5 C4";
    /// <summary>
    /// One bar of four beats. Its ranges stop four beats before a section ends, at 92, 220 and 348,
    /// and Roll fills the rest.
    /// </summary>
    private const string Snare = "-:1 C4:1 -:1 C4:0.5 C4:0.25 C4";
    /// <summary>
    /// Lasts two beats, so it sounds twice in each bar of Beat.
    /// </summary>
    private const string Ticking = "C4:0.5 C4 C4:0.25 C4 C4:0.5";

    // The sections: drums, bass and guitar; horns; horns with a second melody; a quiet one; a variation of the horns; the middle
    // part, twice; a calm one; drums, bass and guitar; horns; the variation with the second melody.
    public static Wave Play() => new Score(Tempo, Beats) { IsPlayedByHand = true }
        .Play(
            Instruments.Bass,
            Line(Bass, Bass, Bass, Rest, Bass, MiddleBass, MiddleBass, Rest, Bass, Bass, Bass),
            gain: 0.24f)
        .Play(
            Instruments.Horns,
            Line(Rest, Horns, Horns, Rest, Variation, MiddleHorns, MiddleHorns, Rest, Rest, Horns, Variation),
            gain: 0.3f, pan: -0.2f)
        .Play(
            Instruments.Horns,
            Line(Rest, Rest, Answer, Rest, Rest, Rest, MiddleAnswer, Rest, Rest, Rest, Answer),
            gain: 0.2f, pan: 0.3f)
        .Play(
            Instruments.Guitar,
            Line(Picking, Rest, Rest, Picking, Rest, Rest, Rest, CalmPicking, Picking, Rest, Rest),
            gain: 0.38f, pan: 0.3f)
        .Play(
            Instruments.Strings,
            Line(Rest, Rest, Chords, Chords, Chords, MiddleChords, MiddleChords, CalmChords, Chords, Chords, Chords),
            gain: 0.11f)
        .Play(Instruments.Whistle, CalmTune, 224, 256, 0.1f, -0.2f)
        .Play(Instruments.Drum, Beat, to: 224, gain: 0.22f)
        .Play(Instruments.Drum, "C4:3 C4:1", 224, 256, 0.22f)
        .Play(Instruments.Drum, Beat, 256, gain: 0.22f)
        .Play(Instruments.Hat, Ticking, 32, 224, 0.2f, 0.35f)
        .Play(Instruments.Hat, Ticking, 256, gain: 0.2f, pan: 0.35f)
        .Play(Instruments.Snare, Snare, 16, 92, 0.22f, 0.1f)
        .Play(Instruments.Snare, Roll, 92, 96, 0.2f, 0.1f)
        .Play(Instruments.Snare, Snare, 128, 220, 0.22f, 0.1f)
        .Play(Instruments.Snare, Roll, 220, 224, 0.2f, 0.1f)
        .Play(Instruments.Snare, Snare, 272, 348, 0.22f, 0.1f)
        .Play(Instruments.Snare, Roll, 348, gain: 0.2f, pan: 0.1f)
        .ToWave().Peak(0.85f);
}
