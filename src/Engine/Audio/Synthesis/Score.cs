using System.Globalization;

namespace Ironvale.Engine.Audio.Synthesis;

/// <summary>
/// Composes a piece of music from instruments; time is counted in beats. Notes that ring on past the end are added to the
/// beginning, so that the piece loops without a seam.
/// </summary>
/// <param name="beatsPerMinute">The tempo.</param>
/// <param name="beats">The length of the piece in beats.</param>
public sealed class Score(float beatsPerMinute, float beats)
{
    private const string NoteNames = "C D EF G A B";

    private readonly float beat = 60 / beatsPerMinute;
    private readonly Wave piece = Wave.Silence(beats * 60 / beatsPerMinute).Pan(0);

    /// <summary>
    /// Whether the first of four beats is accented, and notes vary a little in time and loudness, as if played by hand.
    /// </summary>
    public bool IsPlayedByHand { get; init; }

    /// <summary>
    /// Adds a part. Notes stand with blanks between them: "C4" to "B4" is the middle octave, "F#3" is a half tone above "F3" and
    /// "Bb3" one below "B3", "C4+E4+G4" is a chord and "-" a rest. "A3:0.5" lasts half a beat, and so do those after it until
    /// another length is given.
    /// </summary>
    /// <param name="instrument">
    /// Generates a note from its frequency and the seconds for which it is held. The note may ring on longer.
    /// </param>
    /// <param name="notes">The notes of the part. They are repeated until the part ends.</param>
    /// <param name="from">The beat at which the part begins.</param>
    /// <param name="to">The part's last note begins before this beat.</param>
    /// <param name="gain">The part's volume.</param>
    /// <param name="pan">The position between the left ear, -1, and the right ear, 1.</param>
    public Score Play(
        Func<float, float, Wave> instrument, string notes, float from = 0, float to = float.MaxValue, float gain = 1,
        float pan = 0)
    {
        var sounds = new Dictionary<(float, float), Wave>();
        var part = Read(notes);
        if (part.Sum(note => note.Beats) <= 0)
            throw new ArgumentException($"The part \"{notes}\" has no length.");
        var at = from;
        var hand = new Random(notes.Length);
        for (var i = 0; at < Math.Min(to, beats) - 1e-3f; i++)
        {
            var note = part[i % part.Count];
            var accent = IsPlayedByHand ? Accent(at) * (0.92f + 0.16f * hand.NextSingle()) : 1;
            var late = IsPlayedByHand ? 0.012f * hand.NextSingle() : 0;
            foreach (var frequency in note.Frequencies)
            {
                if (!sounds.TryGetValue((frequency, note.Beats), out var sound))
                    sounds[(frequency, note.Beats)] = sound = instrument(frequency, note.Beats * beat).Pan(pan);
                piece.AddAround(sound, (at * beat) + late, gain * accent);
            }
            at += note.Beats;
        }
        return this;
    }

    /// <summary>The finished piece itself, not a copy, since a long piece takes much memory.</summary>
    public Wave ToWave() => piece;

    /// <summary>The frequency of a note; that of "A4" is 440.</summary>
    public static float Frequency(string note)
    {
        var step = note.Length >= 2 ? NoteNames.IndexOf(note[0]) : -1;
        var shift = note.Length == 3 ? note[1] switch { '#' => 1, 'b' => -1, _ => 100 } : 0;
        if (step < 0 || note[0] == ' ' || note.Length > 3 || shift == 100 || !char.IsAsciiDigit(note[^1]))
            throw new ArgumentException($"\"{note}\" is no note: write it as C4, F#3 or Bb5.");
        return 440 * MathF.Pow(2, (step + shift - 9) / 12f + (note[^1] - '4'));
    }

    private static float Accent(float at)
    {
        var inBar = at % 4;
        return inBar < 0.01f ? 1.2f : inBar % 1 > 0.01f ? 0.65f : inBar % 2 < 0.01f ? 1 : 0.85f;
    }

    private static List<(float[] Frequencies, float Beats)> Read(string notes)
    {
        var part = new List<(float[], float)>();
        var length = 1f;
        foreach (var word in notes.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var colon = word.IndexOf(':');
            if (colon >= 0)
                length = float.Parse(word.AsSpan(colon + 1), CultureInfo.InvariantCulture);
            var names = colon >= 0 ? word[..colon] : word;
            part.Add((names == "-" ? [] : [.. names.Split('+').Select(Frequency)], length));
        }
        return part;
    }
}
