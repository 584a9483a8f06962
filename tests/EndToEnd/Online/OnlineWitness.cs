using Ironvale.EndToEnd.Master;

namespace Ironvale.EndToEnd.Online;

/// <summary>Reads the log of a player's or server's program.</summary>
/// <param name="name">The name of the player or server, for the messages of failed tests.</param>
/// <param name="file">The log file.</param>
public sealed class OnlineWitness(string name, string file)
{
    private int seen;

    public string[] Lines
    {
        get
        {
            if (!File.Exists(file))
                return [];
            // The game may still be writing the file.
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return reader.ReadToEnd().Split('\n');
        }
    }

    /// <summary>Waits for a line that has all the parts, after the line that the last call has found.</summary>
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
