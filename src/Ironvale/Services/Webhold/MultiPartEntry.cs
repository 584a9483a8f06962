namespace Ironvale.Services.Webhold;

/// <summary>One field or file of a submitted form.</summary>
public sealed class MultiPartEntry
{
    private const string k_EmptyLine = "\r\n\r\n";

    public Headers headers { get; } = new();

    public string Name { get; private set; } = "";

    public string Filename { get; private set; } = "";

    /// <summary>The field's content. It still begins with the empty line that separates it from the headers.</summary>
    public string Value { get; private set; } = "";

    /// <summary>Reads all fields of a form. Throws if two of them have the same name.</summary>
    public static Dictionary<string, MultiPartEntry> Parse(HttpRequest request)
    {
        var entries = new Dictionary<string, MultiPartEntry>();
        var end = request.body.IndexOf("\r\n", StringComparison.Ordinal);
        if (end < 0 || !request.Headers.GetValues("Content-Type").Contains("multipart/form-data"))
            return entries;
        var separator = request.body[..(end + 2)];
        foreach (var part in request.body.Split(separator, StringSplitOptions.RemoveEmptyEntries))
        {
            var start = part.IndexOf(k_EmptyLine, StringComparison.Ordinal);
            if (start < 0)
                continue;
            var entry = new MultiPartEntry { Value = part[start..] };
            entry.headers.Read(part[..start]);
            var disposition = entry.headers["Content-Disposition"] ?? "";
            entry.Name = Quoted(disposition, "name=\"");
            entry.Filename = Quoted(disposition, "filename=\"");
            if (entry.Name.Length > 0)
                entries.Add(entry.Name, entry);
        }
        return entries;
    }

    private static string Quoted(string text, string key)
    {
        var start = text.IndexOf(key, StringComparison.Ordinal);
        return start < 0 ? "" : text[(start + key.Length)..].Split('"')[0].Trim();
    }
}
