namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The data of the lobbies module about a connection.</summary>
public sealed class LobbyUserExtension(IPeer peer)
{
    public IPeer Peer { get; } = peer;

    /// <summary>The lobby that the player has joined, or null.</summary>
    public ILobby? CurrentLobby { get; set; }
}
