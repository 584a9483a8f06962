namespace Ironvale.MasterServer.Modules.Games;

/// <summary>The data with which a player can enter a room, a match on a game server. The token can be used once.</summary>
public class RoomAccessPacket : SerializablePacket
{
    public string Token { get; set; } = "";

    public string RoomIp { get; set; } = "";

    public int RoomPort { get; set; }

    public int RoomId { get; set; }

    /// <summary>The scene that the client must load before it connects.</summary>
    public string SceneName { get; set; } = "";

    public Dictionary<string, string>? Properties { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Token);
        writer.Write(RoomIp);
        writer.Write(RoomPort);
        writer.Write(RoomId);
        writer.Write(SceneName);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Token = reader.ReadString();
        RoomIp = reader.ReadString();
        RoomPort = reader.ReadInt32();
        RoomId = reader.ReadInt32();
        SceneName = reader.ReadString();
        Properties = reader.ReadDictionary();
    }

    /// <summary>A description for logs. It leaves out the token.</summary>
    public override string ToString() =>
        $"[RoomAccess: PublicAddress: {RoomIp}:{RoomPort}, RoomId: {RoomId}, Properties: {Properties.ToReadableString()}]";
}
