namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The data of the lobbies module about a connection.</summary>
public sealed class LobbyUserExtension(IPeer peer)
{
    public IPeer Peer { get; } = peer;

    /// <summary>The lobby that the player has joined, or null.</summary>
    public ILobby? CurrentLobby { get; set; }

    /// <summary>
    /// The lobbies that the player has created and no player has joined. Those that were joined or closed meanwhile are removed
    /// only when the player creates another lobby.
    /// </summary>
    internal List<ILobby> UnjoinedLobbies { get; } = [];
}
