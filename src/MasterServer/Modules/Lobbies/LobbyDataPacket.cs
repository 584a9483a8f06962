namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>All data that a client needs to show a lobby. Later changes are sent separately.</summary>
public class LobbyDataPacket : SerializablePacket
{
    public LobbyState LobbyState { get; set; }

    /// <summary>The kind of lobby: the id of the factory with which the master server created it.</summary>
    public string LobbyType { get; set; } = "";

    /// <summary>
    /// The lobby's last status text. The server sends it separately whenever it changes, so it is empty until the first change
    /// after the player has joined.
    /// </summary>
    public string StatusText { get; set; } = "";

    public string GameMaster { get; set; } = "";

    /// <summary>The username of the player who receives the packet on joining the lobby; otherwise empty.</summary>
    public string CurrentUserUsername { get; set; } = "";

    public int LobbyId { get; set; }

    public string LobbyName { get; set; } = "";

    public Dictionary<string, string> LobbyProperties { get; set; } = [];

    public int MaxPlayers { get; set; }

    public byte[]? AdditionalData { get; set; }

    /// <summary>The members by username.</summary>
    public Dictionary<string, LobbyMemberData> Players { get; } = [];

    /// <summary>The teams by name.</summary>
    public Dictionary<string, LobbyTeamData> Teams { get; } = [];

    public List<LobbyPropertyData> Controls { get; set; } = [];

    public bool EnableManualStart { get; set; }

    public bool EnableReadySystem { get; set; }

    public bool EnableTeamSwitching { get; set; }

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write((int)LobbyState);
        writer.Write(LobbyType);
        writer.Write(StatusText);
        writer.Write(GameMaster);
        writer.Write(CurrentUserUsername);
        writer.Write(LobbyId);
        writer.Write(LobbyName);
        writer.WriteDictionary(LobbyProperties);
        writer.Write(MaxPlayers);
        writer.Write(AdditionalData?.Length ?? 0);
        writer.Write(AdditionalData ?? []);
        WriteTable(writer, Players);
        WriteTable(writer, Teams);
        writer.Write(Controls.Count);
        foreach (var control in Controls)
            writer.Write(control);
        writer.Write(EnableManualStart);
        writer.Write(EnableReadySystem);
        writer.Write(EnableTeamSwitching);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        LobbyState = (LobbyState)reader.ReadInt32();
        LobbyType = reader.ReadString();
        StatusText = reader.ReadString();
        GameMaster = reader.ReadString();
        CurrentUserUsername = reader.ReadString();
        LobbyId = reader.ReadInt32();
        LobbyName = reader.ReadString();
        LobbyProperties = reader.ReadDictionary();
        MaxPlayers = reader.ReadInt32();
        AdditionalData = reader.ReadBytes(reader.ReadInt32());
        ReadTable(reader, Players, CreateLobbyMemberData);
        ReadTable(reader, Teams, CreateTeamData);
        Controls = [];
        for (var left = reader.ReadInt32(); left > 0; left--)
            Controls.Add(reader.ReadPacket(new LobbyPropertyData()));
        EnableManualStart = reader.ReadBoolean();
        EnableReadySystem = reader.ReadBoolean();
        EnableTeamSwitching = reader.ReadBoolean();
    }

    protected virtual LobbyMemberData CreateLobbyMemberData() => new();

    protected virtual LobbyTeamData CreateTeamData() => new();

    private static void WriteTable<T>(EndianBinaryWriter writer, Dictionary<string, T> table) where T : ISerializablePacket
    {
        writer.Write(table.Count);
        foreach (var (key, packet) in table)
        {
            writer.Write(key);
            writer.Write(packet);
        }
    }

    private static void ReadTable<T>(
        EndianBinaryReader reader, Dictionary<string, T> table, Func<T> create) where T : ISerializablePacket
    {
        table.Clear();
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var key = reader.ReadString();
            table[key] = reader.ReadPacket(create());
        }
    }
}
