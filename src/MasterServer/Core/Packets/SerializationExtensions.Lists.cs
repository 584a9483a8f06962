/*
 * Each ToBytes hands WriteAll a lambda that writes one entry, and the matching FromBytes hands
 * ReadAll or Fill one that reads the same fields in the same order. WriteAll and ReadAll deal with
 * the 4-byte count and use Serializer to run the lambdas as a packet. Decoded entries are added to
 * the collection passed in, which isn't cleared first.
 */
namespace Ironvale.MasterServer.Core.Packets;

/// <summary>The formats of lists and dictionaries: the number of entries, followed by the entries.</summary>
public static partial class SerializationExtensions
{
    public static byte[] ToBytes(this List<string> list) => WriteAll(list, static (writer, text) => writer.Write(text));

    /// <summary>Reads texts, adds them to the list and returns it.</summary>
    public static List<string> FromBytes(this List<string> list, byte[] data) =>
        ReadAll(data, list, static reader => reader.ReadString());

    public static byte[] ToBytes<T>(this List<T> packets) where T : ISerializablePacket =>
        WriteAll(packets, static (writer, packet) => packet.ToBinaryWriter(writer));

    /// <summary>Reads packets and adds them to the list. <paramref name="factory"/> creates an object for each.</summary>
    public static List<T> FromBytes<T>(
        this List<T> packets, byte[] data, Func<T> factory, int longestText = EndianBinaryReader.LongestPossibleText)
        where T : ISerializablePacket =>
        ReadAll(data, packets, reader => reader.ReadPacket(factory()), longestText);

    /// <summary>
    /// A map with one pair takes 12 bytes: 4 for the count, 4 for the key and 4 for the value.
    /// </summary>
    public static byte[] ToBytes(this Dictionary<int, int> map) => WriteAll(map, static (writer, pair) =>
    {
        writer.Write(pair.Key);
        writer.Write(pair.Value);
    });

    public static Dictionary<int, int> FromBytes(this Dictionary<int, int> map, byte[] data) =>
        Fill(map, data, static reader => new(reader.ReadInt32(), reader.ReadInt32()));

    public static byte[] ToBytes(this Dictionary<string, int> map) => WriteAll(map, static (writer, pair) =>
    {
        writer.Write(pair.Key);
        writer.Write(pair.Value);
    });

    public static Dictionary<string, int> FromBytes(this Dictionary<string, int> map, byte[] data) =>
        Fill(map, data, static reader => new(reader.ReadString(), reader.ReadInt32()));

    public static byte[] ToBytes(this Dictionary<string, float> map) => WriteAll(map, static (writer, pair) =>
    {
        writer.Write(pair.Key);
        writer.Write(pair.Value);
    });

    public static Dictionary<string, float> FromBytes(this Dictionary<string, float> map, byte[] data) =>
        Fill(map, data, static reader => new(reader.ReadString(), reader.ReadSingle()));

    private static byte[] WriteAll<T>(ICollection<T> items, Action<EndianBinaryWriter, T> write) => Serializer.Write(writer =>
    {
        writer.Write(items.Count);
        foreach (var item in items)
            write(writer, item);
    }).ToBytes();

    private static List<T> ReadAll<T>(
        byte[] data, List<T> into, Func<EndianBinaryReader, T> read, int longestText = EndianBinaryReader.LongestPossibleText)
    {
        SerializablePacket.FromBytes(data, Serializer.Read(reader =>
        {
            // The count comes from the data, so no memory is reserved for it. If it promises more
            // texts or numbers than follow, the reader throws at the end of the data, and entries
            // read before that stay in the list. Zero or a negative count adds nothing.
            for (var left = reader.ReadInt32(); left > 0; left--)
                into.Add(read(reader));
        }), longestText);
        return into;
    }

    private static Dictionary<TKey, TValue> Fill<TKey, TValue>(
        Dictionary<TKey, TValue> map, byte[] data, Func<EndianBinaryReader, KeyValuePair<TKey, TValue>> read) where TKey : notnull
    {
        // Decodes into a temporary list first, so data that ends too early leaves the map
        // unchanged. The indexer replaces the value of a key that is already there, and of a
        // repeated key the last value wins, where Add would throw.
        foreach (var (key, value) in ReadAll(data, [], read))
            map[key] = value;
        return map;
    }
}
