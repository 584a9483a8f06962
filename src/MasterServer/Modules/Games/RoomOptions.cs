namespace Ironvale.MasterServer.Modules.Games;

/// <summary>A game server's description of its room for the master server.</summary>
public class RoomOptions : SerializablePacket
{
    public string Name { get; set; } = "Unnamed";

    /// <summary>The address to which players connect.</summary>
    public string RoomIp { get; set; } = "";

    public int RoomPort { get; set; } = -1;

    /// <summary>Whether the room is in the public list of games.</summary>
    public bool IsPublic { get; set; }

    /// <summary>The largest number of players; 0 for no limit.</summary>
    public int MaxPlayers { get; set; }

    /// <summary>The password; empty for none.</summary>
    public string Password { get; set; } = "";

    /// <summary>Seconds within which an admitted player must connect with the token from the master server.</summary>
    public float AccessTimeoutPeriod { get; set; } = 10;

    /// <summary>
    /// Whether players can request access themselves. If false, they can enter only through a lobby or a quick match.
    /// </summary>
    public bool AllowUsersRequestAccess { get; set; } = true;

    public Dictionary<string, string>? Properties { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Name);
        writer.Write(RoomIp);
        writer.Write(RoomPort);
        writer.Write(IsPublic);
        writer.Write(MaxPlayers);
        writer.Write(Password);
        writer.Write(AccessTimeoutPeriod);
        writer.Write(AllowUsersRequestAccess);
        writer.WriteDictionary(Properties);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        Name = reader.ReadString();
        RoomIp = reader.ReadString();
        RoomPort = reader.ReadInt32();
        IsPublic = reader.ReadBoolean();
        MaxPlayers = reader.ReadInt32();
        Password = reader.ReadString();
        AccessTimeoutPeriod = reader.ReadSingle();
        AllowUsersRequestAccess = reader.ReadBoolean();
        Properties = reader.ReadDictionary();
    }
}
