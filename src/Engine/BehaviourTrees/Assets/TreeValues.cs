/*
 * Converts a JSON element to a .NET value of a requested type. Read handles layer names itself and
 * leaves other values to the JSON serializer, whose options hold converters for enumerations,
 * vectors, rectangles and templates. Failures there become a FormatException with a text from
 * Describe, to which TreeReader adds the place in the file. Empty supplies the value where the
 * file gives none.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Reads fixed values in the files of behaviour trees: a vector is [x, y, z], a rectangle [x, y, width, height]; enumerations,
/// layers and templates are given by name.
/// </summary>
internal static class TreeValues
{
    /// <summary>
    /// A member name that the type doesn't have is an error, so a misspelt one isn't silently
    /// dropped. Enumerations don't accept numbers.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new JsonStringEnumConverter(null, allowIntegerValues: false),
            new NumbersConverter<Vector3>(3, static numbers => new Vector3(numbers)),
            new NumbersConverter<Rect>(4, static numbers => new Rect(numbers[0], numbers[1], numbers[2], numbers[3])),
            new TemplateConverter(),
        },
    };

    /// <summary>Reads a value of the given type. If the value doesn't fit, a <see cref="FormatException"/> says why.</summary>
    public static object? Read(JsonElement value, Type type)
    {
        // An int written as a number stays a plain number. A text or a list of texts is read as
        // layer names and becomes a mask.
        if (type == typeof(int) && value.ValueKind is JsonValueKind.String or JsonValueKind.Array)
            return ReadLayers(value);
        // Each element gives a number of its own: [["A", "B"], "C"] has two, the first combining
        // the masks of A and B.
        if (type == typeof(int[]) && value.ValueKind == JsonValueKind.Array)
            return value.EnumerateArray().Select(static mask => (int)Read(mask, typeof(int))!).ToArray();
        try
        {
            return value.Deserialize(type, Options);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidOperationException)
        {
            // Replaces the serializer's message. The text "fast" for a float gives: "fast" is no
            // float.
            throw new FormatException($"{value.GetRawText()} is no {Describe(type)}");
        }
    }

    /// <summary>The first value of a variable for which the tree's file gives none.</summary>
    public static object? Empty(Type type)
    {
        // A list starts empty rather than null, and each call creates a new one. Value types start
        // at their default, such as 0 or false; a text starts as null.
        var isList = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
        return type.IsValueType || isList ? Activator.CreateInstance(type) : null;
    }

    /// <summary>
    /// Combines the masks of the named layers with a bitwise or. An empty list gives 0.
    /// </summary>
    private static object ReadLayers(JsonElement value)
    {
        var names = value.ValueKind == JsonValueKind.Array ? value.EnumerateArray().ToArray() : [value];
        var mask = 0;
        foreach (var name in names)
        {
            // The name is checked before its mask is used; a negative number counts as an unknown
            // layer.
            if (name.ValueKind != JsonValueKind.String || Layers.Number(name.GetString()!) < 0)
                throw new FormatException($"{name.GetRawText()} is no layer");
            mask |= Layers.Mask(name.GetString()!);
        }
        return mask;
    }

    /// <summary>
    /// Vectors and rectangles have kind names too, but are treated apart so that the message shows
    /// how to write them.
    /// </summary>
    private static string Describe(Type type) => type switch
    {
        { IsEnum: true } => $"{type.Name}, which is one of {string.Join(", ", Enum.GetNames(type))}",
        _ when type == typeof(Vector3) => "vector, which is written [x, y, z]",
        _ when type == typeof(Rect) => "rectangle, which is written [x, y, width, height]",
        _ => TreeTypes.KindOf(type),
    };

    /// <summary>Finds templates by their names.</summary>
    private sealed class TemplateConverter : JsonConverter<Template>
    {
        /// <summary>
        /// The exception needs no text, because TreeValues.Read catches it and writes its own.
        /// </summary>
        public override Template Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Template.Find(reader.GetString() ?? "") ?? throw new JsonException();

        public override void Write(Utf8JsonWriter writer, Template value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }

    /// <summary>
    /// Reads a type that is written as an array of exactly count numbers. The length is checked
    /// before make is called, so make can index up to count - 1.
    /// </summary>
    private sealed class NumbersConverter<T>(int count, Func<float[], T> make) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var numbers = JsonSerializer.Deserialize<float[]>(ref reader);
            // For a vector, [1, 2] has two numbers instead of three and is refused. Null has no
            // length, so it fails the same comparison.
            return numbers?.Length == count ? make(numbers) : throw new JsonException();
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
