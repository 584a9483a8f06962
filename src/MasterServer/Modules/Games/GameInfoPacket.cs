namespace Ironvale.MasterServer.Modules.Games;

/// <summary>An entry in the list of games that a player can join.</summary>
public class GameInfoPacket : SerializablePacket
{
    /// <summary>The game server's address and port, separated by a colon; ":-1" for a lobby without a game server.</summary>
    public string Address { get; set; } = "";

    /// <summary>The id of the room or lobby; <see cref="Type"/> tells which.</summary>
    public int Id { get; set; }

    public GameInfoType Type { get; set; }

    public string Name { get; set; } = "";

    public bool IsPasswordProtected { get; set; }

    public int MaxPlayers { get; set; }

    public int OnlinePlayers { get; set; }

    public Dictionary<string, string>? Properties { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Address);
        writer.Write(Id);
        writer.Write((int)Type);
        writer.Write(Name);
        writer.Write(IsPasswordProtected);
        writer.Write(MaxPlayers);
        writer.Write(OnlinePlayers);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Address = reader.ReadString();
        Id = reader.ReadInt32();
        Type = (GameInfoType)reader.ReadInt32();
        Name = reader.ReadString();
        IsPasswordProtected = reader.ReadBoolean();
        MaxPlayers = reader.ReadInt32();
        OnlinePlayers = reader.ReadInt32();
        Properties = reader.ReadDictionary();
    }

    public override string ToString() =>
        $"[GameInfo: id: {Id}, address: {Address}, players: {OnlinePlayers}/{MaxPlayers}, type: {Type}]";
}
