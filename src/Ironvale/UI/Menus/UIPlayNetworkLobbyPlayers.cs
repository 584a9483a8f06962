namespace Ironvale.UI.Menus;

/// <summary>
/// The place of the panel where the members of a lobby get ready. It is told who comes and goes; there is nothing to see yet.
/// </summary>
public sealed class UIPlayNetworkLobbyPlayers : Singleton<UIPlayNetworkLobbyPlayers>
{
    /// <summary>Called for each new member, with the entry that the panel has made for it.</summary>
    public void AddPlayer(LobbyUserEntry player) { }

    /// <summary>Called when a member has left; the entry is destroyed afterwards.</summary>
    public void RemovePlayer(LobbyUserEntry player) { }
}
