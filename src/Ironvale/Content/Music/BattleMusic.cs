using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Content.Music;

/// <summary>
/// Music that drives a battle on and leaves room for its guns: drums, a restless bass, and now and then the horns.
/// </summary>
public static class BattleMusic
{
    private const float MarchTempo = 126;
    private const float ChaseTempo = 138;
    private const float DuelTempo = 150;

    // Eight bars of four beats each.
    private const string MarchBass = """
        E2:0.5 E2 B1 E2 E2 D2 E2 G2  E2 E2 B1 E2 E2 G2 A2 G2  C2 C2 G1 C2 C2 E2 G2 E2  D2 D2 A1 D2 D2 F#2 A2 F#2
        E2 E2 B1 E2 E2 D2 E2 G2  E2 E2 B1 E2 E2 G2 A2 G2  A1 A1 E2 A1 A1 C2 E2 C2  B1 B1 F#2 B1 B1 D#2 F#2 B2
        """;

    private const string MarchHorns = """
        E4:1.5 B3:0.5 E4:1 G4  F#4:1.5 G4:0.5 E4:2  G4:1.5 E4:0.5 C4:1 E4  F#4:3 D4:1
        E4:1.5 B3:0.5 E4:1 G4  B4:1.5 A4:0.5 G4:2  A4:1 G4 E4 C4  D#4:2 F#4
        """;

    private const string MarchAnswer = """
        B4:3 G4:1  B4:2 E5  C5:3 G4:1  A4:2 F#4
        B4:3 G4:1  E5:2 D5  C5:2 A4  B4:3 D#5:1
        """;

    private const string MarchChords = "E3+B3+G4:8 C3+G3+E4:4 D3+A3+F#4 E3+B3+G4:8 A2+E3+C4:4 B2+F#3+D#4";

    private const string ChaseBass = """
        A1:0.5 A2 A1 A1 G2 A1 E2 G2  A1 A2 A1 A1 C3 A1 B2 G2  F1 F2 F1 F1 D2 F1 C2 D2  G1 G2 G1 G1 F2 G1 D2 F2
        A1 A2 A1 A1 G2 A1 E2 G2  C2 C3 C2 C2 A2 C2 G2 A2  D2 D3 D2 D2 C3 D2 A2 C3  E2 E3 E2 E2 D3 E2 B2 G#2
        """;

    private const string ChasePicking = """
        A3:0.5 E4 A4 E4 C5 A4 E4 A4  A3 E4 A4 E4 B4 A4 E4 C4  F3 C4 F4 C4 A4 F4 C4 F4  G3 D4 G4 D4 B4 G4 D4 G4
        A3 E4 A4 E4 C5 A4 E4 A4  C4 G4 C5 G4 E5 C5 G4 C5  D4 A4 D5 A4 F5 D5 A4 D5  E4 B4 E5 B4 G#4 E4 B3 E4
        """;

    private const string ChaseHorns = """
        A4:3 C5:1  B4:1.5 A4:0.5 E4:2  F4:2 A4:1 C5  B4:3 G4:1
        A4:3 C5:1  E5:1.5 D5:0.5 C5:2  D5:1.5 C5:0.5 A4:1 F4  E4:2 G#4
        """;

    private const string ChaseChords = "A2+E3+C4:8 F2+C3+A3:4 G2+D3+B3 A2+E3+C4 C3+G3+E4 D3+A3+F4 E3+B3+G#4";

    private const string DuelBass = """
        D2:0.5 D2 D3 D2 D2 F2 D#2 D2  D2 D2 D3 D2 A2 G#2 G2 F2  A#1 A#1 A#2 A#1 A#1 D2 F2 D2  C2 C2 C3 C2 C2 E2 G2 E2
        G1 G1 G2 G1 G1 A#1 D2 A#1  D#2 D#2 D#3 D#2 D#2 G2 A#2 G2  A1 A1 A2 A1 A1 C#2 E2 C#2  A1 A1 A2 A1 G2 F2 E2 C#2
        """;

    private const string DuelPicking = """
        D4:0.5 A4 D5 A4 F5 D5 A4 F4  D4 A4 D5 A4 F5 D5 A4 F4  A#3 F4 A#4 F4 D5 A#4 F4 D4  C4 G4 C5 G4 E5 C5 G4 E4
        G3 D4 G4 D4 A#4 G4 D4 A#3  D#4 A#4 D#5 A#4 G5 D#5 A#4 G4  A3 E4 A4 E4 C#5 A4 E4 C#4  A3 E4 A4 E4 C#5 E5 C#5 A4
        """;

    private const string DuelHorns = """
        D4:3 D#4:0.5 D4  A4:3 G#4:1  A#4:2 F4:1 D4  G4:1.5 A#4:0.5 C5:2
        G4:3 A#4:1  D#5:2 A#4:1 G4  A4:1.5 G4:0.5 E4:2  C#4:2 E4
        """;

    private const string DuelChords = "D3+A3+F4:8 A#2+F3+D4:4 C3+G3+E4 G2+D3+A#3 D#3+A#3+G4 A2+E3+C#4:8";

    private const string Roll = "C4:0.25 C4 C4 C4 C4 C4 C4 C4 C4:0.5 C4 C4 C4";

    /// <summary>Heavy and steady.</summary>
    public static readonly AudioClip March = new("battle march", 192 * 60 / MarchTempo, PlayMarch);

    /// <summary>Light and fast.</summary>
    public static readonly AudioClip Chase = new("battle chase", 192 * 60 / ChaseTempo, PlayChase);

