namespace Ironvale.Services.Webhold;

/// <summary>
/// The headers of a request or a response, in their order. A name can occur more than once, and its letter case doesn't matter.
/// </summary>
public sealed class Headers
{
    private readonly List<(string Name, string Value)> m_lines = [];

    /// <summary>The first value of a header, or null if there is none.</summary>
    public string? this[string name] => GetValues(name).FirstOrDefault();

    public IEnumerable<string> GetValues(string name) =>
        m_lines.Where(line => line.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).Select(static line => line.Value);

    public void Add(string name, string value) => m_lines.Add((name, value));

    /// <summary>Replaces all values of a header.</summary>
    public void Set(string name, object value)
    {
        m_lines.RemoveAll(line => line.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        Add(name, value.ToString() ?? "");
    }

    /// <summary>Adds a header from a line of text. A line without a colon is ignored.</summary>
    public void AddHeaderLine(string line)
    {
        var colon = line.IndexOf(':');
        if (colon >= 0)
            Add(line[..colon].Trim(), line[(colon + 1)..].Trim());
    }

    /// <summary>Adds the headers of all lines before the first empty one.</summary>
    public void Read(string text)
    {
        foreach (var line in text.Split('\n').Select(static line => line.Trim()).TakeWhile(static line => line.Length > 0))
            AddHeaderLine(line);
    }

    public override string ToString() => string.Concat(m_lines.Select(static line => $"{line.Name}: {line.Value}\r\n"));
}
