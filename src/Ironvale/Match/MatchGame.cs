using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>
/// Describes one match. Its bytes travel between all kinds of processes, often as Base64 text, so their layout stays:
/// what a newer version adds follows at the end.
/// </summary>
public record struct MatchGame
{
    private const byte k_vestion = 3;

    /// <summary>The id of the room or lobby where the match is listed.</summary>
    public ulong _networkId;

    public bool IsExclusiverServer;

    /// <summary>The rank that players need; 0 or less for none.</summary>
    public int Patent;

    public int CurrentSize;

    /// <summary>Protected by a pass.</summary>
    public bool IsPrivate;

    public int MaxSize;
    public string Name;
    public string Scene;

    /// <summary>On the local network, with the master on the host's own device.</summary>
    public bool Intranet;

    /// <summary>Where the match's master can be reached.</summary>
    public string NetworkAddress;

    /// <summary>The master's port; 0 when not known.</summary>
    public int Port;

    /// <summary>Points into the list of modes.</summary>
    public int ModeIndex;

    /// <summary>Of the layout.</summary>
    public byte version;

    /// <summary>Ties logs and statistics of all peers together; all zero until it is assigned.</summary>
    public Guid MatchID;

    /// <summary>1 for a room, which is joined with an access; 0 for a lobby.</summary>
    public byte tag;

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

    /// <summary>Throws a <see cref="MalformedMessageException"/> for bytes that describe no match.</summary>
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
    /// What a room, a lobby or a game server's task says of its match; null when that is nothing, or nothing that can be read:
    /// players write it.
    /// </summary>
    public static MatchGame? Find(Dictionary<string, string>? properties)
    {
        if (properties?.TryGetValue(GameConsts.k_matchGameProp, out var text) != true)
            return null;
        try
        {
            return DeserializeB64(text!);
        }
        catch (Exception e) when (e is FormatException or MalformedMessageException)
        {
            Log.Warning($"A match's description can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Throws for a text that describes no match, a <see cref="FormatException"/> if it isn't even Base64.</summary>
    public static MatchGame DeserializeB64(string text) => Deserialize(Convert.FromBase64String(text));
}
