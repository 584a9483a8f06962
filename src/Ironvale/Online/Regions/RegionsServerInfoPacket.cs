/*
 * Turns the region list and the version into bytes and back; both methods must keep the same field
 * order, because nothing in the data marks the fields.
 */
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Online.Regions;

/// <summary>The regions that a master server knows, and the version of the game that it expects.</summary>
public sealed class RegionsServerInfoPacket : SerializablePacket
{
    public List<regionEntry> entries = [];
    /// <summary>
    /// Version.Parse needs at least two parts, so an unset version, written as "0.0", can still be
    /// read.
    /// </summary>
    public Version version = new(0, 0);

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(entries.Count);
        foreach (var entry in entries)
        {
            writer.Write(entry.Ip);
            writer.Write(entry.Region);
            writer.Write(entry.continentCode);
        }
        writer.Write(version.ToString());
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        entries.Clear();
        // Arguments are evaluated from left to right, which matches the written order; a count of
        // zero or less adds no entry.
        for (var left = reader.ReadInt32(); left > 0; left--)
            entries.Add(new regionEntry(reader.ReadString(), reader.ReadString(), reader.ReadString()));
        version = Version.Parse(reader.ReadString());
    }
}
