using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Players;

/// <summary>A device's connection to the players' service on the master server.</summary>
internal sealed class PlayersSession(IPeer peer, string address)
{
    public IPeer Peer => peer;

    public Visitor Visitor { get; } = new() { Address = address };

    /// <summary>Null until device and master server have agreed on a key.</summary>
    public SecretLine? Line { get; set; }

    /// <summary>The parts of the present request.</summary>
    public Parts Request { get; } = new();

    /// <summary>The parts of the last answer that the device hasn't fetched yet.</summary>
    public Queue<byte[]> Answer { get; set; } = [];

    /// <summary>The bytes that this connection needs for both.</summary>
    public long Held { get; set; }

    /// <summary>The player under whom the module lists this connection.</summary>
    public GamesUser? Listed { get; set; }
}