    /// <summary>Dark and pressing, against somebody who is as strong as the player.</summary>
    public static readonly AudioClip Duel = new("battle duel", 192 * 60 / DuelTempo, PlayDuel);

    // Sections of 32 beats: drums and bass; horns; both tunes; a breath; horns again; all.
    private static Wave PlayMarch() => new Score(MarchTempo, 192) { IsPlayedByHand = true }
        .Play(Instruments.Bass, MarchBass, to: 96, gain: 0.24f)
        .Play(Instruments.Bass, MarchBass, 128, gain: 0.24f)
        .Play(Instruments.Drum, "C4:1.5 C4:0.5 C4:1 C4:0.5 C4", gain: 0.22f)
        .Play(Instruments.Guitar, "E3:0.5 B3 E4 B3 G4 E4 B3 E4", to: 32, gain: 0.34f, pan: 0.3f)
        .Play(Instruments.Hat, "C4:0.5 C4 C4:0.25 C4 C4:0.5", 32, gain: 0.2f, pan: 0.35f)
        .Play(Instruments.Snare, "-:1 C4:1 -:1 C4:0.5 C4:0.25 C4", 16, 92, 0.22f, 0.1f)
        .Play(Instruments.Snare, Roll, 92, 96, 0.2f, 0.1f)
        .Play(Instruments.Snare, "-:1 C4:1 -:1 C4:0.5 C4:0.25 C4", 128, 188, 0.22f, 0.1f)
        .Play(Instruments.Snare, Roll, 188, gain: 0.2f, pan: 0.1f)
        .Play(Instruments.Horns, MarchHorns, 32, 96, 0.3f, -0.2f)
        .Play(Instruments.Horns, MarchAnswer, 64, 96, 0.2f, 0.3f)
        .Play(Instruments.Strings, MarchChords, 64, gain: 0.11f)
        .Play(Instruments.Guitar, "E3:0.5 B3 E4 B3 G4 E4 B3 E4", 96, 112, 0.4f, 0.3f)
        .Play(Instruments.Guitar, "C3:0.5 G3 C4 G3 E4 C4 G3 C4 D3 A3 D4 A3 F#4 D4 A3 D4", 112, 128, 0.4f, 0.3f)
        .Play(Instruments.Horns, MarchHorns, 128, gain: 0.3f, pan: -0.2f)
        .Play(Instruments.Horns, MarchAnswer, 160, gain: 0.2f, pan: 0.3f)
        .ToWave().Peak(0.85f);

    private static Wave PlayChase() => new Score(ChaseTempo, 192) { IsPlayedByHand = true }
        .Play(Instruments.Bass, ChaseBass, gain: 0.28f)
        .Play(Instruments.Kick, "C4:1", to: 96, gain: 0.42f)
        .Play(Instruments.Kick, "C4:1", 128, gain: 0.42f)
        .Play(Instruments.Snare, "-:1 C4", 16, 92, 0.26f)
        .Play(Instruments.Snare, Roll, 124, 128, 0.2f)
        .Play(Instruments.Snare, "-:1 C4", 128, gain: 0.26f)
        .Play(Instruments.Hat, "-:0.5 C4 -:0.5 C4:0.25 C4", 32, gain: 0.16f, pan: 0.35f)
        .Play(Instruments.Guitar, ChasePicking, 32, 128, 0.38f, -0.35f)
        .Play(Instruments.Guitar, ChasePicking, 160, gain: 0.38f, pan: -0.35f)
        .Play(Instruments.Strings, ChaseChords, 64, gain: 0.11f, pan: 0.15f)
        .Play(Instruments.Horns, ChaseHorns, 64, 96, 0.27f, 0.1f)
        .Play(Instruments.Whistle, ChaseHorns, 96, 128, 0.13f, 0.2f)
        .Play(Instruments.Horns, ChaseHorns, 128, gain: 0.27f, pan: 0.1f)
        .ToWave().Peak(0.85f);

    private static Wave PlayDuel() => new Score(DuelTempo, 192) { IsPlayedByHand = true }
        .Play(Instruments.Bass, DuelBass, gain: 0.28f)
        .Play(Instruments.Drum, "C4:1 C4:0.5 C4 C4:1.5 C4:0.5", gain: 0.24f)
        .Play(Instruments.Snare, "-:1 C4 -:1 C4:0.5 C4", 32, 92, 0.24f, 0.1f)
        .Play(Instruments.Snare, Roll, 92, 96, 0.2f, 0.1f)
        .Play(Instruments.Snare, Roll, 124, 128, 0.2f, 0.1f)
        .Play(Instruments.Snare, "-:1 C4 -:1 C4:0.5 C4", 128, 188, 0.24f, 0.1f)
        .Play(Instruments.Snare, Roll, 188, gain: 0.2f, pan: 0.1f)
        .Play(Instruments.Hat, "C4:0.5 C4:0.25 C4", 64, gain: 0.14f, pan: 0.35f)
        .Play(Instruments.Strings, DuelChords, gain: 0.12f, pan: 0.15f)
        .Play(Instruments.Horns, DuelHorns, 32, 96, 0.3f, -0.2f)
        .Play(Instruments.Guitar, DuelPicking, 64, gain: 0.36f, pan: -0.35f)
        .Play(Instruments.Horns, DuelHorns, 128, gain: 0.3f, pan: -0.2f)
        .ToWave().Peak(0.85f);
}
