using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>
/// Describes one match. Its bytes are sent between players' devices, the master server and game servers, often as Base64 text, so
/// their layout must not change. New fields are added at the end.
/// </summary>
public partial record struct MatchGame
{
    private const byte k_vestion = 3;

    /// <summary>The id of the room or lobby where the match is listed.</summary>
    public ulong _networkId;

    public bool IsExclusiverServer;

    /// <summary>The rank that players need; 0 or less for none.</summary>
    public int Patent;

    public int CurrentSize;

    /// <summary>Whether the match is marked as needing a password. A fixed name that nothing uses.</summary>
    public bool IsPrivate;

    public int MaxSize;
    public string Name;
    public string Scene;

    /// <summary>Whether the match is on the local network, with the master server on the host's device.</summary>
    public bool Intranet;

    /// <summary>The address of the master server of a match on the local network.</summary>
    public string NetworkAddress;

    /// <summary>The port of the master server of a match on the local network; 0 if it isn't known.</summary>
    public int Port;

    /// <summary>The index of the mode in <see cref="GameSettings.modeList"/>.</summary>
    public int ModeIndex;

    /// <summary>The version of the layout.</summary>
    public byte version;

    /// <summary>
    /// Identifies the match in the logs and statistics of all devices and servers; all zero until it is assigned.
    /// </summary>
    public Guid MatchID;

    /// <summary>1 for a room, whose players the master server admits one by one; 0 for a lobby.</summary>
    public byte tag;

    /// <summary>Whether this is a game on the local network, and its host has just reported the game's end.</summary>
    public readonly bool HasEnded => Intranet && CurrentSize == 0;

    /// <summary>
    /// Whether both describe the same game. On the local network one address can have several. In a master server's list only its
    /// own numbers count, since strangers write the rest.
    /// </summary>
    public readonly bool IsSame(MatchGame other) => Intranet == other.Intranet && (Intranet
        ? (NetworkAddress, Port, MatchID) == (other.NetworkAddress, other.Port, other.MatchID)
        : (_networkId, tag) == (other._networkId, other.tag));

    public static MatchGame Create(bool newMatchId = false) => new()
    {
        Name = "",
        Scene = "",
        NetworkAddress = "",
        version = k_vestion,
        MatchID = newMatchId ? Guid.NewGuid() : Guid.Empty,
    };

    public readonly byte[] Serialize()
    {
        var writer = new NetWriter();
        writer.Write(IsExclusiverServer);
        writer.Write(Patent);
        writer.Write(CurrentSize);
        writer.Write(IsPrivate);
        writer.Write(MaxSize);
        writer.Write(Name);
        writer.Write(Scene);
        writer.Write(Intranet);
        writer.Write(NetworkAddress);
        writer.Write(Port);
        writer.Write(ModeIndex);
        writer.Write(version);
        writer.Write(_networkId);
        writer.WriteCounted(MatchID.ToByteArray());
        writer.Write(tag);
        return writer.ToArray();
    }

    /// <summary>Reads a description. Throws a <see cref="MalformedMessageException"/> if the bytes are invalid.</summary>
    public static MatchGame Deserialize(byte[] bytes)
    {
        var reader = new NetReader(bytes);
        var match = new MatchGame
        {
            IsExclusiverServer = reader.ReadBool(),
            Patent = reader.ReadInt(),
            CurrentSize = reader.ReadInt(),
            IsPrivate = reader.ReadBool(),
            MaxSize = reader.ReadInt(),
            Name = reader.ReadText(),
            Scene = reader.ReadText(),
            Intranet = reader.ReadBool(),
            NetworkAddress = reader.ReadText(),
            Port = reader.ReadInt(),
            ModeIndex = reader.ReadInt(),
        };
        if (reader.BytesLeft > 0)
        {
            match.version = reader.ReadByte();
            match._networkId = reader.ReadULong();
            var id = reader.ReadCounted();
            match.MatchID = id.Length == 16 ? new Guid(id) : throw new MalformedMessageException("a match id has 16 bytes");
        }
        if (reader.BytesLeft > 0)
            match.tag = reader.ReadByte();
        return match;
    }

    public readonly string SerializeB64() => Convert.ToBase64String(Serialize());

    /// <summary>
    /// Reads a description from text. Throws a <see cref="FormatException"/> if it isn't Base64, and a
    /// <see cref="MalformedMessageException"/> if its bytes are invalid.
    /// </summary>
    public static MatchGame DeserializeB64(string text) => Deserialize(Convert.FromBase64String(text));
}
