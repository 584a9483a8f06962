/*
 * Checks how a Score reads note names and lays parts out in time. The first tests compare
 * frequencies and error messages; the others write a short piece with Play, turn it into a Wave
 * and look at levels or single samples where a beat should fall. Constant tones stand in for
 * instruments, so that a sample shows directly how many notes meet there.
 */
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Tests.Audio;

public class ScoreTests
{
    /// <summary>
    /// Each semitone is a factor of 2^(1/12), counted from A4 = 440 Hz. C4 lies nine semitones
    /// lower: 440 × 2^(-9/12) = 261.626.
    /// </summary>
    [Theory]
    [InlineData("A4", 440)]
    [InlineData("C4", 261.626f)]
    [InlineData("F#3", 184.997f)]
    [InlineData("Bb5", 932.328f)]
    [InlineData("B2", 123.471f)]
    public void Notes_have_their_pitch(string note, float frequency) => Assert.Equal(frequency, Score.Frequency(note), 0.01f);

    /// <summary>
    /// In turn: an unknown letter, no octave, an unknown sign after the letter, and no letter at
    /// all.
    /// </summary>
    [Theory]
    [InlineData("H4")]
    [InlineData("C")]
    [InlineData("Cx4")]
    [InlineData(" 4")]
    public void A_wrong_note_is_named(string note) =>
        Assert.Contains(note, Assert.Throws<ArgumentException>(() => Score.Frequency(note)).Message);

    [Fact]
    public void A_part_that_is_played_by_hand_fills_the_piece_and_stresses_the_first_beat()
    {
        var piece = new Score(beatsPerMinute: 60, beats: 4) { IsPlayedByHand = true }
            .Play(static (_, _) => Wave.Tone(Shape.Square, 0, 0.5f), "A4").ToWave();
        // At 60 beats per minute a beat lasts 1 s, so the beat number is also the second. The
        // window from 0.1 to 0.4 s lies well inside each tone of 0.5 s.
        var beats = Enumerable.Range(0, 4).Select(beat => piece.Level(beat + 0.1f, 0.3f)).ToArray();
        Assert.All(beats[1..], beat => Assert.InRange(beat, 0.5f, beats[0] * 0.98f));
    }

    [Fact]
    public void A_part_is_heard_from_its_side()
    {
        var piece = new Score(beatsPerMinute: 60, beats: 1)
            .Play(static (_, seconds) => Wave.Tone(Shape.Square, 0, seconds), "A4", pan: 1).ToWave();
        Assert.Equal((0f, 1f), (piece.Channel(0)[1000], piece.Channel(1)[1000]));
    }

    [Fact]
    public void A_part_keeps_its_rhythm_repeats_and_rings_into_the_beginning()
    {
        var played = new List<(float, float)>();
        var score = new Score(beatsPerMinute: 120, beats: 4);
        // A beat lasts 0.5 s. The rest takes over the length of the note before it, so the pattern
        // is 0.5 + 0.5 + 1 = 2 beats long and is played twice. Even so Ping is called just once
        // for each different note.
        score.Play(Ping, "A4:0.5 - C4+E4:1", to: 3.5f);
        Assert.Equal(
            [(440, 0.25f), (261.626f, 0.5f), (329.628f, 0.5f)], played.Select(note => (MathF.Round(note.Item1, 3), note.Item2)));
        var piece = score.ToWave();
        Assert.Equal(2, piece.Seconds, 1e-3f);
        // Beats 0 to 3 hold a note and a chord in turn. Each chord's second click falls on the next note; that of the
        // last chord falls on the first note.
        Assert.Equal(
            [1.5f, 2, 1.5f, 2], new[] { 0f, 0.5f, 1f, 1.5f }.Select(At));
        Assert.Equal(0, At(0.25f));

        // One sample is added to land inside the click, which lasts only 0.001 s, and not on its
        // edge.
        float At(float second) => piece.Channel(0)[(int)(second * Wave.SampleRate) + 1];

        Wave Ping(float frequency, float seconds)
        {
            played.Add((frequency, seconds));
            // The note A4 is one click. All other notes are two, 0.5 s apart.
            var click = Wave.Tone(Shape.Square, 0, 0.001f);
            return frequency == 440 ? click : click.Copy().Add(click, at: 0.5f, gain: 0.25f);
        }
    }
}
