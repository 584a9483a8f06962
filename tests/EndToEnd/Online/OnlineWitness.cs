using Ironvale.EndToEnd.Master;

namespace Ironvale.EndToEnd.Online;

/// <summary>Reads what a player's program tells in its log.</summary>
/// <param name="name">Whose it is.</param>
/// <param name="file">The log.</param>
public sealed class OnlineWitness(string name, string file)
{
    private int seen;

    public string[] Lines
    {
        get
        {
            if (!File.Exists(file))
                return [];
            // The game is still writing it.
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return reader.ReadToEnd().Split('\n');
        }
    }

    /// <summary>Waits for a line that holds all the parts, after the one that the call before has found.</summary>
    public string WaitFor(params string[] parts)
    {
        var found = -1;
        Programs.WaitFor(() => $"{name} tells of \"{string.Join(' ', parts)}\"; the log ends with {End()}", () =>
        {
            var lines = Lines;
            // The last line may not be complete yet.
            found = Array.FindIndex(lines, Math.Min(seen, lines.Length), line => parts.All(line.Contains));
            return found >= 0 && found < lines.Length - 1;
        });
        seen = found + 1;
        return Lines[found];

        string End() => string.Join('\n', Lines.TakeLast(40));
    }
}
