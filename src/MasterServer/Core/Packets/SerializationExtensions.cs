using System.Text;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The formats of packets inside packets, and of dictionaries of texts.</summary>
public static partial class SerializationExtensions
{
    /// <summary>
    /// The most entries of a dictionary in a message whose terms limit its texts. Each entry may cause work for many machines.
    /// </summary>
    public const int MostEntries = 100;

    /// <summary>The text in UTF-8, without its length.</summary>
    public static byte[] ToBytes(this string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>Writes the fields of a packet, without their length.</summary>
    public static void Write(this EndianBinaryWriter writer, ISerializablePacket packet) => packet.ToBinaryWriter(writer);

    public static T ReadPacket<T>(this EndianBinaryReader reader, T packet) where T : ISerializablePacket
    {
        packet.FromBinaryReader(reader);
        return packet;
    }

    /// <summary>
    /// Encodes a dictionary: the number of entries, followed by the keys and values. Null is encoded as an empty one.
    /// </summary>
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

    /// <summary>Reads entries, adds them to the dictionary and returns it. Existing values are replaced.</summary>
    public static Dictionary<string, string> FromBytes(
        this Dictionary<string, string> dictionary, byte[] data, int longestText = EndianBinaryReader.LongestPossibleText)
    {
        SerializablePacket.FromBytes(data, Serializer.Read(reader => dictionary.FromReader(reader)), longestText);
        return dictionary;
    }

    public static Dictionary<string, string> FromReader(this Dictionary<string, string> dictionary, EndianBinaryReader reader)
    {
        var count = reader.ReadInt32();
        if (count > MostEntries && reader.LongestText < EndianBinaryReader.LongestPossibleText)
            throw new InvalidDataException($"A dictionary can't have {count} entries here.");
        for (var left = count; left > 0; left--)
        {
            var key = reader.ReadString();
            dictionary[key] = reader.ReadString();
        }
        return dictionary;
    }

    /// <summary>Writes a dictionary inside a packet. It is preceded by its length in bytes, which is 0 for null.</summary>
    public static void WriteDictionary(this EndianBinaryWriter writer, Dictionary<string, string>? dictionary)
    {
        var bytes = dictionary is null ? [] : dictionary.ToBytes();
        writer.Write(bytes.Length);
        writer.Write(bytes);
    }

    public static void Write(this EndianBinaryWriter writer, Dictionary<string, string>? dictionary) =>
        writer.WriteDictionary(dictionary);

    /// <summary>Reads a dictionary inside a packet. It is empty if none was written.</summary>
    public static Dictionary<string, string> ReadDictionary(this EndianBinaryReader reader)
    {
        var length = reader.ReadInt32();
        return length < 1 ? [] : new Dictionary<string, string>().FromBytes(reader.ReadBytes(length), reader.LongestText);
    }

    /// <summary>The entries as text, for logs.</summary>
    public static string ToReadableString(this Dictionary<string, string>? dictionary) =>
        dictionary is { Count: > 0 }
            ? $"[{string.Join("; ", dictionary.Select(pair => $"{pair.Key} : {pair.Value}"))}]"
            : "[none]";
}
