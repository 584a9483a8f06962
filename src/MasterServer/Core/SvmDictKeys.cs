namespace Ironvale.MasterServer.Core;

/// <summary>The keys of the properties of rooms, spawned processes and lobbies.</summary>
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

    /// <summary>
    /// The value "true" makes a room public, although the key's text says the opposite. The text can't change, because
    /// other programs use it.
    /// </summary>
    public const string IsPublic = "svm.isPrivate";
    public const string Region = "svm.region";
}
