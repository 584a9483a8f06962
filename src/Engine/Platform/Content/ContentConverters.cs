/*
 * Gives vectors, colours and enums a compact form in JSON that people can edit by hand: arrays of
 * numbers, hex strings and names. The serializer calls a converter's Read or Write once the
 * converter is registered in its options, which only code within ContentFormat can do because the
 * classes are private. Both vector converters read through one helper that checks the length, and
 * the enum factory builds a converter for each enum type. Input of the wrong form ends in a
 * JsonException whose message shows what is expected.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ironvale.Engine.Platform;

internal static partial class ContentFormat
{
    private static float[] ReadNumbers(ref Utf8JsonReader reader, int count, JsonSerializerOptions options)
    {
        // A JSON null deserializes to a null array, which becomes an empty one here and so fails
        // the length check below.
        var numbers = JsonSerializer.Deserialize<float[]>(ref reader, options) ?? [];
        // The vector constructors take the array as a span and would ignore surplus numbers, so
        // [1, 2, 3, 4] must be refused here. For a count of 3 the message ends with "such as [1,
        // 2, 3]".
        return numbers.Length == count
            ? numbers
            : throw new JsonException($"{count} numbers are needed, such as [{string.Join(", ", Enumerable.Range(1, count))}].");
    }

    /// <summary>Reads and writes [x, y, z].</summary>
    private sealed class VectorConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(ReadNumbers(ref reader, 3, options));

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new[] { value.X, value.Y, value.Z }, options);
    }

    /// <summary>Reads and writes [x, y].</summary>
    private sealed class Vector2Converter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(ReadNumbers(ref reader, 2, options));

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new[] { value.X, value.Y }, options);
    }

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA", and writes the longer form.</summary>
    private sealed class ColorConverter : JsonConverter<Color>
    {
        /// <summary>
        /// The token type is tested first because GetString throws an InvalidOperationException on
        /// a number or an object.
        /// </summary>
        public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String && Color.TryParse(reader.GetString(), out var color)
                ? color
                : throw new JsonException("a colour is needed, such as \"#FFB84D\".");

        public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) =>
            writer.WriteStringValue("#" + value.ToHex());
    }

    private sealed class EnumConverters : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsEnum;

        /// <summary>
        /// The enum type is known only at run time, so the converter is created by reflection.
        /// EnumConverter must therefore keep a constructor without parameters; the compiler
        /// wouldn't notice its loss.
        /// </summary>
        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(EnumConverter<>).MakeGenericType(type))!;
    }

    /// <summary>Reads and writes names. Flags are separated by commas.</summary>
    private sealed class EnumConverter<T> : JsonConverter<T> where T : struct, Enum
    {
        /// <summary>
        /// Enum.TryParse also accepts numbers as text, even ones that no member has, so "7" is
        /// refused by its first digit. Names are case-sensitive.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String && reader.GetString() is { Length: > 0 } text
                && !char.IsAsciiDigit(text[0]) && Enum.TryParse<T>(text, out var value)
                ? value
                : throw new JsonException($"it must be one of {string.Join(", ", Enum.GetNames<T>())}.");

        /// <summary>
        /// The serializer calls this instead of Read when the enum is the key of a dictionary. The
        /// reader is then on a property name, not a string token.
        /// </summary>
        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Enum.TryParse<T>(reader.GetString(), out var value)
                ? value
                : throw new JsonException($"the key must be one of {string.Join(", ", Enum.GetNames<T>())}.");

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString());

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());
    }
}
