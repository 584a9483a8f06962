namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Describes a control that sets a property of a lobby. If the lobby has a game master, only that member can change the value.
/// </summary>
public class LobbyPropertyData : SerializablePacket
{
    public byte Type { get; set; }

    public string Label { get; set; } = "";

    public string PropertyKey { get; set; } = "";

    public List<string> Options { get; set; } = [];

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Type);
        writer.Write(Label);
        writer.Write(PropertyKey);
        writer.Write(Options.Count);
        foreach (var option in Options)
            writer.Write(option);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Type = reader.ReadByte();
        Label = reader.ReadString();
        PropertyKey = reader.ReadString();
        Options = [];
        for (var left = reader.ReadInt32(); left > 0; left--)
            Options.Add(reader.ReadString());
    }
}
