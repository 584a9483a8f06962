/*
 * Composes the theme of the menus and offers it as one clip. Play lays the parts over 128 beats:
 * the verse twice up to 64, the chorus up to 96 and the verse once more. Each string holds eight
 * bars, and the melody, chords, picking and bass of a verse or chorus share the same harmony, so
 * they have to be changed together.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Music;

/// <summary>The music of the menus: a calm guitar, then horns with a march.</summary>
public static class MenuMusic
{
    /// <summary>
    /// Beats a minute. The clip's length is 128 * 60 / 92, about 83.5 seconds, and the 128 appears
    /// again in Play, so both must change together.
    /// </summary>
    private const float Tempo = 92;

    // The verse and the chorus have eight bars of four beats each.
    private const string Verse = """
        D4:1.5 F4:0.5 A4:2  Bb4:1.5 A4:0.5 F4:2  C5:1.5 A4:0.5 F4:1 G4  G4:3 E4:1
        F4:1.5 E4:0.5 D4:1 A4  D5:1.5 C5:0.5 Bb4:2  Bb4:1 A4 G4 Bb4  A4:2 C#5
        """;

    private const string Chorus = """
        C5:1 A4:0.5 C5 F5:2  E5:1.5 D5:0.5 C5:2  D5:1 A4:0.5 D5 F5:2  D5:1.5 C5:0.5 Bb4:2
        A4:1 C5 F5 G5  E5:2 G5:1 E5  F5:1.5 D5:0.5 Bb4:2  C#5:2 E5
        """;

    /// <summary>
    /// Ends on A major, whose C# leads back to the D minor of the first bar when the theme repeats.
    /// </summary>
    private const string VerseChords = "D3+A3+F4:4 Bb2+F3+D4 F3+C4+A4 C3+G3+E4 D3+A3+F4 Bb2+F3+D4 G3+D4+Bb4 A2+E3+C#4";
    private const string ChorusChords = "F3+C4+A4:4 C3+G3+E4 D3+A3+F4 Bb2+F3+D4 F3+C4+A4 C3+G3+E4 Bb2+F3+D4 A2+E3+C#4";

    private const string VersePicking = """
        D3:0.5 A3 D4 F4 A4 F4 D4 A3  Bb2 F3 Bb3 D4 F4 D4 Bb3 F3  F3 C4 F4 A4 C5 A4 F4 C4  C3 G3 C4 E4 G4 E4 C4 G3
        D3 A3 D4 F4 A4 F4 D4 A3  Bb2 F3 Bb3 D4 F4 D4 Bb3 F3  G2 D3 G3 Bb3 D4 Bb3 G3 D3  A2 E3 A3 C#4 E4 C#4 A3 E3
        """;

    private const string ChorusPicking = """
        F3:0.5 C4 F4 A4 C5 A4 F4 C4  C3 G3 C4 E4 G4 E4 C4 G3  D3 A3 D4 F4 A4 F4 D4 A3  Bb2 F3 Bb3 D4 F4 D4 Bb3 F3
        F3 C4 F4 A4 C5 A4 F4 C4  C3 G3 C4 E4 G4 E4 C4 G3  Bb2 F3 Bb3 D4 F4 D4 Bb3 F3  A2 E3 A3 C#4 E4 C#4 A3 E3
        """;

    /// <summary>
    /// Each bar holds the root for three beats and ends on its fifth, such as D2 and then A2.
    /// </summary>
    private const string VerseBass = "D2:3 A2:1 Bb1:3 F2:1 F2:3 C2:1 C2:3 G2:1 D2:3 A2:1 Bb1:3 F2:1 G1:3 D2:1 A1:3 E2:1";
    private const string ChorusBass = "F2:3 C2:1 C2:3 G2:1 D2:3 A2:1 Bb1:3 F2:1 F2:3 C2:1 C2:3 G2:1 Bb1:3 F2:1 A1:3 E2:1";

    /// <summary>The menus' theme. It repeats without a break.</summary>
    public static readonly AudioClip Theme = new("menu theme", 128 * 60 / Tempo, Play);

    /// <summary>
    /// Strings of 32 beats repeat until their range ends, so VersePicking sounds twice up to 64.
    /// The guitar drops from 0.9 to 0.45 in the chorus to make room for the horns. Drive depends on
    /// how loud its input is, so the first Peak brings the mix to a known level and the last one
    /// sets the final loudness.
    /// </summary>
    private static Wave Play() => new Score(Tempo, 128) { IsPlayedByHand = true }
        .Play(Instruments.Guitar, VersePicking, to: 64, gain: 0.9f, pan: -0.3f)
        .Play(Instruments.Guitar, ChorusPicking, 64, 96, 0.45f, -0.3f)
        .Play(Instruments.Guitar, VersePicking, 96, gain: 0.8f, pan: -0.3f)
        .Play(Instruments.Strings, VerseChords, to: 64, gain: 0.15f, pan: 0.2f)
        .Play(Instruments.Strings, ChorusChords, 64, 96, 0.13f, 0.2f)
        .Play(Instruments.Strings, VerseChords, 96, gain: 0.14f, pan: 0.2f)
        .Play(Instruments.Bass, VerseBass, 16, 64, 0.34f)
        .Play(Instruments.Bass, ChorusBass, 64, 96, 0.36f)
        .Play(Instruments.Bass, VerseBass, 96, 120, 0.3f)
        .Play(Instruments.Whistle, Verse, 32, 64, 0.15f, 0.25f)
        .Play(Instruments.Horns, Chorus, 64, 96, 0.3f, 0.1f)
        .Play(Instruments.Whistle, Verse, 96, gain: 0.12f, pan: 0.25f)
        // The drums begin before the march, are louder during it and end with it, like a band that passes by.
        .Play(Instruments.Drum, "C4:3 C4:1", 48, 64, 0.3f)
        .Play(Instruments.Drum, "C4:2 C4:1 C4", 64, 96, 0.42f)
        .Play(Instruments.Snare, "-:1 C4:1 -:1 C4:0.5 C4:0.25 C4", 64, 96, 0.16f, -0.1f)
        .ToWave().Peak(1).Drive(2.2f).Peak(0.55f);
}
