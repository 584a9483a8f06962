using System.Text;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The shared forms of packets inside packets and of the dictionary of texts that most of them carry.</summary>
public static partial class SerializationExtensions
{
    /// <summary>The text's UTF-8 bytes, without a length.</summary>
    public static byte[] ToBytes(this string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>Writes the packet's fields in place, without a length.</summary>
    public static void Write(this EndianBinaryWriter writer, ISerializablePacket packet) => packet.ToBinaryWriter(writer);

    public static T ReadPacket<T>(this EndianBinaryReader reader, T packet) where T : ISerializablePacket
    {
        packet.FromBinaryReader(reader);
        return packet;
    }

    /// <summary>A count, then each key and value. A missing dictionary counts as empty.</summary>
    public static byte[] ToBytes(this Dictionary<string, string>? dictionary) => Serializer.Write(dictionary.ToWriter).ToBytes();

    public static void ToWriter(this Dictionary<string, string>? dictionary, EndianBinaryWriter writer)
    {
        writer.Write(dictionary?.Count ?? 0);
        foreach (var (key, value) in dictionary ?? [])
        {
            writer.Write(key);
            writer.Write(value);
        }
    }

    /// <summary>Adds what was read to the given dictionary and returns it; a later value replaces an earlier one.</summary>
    public static Dictionary<string, string> FromBytes(this Dictionary<string, string> dictionary, byte[] data)
    {
        SerializablePacket.FromBytes(data, Serializer.Read(reader => dictionary.FromReader(reader)));
        return dictionary;
    }

    public static Dictionary<string, string> FromReader(this Dictionary<string, string> dictionary, EndianBinaryReader reader)
    {
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var key = reader.ReadString();
            dictionary[key] = reader.ReadString();
        }
        return dictionary;
    }

    /// <summary>The form inside packets: a byte length in front, 0 for a missing dictionary.</summary>
    public static void WriteDictionary(this EndianBinaryWriter writer, Dictionary<string, string>? dictionary)
    {
        var bytes = dictionary is null ? [] : dictionary.ToBytes();
        writer.Write(bytes.Length);
        writer.Write(bytes);
    }

    public static void Write(this EndianBinaryWriter writer, Dictionary<string, string>? dictionary) =>
        writer.WriteDictionary(dictionary);

    /// <summary>A new dictionary, empty when there was none.</summary>
    public static Dictionary<string, string> ReadDictionary(this EndianBinaryReader reader)
    {
        var length = reader.ReadInt32();
        return length < 1 ? [] : new Dictionary<string, string>().FromBytes(reader.ReadBytes(length));
    }

    /// <summary>For logs only.</summary>
    public static string ToReadableString(this Dictionary<string, string>? dictionary) =>
        dictionary is { Count: > 0 }
            ? $"[{string.Join("; ", dictionary.Select(pair => $"{pair.Key} : {pair.Value}"))}]"
            : "[none]";
}
