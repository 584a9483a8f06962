using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Online.Matchmaking;

/// <summary>The master's record of a player who wants a quick match. It stays with the connection.</summary>
public sealed class MatchmakerPlayerExtension(IPeer peer)
{
    public const int None = -1;

    // Nobody needs more, and each makes the player wait in another group.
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
        Keys = MakeKeys();
    }

    private List<string> MakeKeys()
    {
        var regions = matchProperts.GetValueOrDefault(SvmDictKeys.Region, "").Split(';');
        if (regions.Length < 2)
            return [$"{playersPerMatch}{matchProperts.ToReadableString()}"];
        var wish = new Dictionary<string, string>(matchProperts);
        var keys = new List<string>();
        foreach (var region in regions.Distinct().Take(k_MostRegions))
        {
            wish[SvmDictKeys.Region] = region;
            keys.Add($"{playersPerMatch}{wish.ToReadableString()}");
        }
        return keys;
    }
}
