using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ironvale.Engine.Platform;

/// <summary>The format of the JSON files in the folder "Content", and the search for the position of a mistake in them.</summary>
internal static partial class ContentFormat
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        AllowDuplicateProperties = false,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        IncludeFields = true,
        Converters = { new EnumConverters(), new VectorConverter(), new Vector2Converter(), new ColorConverter() },
    };

    /// <summary>
    /// Splits a JSON path such as "$[3].damage" into the name of the list's entry and the rest of the path.
    /// </summary>
    public static (string Entry, string Field) Locate(string text, string path)
    {
        if (!path.StartsWith("$[") || !int.TryParse(path[2..path.IndexOf(']')], out var index))
            return ("", path.TrimStart('$', '.'));
        return (NameOfEntry(text, index), path[(path.IndexOf(']') + 1)..].TrimStart('.'));
    }

    public static string Explain(JsonException fault, string field)
    {
        var line = fault.LineNumber is { } number ? $" (line {number + 1})" : "";
        return (field.Length == 0 ? "" : $"field {field}: ") + InPlainWords(fault.Message) + line;
    }

    /// <summary>
    /// Replaces the JSON library's messages about types and annotations by ones that the author of the file understands.
    /// </summary>
    private static string InPlainWords(string message)
    {
        const string missing = "missing required properties including: ";
        if (message.IndexOf(missing, StringComparison.Ordinal) is >= 0 and var at)
            return $"missing: {message[(at + missing.Length)..].Split('.')[0]}.";
        if (message.Contains("could not be mapped to any"))
            return "there is no such field.";
        if (message.Contains("doesn't allow null"))
            return "it must not be null.";
        if (message.Contains("could not be converted to"))
            return "the value is of the wrong type.";
        var end = message.IndexOf(" Path: ", StringComparison.Ordinal);
        return end < 0 ? message : message[..end];
    }

    private static string NameOfEntry(string text, int index)
    {
        try
        {
            using var document = JsonDocument.Parse(text, new JsonDocumentOptions
            {
                CommentHandling = JsonCommentHandling.Skip,
                AllowTrailingCommas = true,
            });
            foreach (var key in ContentRules.NamingFields)
            {
                if (document.RootElement[index].TryGetProperty(JsonNamingPolicy.CamelCase.ConvertName(key), out var name))
                    return $"entry \"{name}\"";
            }
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            // The entry's name can't be read, so the entry is described by its number.
        }
        return $"entry {index + 1}";
    }
}
