namespace Ironvale.Online;

/// <summary>Starts every kind of game for this device's player, and brings the player back to the menus.</summary>
public sealed partial class LobbyManager : PersistentSingleton<LobbyManager>
{
    /// <summary>The scene with the menus.</summary>
    public const string lobbyScene = "LobbyScene";
}
