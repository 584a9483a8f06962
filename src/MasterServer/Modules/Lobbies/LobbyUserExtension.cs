namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>What the lobbies module keeps about a connection.</summary>
public sealed class LobbyUserExtension(IPeer peer)
{
    public IPeer Peer { get; } = peer;

    /// <summary>At most one at a time.</summary>
    public ILobby? CurrentLobby { get; set; }

    /// <summary>Those he made and nobody has entered, as far as he was asked last.</summary>
    internal List<ILobby> UnjoinedLobbies { get; } = [];
}
