using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Online.Regions;

/// <summary>
/// Information for operators about the running games, and about the spawners, which are the processes that start game servers.
/// The status page shows each field under the name that it has in this class.
/// </summary>
public sealed partial class MasterServerInfoPacket : SerializablePacket
{
    public Version version = new(0, 0);
    public List<Entry> entries = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(version.ToString());
        writer.Write(entries.Count);
        foreach (var entry in entries)
        {
            writer.Write(entry.Ip);
            writer.Write(entry.region);
            writer.Write(entry.continentCode);
            writer.Write(entry.freeSlots);
            writer.Write(entry.runningGameServer.Length);
            foreach (var game in entry.runningGameServer)
            {
                writer.Write(game.playesCount);
                writer.Write(game.roomId);
                writer.Write(game.gameMod);
                writer.Write(game.runningTime);
            }
        }
        // At the end of the packet, because older readers don't know these values and stop before them.
        foreach (var entry in entries)
            writer.Write(entry.maxSlots);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        version = Version.Parse(reader.ReadString());
        entries.Clear();
        for (var left = reader.ReadInt32(); left > 0; left--)
            entries.Add(ReadEntry(reader));
        if (reader.BaseStream.Position == reader.BaseStream.Length)
            return;
        foreach (var entry in entries)
            entry.maxSlots = reader.ReadUInt16();
    }

    private static Entry ReadEntry(EndianBinaryReader reader)
    {
        var entry = new Entry
        {
            Ip = reader.ReadString(),
            region = reader.ReadString(),
            continentCode = reader.ReadString(),
            freeSlots = reader.ReadUInt16(),
        };
        var games = new List<RunningGameServer>();
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            games.Add(new RunningGameServer
            {
                playesCount = reader.ReadUInt16(),
                roomId = reader.ReadInt32(),
                gameMod = reader.ReadByte(),
                runningTime = reader.ReadSingle(),
            });
        }
        entry.runningGameServer = [.. games];
        return entry;
    }
}
