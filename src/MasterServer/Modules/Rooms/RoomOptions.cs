namespace Ironvale.MasterServer.Modules.Rooms;

/// <summary>What a game server tells the master about its room.</summary>
public class RoomOptions : SerializablePacket
{
    public string Name { get; set; } = "Unnamed";

    /// <summary>Where players connect to.</summary>
    public string RoomIp { get; set; } = "";

    public int RoomPort { get; set; } = -1;

    /// <summary>Whether the room appears in the list of games.</summary>
    public bool IsPublic { get; set; }

    /// <summary>0 means no limit.</summary>
    public int MaxPlayers { get; set; }

    /// <summary>Empty means none.</summary>
    public string Password { get; set; } = "";

    /// <summary>Seconds within which a player must enter with his token.</summary>
    public float AccessTimeoutPeriod { get; set; } = 10;

    /// <summary>Whether players may ask for access themselves; otherwise only a lobby or the matchmaker lets them in.</summary>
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
