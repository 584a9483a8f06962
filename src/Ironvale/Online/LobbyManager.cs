namespace Ironvale.Online;

public static class LobbyManager
{
    /// <summary>The scene with the menus.</summary>
    public const string lobbyScene = "LobbyScene";
}
