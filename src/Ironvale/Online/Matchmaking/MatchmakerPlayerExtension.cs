using System.Security.Cryptography;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Matchmaking;

/// <summary>The master server's data about a player who wants a quick match. It belongs to the player's connection.</summary>
public sealed class MatchmakerPlayerExtension(IPeer peer)
{
    public const int None = -1;

    // The greatest number of regions that are used; the game's clients send fewer. For each region the player waits in another
    // group, which uses the master server's memory.
    private const int k_MostRegions = 16;

    public IPeer peer { get; } = peer;

    public Dictionary<string, string> matchProperts { get; private set; } = [];

    /// <summary>The game time at which the player last started to wait.</summary>
    public double time { get; set; }

    public float eloLevel { get; private set; }

    public string groupId { get; private set; } = "";

    public ushort playesInGroup { get; private set; }

    public ushort playersPerMatch { get; private set; }

    /// <summary>
    /// The id of the task that starts the game server; <see cref="None"/> until the player is put into a match.
    /// </summary>
    public int spawnId { get; set; } = None;

    /// <summary>The reason why the last attempt to start a match for the player failed; otherwise empty.</summary>
    public string refusal { get; set; } = "";

    /// <summary>The number of game servers that have failed to start since the player's request.</summary>
    public int failedStarts { get; set; }

    /// <summary>The player's preferred regions, the best one first.</summary>
    public IReadOnlyList<string> Regions { get; private set; } = [];

    /// <summary>
    /// Stands for everything that the player wants except the region. It is a short code, because a description can be long, and
    /// the master server keeps it for each region.
    /// </summary>
    public string Wish { get; private set; } = "";

    /// <summary>
    /// The keys of the groups in which the player waits, one for each region. All players of a group want exactly the same match.
    /// </summary>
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
        failedStarts = 0;
        Regions = [.. matchProperts.GetValueOrDefault(SvmDictKeys.Region, "").Split(';').Distinct().Take(k_MostRegions)];
        var description = new Dictionary<string, string>(matchProperts) { [SvmDictKeys.Region] = "" }.ToBytes();
        Wish = $"{playersPerMatch} {Convert.ToHexString(SHA256.HashData(description))}";
        Keys = [.. Regions.Select(region => $"{Wish} {region}")];
    }
}
