namespace Ironvale.MasterServer.Core;

/// <summary>Keys that rooms, spawned processes and lobbies share in their properties.</summary>
public static class SvmDictKeys
{
    public const string MaxPlayers = "svm.maxPlayers";
    public const string RoomName = "svm.roomName";
    public const string MapName = "svm.mapName";
    public const string SceneName = "svm.sceneName";
    public const string RoomId = "svm.roomId";
    public const string RoomPassword = "svm.roomPsw";
    public const string ExecutablePath = "svm.exePath";
    public const string LobbyFactoryId = "svm.lobbyFactory";
    public const string LobbyName = "svm.lobbyName";
    public const string LobbyTeam = "svm.lobbyTeam";

    /// <summary>"true" under this key makes a room public, whatever the key's text says.</summary>
    public const string IsPublic = "svm.isPrivate";
    public const string Region = "svm.region";
}
