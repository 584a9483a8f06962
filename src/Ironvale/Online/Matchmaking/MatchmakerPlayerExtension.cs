using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Matchmaking;

/// <summary>The master's record of a player who wants a quick match. It stays with the connection.</summary>
public sealed class MatchmakerPlayerExtension(IPeer peer)
{
    public const int None = -1;

    // Clients send fewer. Each region makes the player wait in another group, which costs the master memory.
    private const int k_MostRegions = 16;

    public IPeer peer { get; } = peer;

    public Dictionary<string, string> matchProperts { get; private set; } = [];

    /// <summary>Game time since which the player waits.</summary>
    public double time { get; set; }

    public float eloLevel { get; private set; }

    public string groupId { get; private set; } = "";

    public ushort playesInGroup { get; private set; }

    public ushort playersPerMatch { get; private set; }

    /// <summary><see cref="None"/> while the player waits.</summary>
    public int roomID { get; set; } = None;

    /// <summary><see cref="None"/> while the player waits.</summary>
    public int spawnId { get; set; } = None;

    /// <summary>Why the last attempt brought no game server, in the master's own words; empty without such a reason.</summary>
    public string refusal { get; set; } = "";

    /// <summary>Where the player would like to play, the best region first.</summary>
    public IReadOnlyList<string> Regions { get; private set; } = [];

    /// <summary>What the match must be like, wherever it is.</summary>
    public string Wish { get; private set; } = "";

    /// <summary>The groups in which the player waits, one for each region. All of a group want exactly the same.</summary>
    public IReadOnlyList<string> Keys { get; private set; } = [];

    public void Take(CustomMatchmakerStartGamePacket request)
    {
        time = Clock.GameTime;
        eloLevel = request.eloLevel;
        groupId = request.groupId;
        playesInGroup = request.playesInGroup;
        playersPerMatch = request.playersPerMatch;
        matchProperts = request.matchProperts;
        refusal = "";
        Regions = [.. matchProperts.GetValueOrDefault(SvmDictKeys.Region, "").Split(';').Distinct().Take(k_MostRegions)];
        Wish = MakeKey("");
        Keys = [.. Regions.Select(MakeKey)];
    }

    private string MakeKey(string region) =>
        $"{playersPerMatch}{new Dictionary<string, string>(matchProperts) { [SvmDictKeys.Region] = region }.ToReadableString()}";
}
