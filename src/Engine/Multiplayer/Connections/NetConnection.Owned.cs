namespace Ironvale.Engine.Multiplayer;

public sealed partial class NetConnection
{
    private readonly List<NetPlayer> players = [];
    private readonly HashSet<NetObject> owned = [];

    /// <summary>The client's local players and their objects; known at both ends.</summary>
    public IReadOnlyList<NetPlayer> Players => players;

    /// <summary>What the client owns, its players' objects among them; known at both ends.</summary>
    public IReadOnlyCollection<NetObject> Owned => owned;

    /// <summary>Whether the client may speak for that object.</summary>
    public bool Owns(uint netId)
    {
        foreach (var one in owned)
        {
            if (one.NetId == netId)
                return true;
        }
        return false;
    }

    public NetPlayer? Player(short id)
    {
        foreach (var player in players)
        {
            if (player.Id == id)
                return player;
        }
        return null;
    }

    internal void Add(NetPlayer player)
    {
        players.Add(player);
        owned.Add(player.Object);
    }

    internal void Add(NetObject one) => owned.Add(one);

    internal void Remove(NetObject one)
    {
        owned.Remove(one);
        players.RemoveAll(player => player.Object == one);
    }
}
