namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Notified about changes of a lobby that the player has joined. <see cref="JoinedLobby"/> is updated before each call.
/// </summary>
public interface ILobbyListener
{
    void Initialize(JoinedLobby lobby);

    void OnMemberPropertyChanged(LobbyMemberData member, string property, string value);

    void OnMemberJoined(LobbyMemberData member);

    void OnMemberLeft(LobbyMemberData member);

    void OnLobbyLeft();

    void OnChatMessageReceived(LobbyChatPacket packet);

    void OnLobbyPropertyChanged(string property, string value);

    void OnMasterChanged(string masterUsername);

    void OnMemberReadyStatusChanged(LobbyMemberData member, bool isReady);

    void OnMemberTeamChanged(LobbyMemberData member, LobbyTeamData team);

    void OnLobbyStatusTextChanged(string statusText);

    void OnLobbyStateChange(LobbyState state);
}
