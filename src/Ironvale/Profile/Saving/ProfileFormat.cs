using System.IO.Compression;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Saving;

/// <summary>
/// The JSON format of profiles, in the local file and in the cloud. It has all fields and properties that can be set and aren't
/// marked to be ignored, those of a base class first; enumerations are numbers, and pictures are null. A missing key leaves the
/// default value.
/// </summary>
public static class ProfileFormat
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyFields = true,
        IgnoreReadOnlyProperties = true,
        RespectNullableAnnotations = true,
        Converters = { new TextConverter(), new TextureConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { PutBaseClassFirst } },
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, Options);

    /// <exception cref="JsonException">The text is not a valid record.</exception>
    public static T Read<T>(string text) where T : class =>
        JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException("The text holds nothing.");

    /// <summary>Compresses a record for the master server, which keeps it as it is.</summary>
    public static byte[] Pack<T>(T record)
    {
        using var packed = new MemoryStream();
        using (var packer = new BrotliStream(packed, CompressionLevel.Optimal))
            JsonSerializer.Serialize(packer, record, Options);
        return packed.ToArray();
    }

    /// <exception cref="JsonException">The bytes are not a valid record.</exception>
    /// <exception cref="InvalidOperationException">The bytes aren't compressed.</exception>
    public static T Unpack<T>(byte[] packed) where T : class
    {
        using var text = new BrotliStream(new MemoryStream(packed), CompressionMode.Decompress);
        return JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException("The text holds nothing.");
    }

    private static void PutBaseClassFirst(JsonTypeInfo type)
    {
        var order = 0;
        foreach (var property in type.Properties.OrderBy(static property =>
            DepthOf(((MemberInfo)property.AttributeProvider!).DeclaringType)))
            property.Order = order++;
    }

    private static int DepthOf(Type? type) => type is null ? 0 : DepthOf(type.BaseType) + 1;

    /// <summary>Reads null as an empty text, because saved files may contain null.</summary>
    private sealed class TextConverter : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetString() ?? "";

        public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value ?? "");
    }

    /// <summary>Writes null instead of pictures, which are in the catalogue.</summary>
    private sealed class TextureConverter : JsonConverter<Texture>
    {
        public override Texture? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            reader.Skip();
            return null;
        }

        public override void Write(Utf8JsonWriter writer, Texture value, JsonSerializerOptions options) =>
            writer.WriteNullValue();
    }
}
