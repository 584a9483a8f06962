namespace Ironvale.Engine.Multiplayer;

public sealed partial class NetConnection
{
    private readonly List<NetPlayer> players = [];
    private readonly HashSet<NetObject> owned = [];

    /// <summary>
    /// The players on the client's device, each with the object that the player controls. Known to both the client and the
    /// server.
    /// </summary>
    public IReadOnlyList<NetPlayer> Players => players;

    /// <summary>
    /// All objects that the client owns, including those of its players. Known to both the client and the server.
    /// </summary>
    public IReadOnlyCollection<NetObject> Owned => owned;

    /// <summary>Whether the client owns the object with this id.</summary>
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
