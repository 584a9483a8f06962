using System.Globalization;

namespace Ironvale.Profile.Saving;

/// <summary>
/// The format in which entries of a ledger travel to the master server and stay there. It needs about forty bytes for an entry,
/// a sixth of its JSON, so that the ledger of many years is small. Each begins with its length, so that older versions of the game
/// can skip what a newer one has added at the end.
/// </summary>
public static class LedgerFormat
{
    // What an entry consists of. Most have neither boxes nor boosters.
    [Flags]
    private enum Parts : byte
    {
        None = 0,

        /// <summary>The id begins with a GUID, which is written as 16 bytes.</summary>
        Guid = 1,

        /// <summary>The time is in the usual format, and written as seconds.</summary>
        Seconds = 2,
        Boxes = 4,
        Booster = 8,
    }

    private const int GuidLength = 36;

    private static readonly DateTime Beginning = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static byte[] Write(IEnumerable<Transactions> entries)
    {
        var (all, one) = (new MemoryStream(), new MemoryStream());
        using var ends = new BinaryWriter(all);
        using var writer = new BinaryWriter(one);
        foreach (var entry in entries)
        {
            one.SetLength(0);
            Write(writer, entry);
            ends.Write7BitEncodedInt((int)one.Length);
            one.WriteTo(all);
        }
        return all.ToArray();
    }

    public static List<Transactions> Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var entries = new List<Transactions>();
        while (reader.BaseStream.Position < bytes.Length)
        {
            var end = reader.Read7BitEncodedInt() + reader.BaseStream.Position;
            entries.Add(Read(reader));
            reader.BaseStream.Position = end;
        }
        return entries;
    }

    private static void Write(BinaryWriter writer, Transactions entry)
    {
        var id = entry.transactionID;
        var hasGuid = Guid.TryParseExact(id.AsSpan(0, Math.Min(id.Length, GuidLength)), "D", out var guid)
            && id.StartsWith(guid.ToString(), StringComparison.Ordinal);
        var seconds = ReadTime(entry.dateTime);
        var hasBoxes = (entry.woodBox, entry.ironBox, entry.steelBox) != (0, 0, 0);
        writer.Write((byte)((hasGuid ? Parts.Guid : 0) | (seconds is not null ? Parts.Seconds : 0)
            | (hasBoxes ? Parts.Boxes : 0) | (entry.booster is not null ? Parts.Booster : 0)));
        if (hasGuid)
            writer.Write(guid.ToByteArray());
        writer.Write(hasGuid ? id[GuidLength..] : id);
        if (seconds is { } time)
            writer.Write7BitEncodedInt64(time);
        else
            writer.Write(entry.dateTime);
        writer.Write(entry.source);
        WriteSigned(writer, entry.coins);
        writer.Write7BitEncodedInt64(entry.score);
        if (hasBoxes)
        {
            WriteSigned(writer, entry.woodBox);
            WriteSigned(writer, entry.ironBox);
            WriteSigned(writer, entry.steelBox);
        }
        if (entry.booster is null)
            return;
        writer.Write(entry.booster);
        WriteSigned(writer, entry.boosterCount);
    }

    private static Transactions Read(BinaryReader reader)
    {
        var parts = (Parts)reader.ReadByte();
        var guid = parts.HasFlag(Parts.Guid) ? new Guid(reader.ReadBytes(16)).ToString() : "";
        var entry = new Transactions
        {
            transactionID = guid + reader.ReadString(),
            dateTime = parts.HasFlag(Parts.Seconds)
                ? WriteTime(Beginning.AddSeconds(reader.Read7BitEncodedInt64()))
                : reader.ReadString(),
            source = reader.ReadString(),
            coins = ReadSigned(reader),
            score = (uint)reader.Read7BitEncodedInt64(),
        };
        if (parts.HasFlag(Parts.Boxes))
            entry = entry with { woodBox = ReadSigned(reader), ironBox = ReadSigned(reader), steelBox = ReadSigned(reader) };
        return parts.HasFlag(Parts.Booster)
            ? entry with { booster = reader.ReadString(), boosterCount = ReadSigned(reader) }
            : entry;
    }

    /// <summary>The seconds since <see cref="Beginning"/>; null if the text is in another format.</summary>
    private static long? ReadTime(string text) =>
        DateTime.TryParseExact(
            text, Strings.DateFormatXML, CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time)
            && time >= Beginning && WriteTime(time) == text
            ? (long)(time - Beginning).TotalSeconds
            : null;

    private static string WriteTime(DateTime time) => time.ToString(Strings.DateFormatXML, CultureInfo.InvariantCulture);

    // The lowest bit is the sign, so that small negative numbers are short too.
    private static void WriteSigned(BinaryWriter writer, int number) =>
        writer.Write7BitEncodedInt((number << 1) ^ (number >> 31));

    private static int ReadSigned(BinaryReader reader)
    {
        var number = (uint)reader.Read7BitEncodedInt();
        return (int)(number >> 1) ^ -(int)(number & 1);
    }
}
