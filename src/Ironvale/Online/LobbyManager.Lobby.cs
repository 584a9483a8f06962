using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>The player's lobby, from joining it to entering its game.</summary>
public sealed partial class LobbyManager
{
    private const LobbyState k_NoState = (LobbyState)(-1);

    // The seconds for which a message names the lobby's first member to a player who joins its running match.
    private const float k_secondsOfHost = 4;

    private JoinedLobby? m_JoinedLobby;

    // Whether the player left a running match, or lost the connection to the master server during it, so that there is no way
    // back to the lobby.
    private bool m_isLobbyLost;

    private LobbyState m_lastState = k_NoState;
    private string m_msgLobbyStatus = "";

    /// <summary>Raised with the key and value of a lobby property that has changed.</summary>
    public event Action<string, string>? onPropertyLobbyChanged;

    /// <summary>
    /// Whether this device's player is the master of the lobby, the member who may start its game. The lobbies of this game have
    /// no master.
    /// </summary>
    public bool isHostMaster => m_JoinedLobby is { } lobby && lobby.Data.GameMaster == lobby.Data.CurrentUserUsername;

    /// <summary>The lobby's state; <see cref="LobbyState.Preparations"/> without a lobby.</summary>
    public LobbyState lobbyState => m_JoinedLobby?.State ?? LobbyState.Preparations;

    /// <summary>The value of a lobby property; null if there is none.</summary>
    public string? GetLobbyProperty(string key) => m_JoinedLobby?.Properties.GetValueOrDefault(key);

    /// <param name="key">The property's key.</param>
    /// <param name="value">Its new value.</param>
    /// <param name="callback">Called with the master server's answer.</param>
    public void SetLobbyProperty(string key, string value, SuccessCallback? callback = null) =>
        m_JoinedLobby?.SetLobbyProperty(key, value, callback);

    public void SetLobbyProperties(Dictionary<string, string> properties) =>
        m_JoinedLobby?.SetLobbyProperties(properties, static (_, _) => { });

    /// <summary>Sets the properties that the other members see of this device's player.</summary>
    public void SetMyProperties(Dictionary<string, string> properties) =>
        m_JoinedLobby?.SetMyProperties(properties, static (_, _) => { });

    public void SetUserReady(bool isReady) => SetUserReady(isReady, static (isSuccessful, error) =>
    {
        if (!isSuccessful)
            Logs.Error(error);
    });

    public void SetUserReady(bool isReady, SuccessCallback callback)
    {
        if (m_JoinedLobby is { } lobby)
            lobby.SetReadyStatus(isReady, callback);
        else
            callback(false, "");
    }

    /// <summary>Asks the master server whether the player is still in the lobby.</summary>
    public void LobbyIsValid(SuccessCallback callback)
    {
        if (m_JoinedLobby is { } lobby)
            lobby.SetMyProperty("fake", "0", callback);
        else
            callback(false, "");
    }

    public void tryStartRemoteServer() => m_JoinedLobby?.StartGame(static (isSuccessful, error) =>
    {
        if (!isSuccessful)
            Logs.Error($"Failed: {error}");
    });

    /// <summary>Enters the lobby's game.</summary>
    public void joinRemoteServer()
    {
        if (m_JoinedLobby is not { } lobby)
            return;
        var attempt = Begin(new Attempt(LeaveUnseenLobby));
        var isUnseen = IsLobbyUnseen;
        lobby.GetLobbyRoomAccess((access, error) =>
        {
            if (EnterGame(attempt, access, GameConsts.k_MatchmakerLobby, error) && isUnseen)
                TellWhoseGame();
        });
    }

    /// <summary>
    /// Whether the player is joining a running match. The lobby panel, which shows the members, doesn't open then.
    /// </summary>
    private static bool IsLobbyUnseen =>
        WindowsManager.Instance is { inGameScene: false, playNetworkLobbyPlayerPanel.Object.Active: false };

    /// <summary>Names the member who has been in the lobby longest, usually the one who opened it.</summary>
    private void TellWhoseGame()
    {
        if (users.Values.FirstOrDefault(static member => !member.isLocalPlayer) is { } host)
            WindowsManager.TellNews(Strings.GetValue("Online.Joins", Strings.NameOf(host.playerName)), k_secondsOfHost);
    }

    /// <summary>
    /// Leaves the lobby and shows the error to a player who was joining a running match. In other cases the lobby panel is open
    /// and shows the error.
    /// </summary>
    private void LeaveUnseenLobby(string error)
    {
        if (!IsLobbyUnseen)
            return;
        exitSvmLobby();
        WindowsManager.Instance!.DisplayErroMessage(error);
    }

    public void OnLobbyPropertyChanged(string property, string value)
    {
        if (property == SvmDictKeys.SceneName)
            TellOfMap(value);
        onPropertyLobbyChanged?.Invoke(property, value);
    }

    public void OnLobbyStatusTextChanged(string statusText)
    {
        // The lobby also sends this refusal when it opens again after a match. Then nothing has failed, so it isn't logged.
        if (m_lastState == LobbyState.StartingGameServer || statusText != Refusals.LobbyNotStarted)
            Log.Info($"OnLobbyStatusTextChanged:{statusText}");
        m_msgLobbyStatus = statusText;
    }

    /// <summary>Handles a message in the lobby's chat. Only messages with which the lobby reports an error are used.</summary>
    public void OnChatMessageReceived(LobbyChatPacket packet)
    {
        if (!packet.IsError)
            return;
        Log.Info($"OnChatMessageReceived:{packet.Message}");
        PostFailure(packet.Message);
    }

    public void OnLobbyStateChange(LobbyState state)
    {
        Log.Info($"OnLobbyStateChange:{state}");
        TimeEventManager.PostNotification(GameConsts.k_EVENT_LOBBY_STATE, state);
        if (state == LobbyState.GameInProgress)
            joinRemoteServer();
        else if (state == LobbyState.FailedToStart
            || (state == LobbyState.Preparations && m_lastState == LobbyState.StartingGameServer))
            PostFailure(m_msgLobbyStatus);
        // The last match may have been played on another map than the lobby's.
        if (state == LobbyState.Preparations && GetLobbyProperty(SvmDictKeys.SceneName) is { } scene)
            TellOfMap(scene);
        m_lastState = state;
    }

    /// <summary>Forgets the lobby that the player has left, and shows a menu.</summary>
    public void OnLobbyLeft()
    {
        Log.Info("OnLobbyLeft");
        m_lastState = k_NoState;
        ForgetLobby();
        RemoveAllMembers();
        ExitGameScene(m_StartScreen, callAbandon: true, endGame: false);
    }

    /// <summary>The text that tells the player why a game ended that the player hasn't left.</summary>
    /// <param name="isLost">Whether the server stopped answering, instead of ending the connection.</param>
    public static string WhyItEnded(bool isLost) => Strings.GetValue(
        GameSettings.Instance is not { currentMatchGame.Intranet: true } ? "Geral.ServerLost"
        : isLost ? "Geral.HostLost"
        : "Geral.HostLeft");

    private static void PostFailure(string error) =>
        TimeEventManager.PostNotification(
            GameConsts.k_EVENT_START_GAME, new ResultStartGame(false, GameConsts.k_MatchmakerLobby, error));

    private void Enter(JoinedLobby lobby, bool showPanel)
    {
        if (showPanel)
            WindowsManager.Instance?.ChangeToNetworkLobbyPlayerPanel(m_AddCurrentWindowToHistory, false);
        lobby.SetListener(this);
        OnLobbyStateChange(lobby.State);
    }

    /// <summary>Leaves a lobby that was joined only after the player had cancelled.</summary>
    private static void LeaveAtOnce(JoinedLobby? lobby)
    {
        if (lobby is not null && Svm.Connection.IsConnected)
            lobby.Leave();
    }

    /// <summary>Stops listening to the lobby.</summary>
    private void ForgetLobby()
    {
        Svm.Connection.Disconnected -= onConnectionDisconnected;
        m_JoinedLobby?.SetListener(null);
        m_JoinedLobby = null;
    }

    /// <summary>
    /// Called when the connection to the master server was lost. The player then leaves a lobby, but not a running match.
    /// </summary>
    private void onConnectionDisconnected()
    {
        if (WindowsManager.Instance is { inGameScene: true })
        {
            m_isLobbyLost = true;
        }
        else if (m_JoinedLobby is { HasLeft: false })
        {
            // A player who was joining a running match still sees the message box that waits for the match.
            WindowsManager.Instance?.CloseMessage(false);
            exitSvmLobby();
            WindowsManager.TellEnd(WhyItEnded(isLost: false));
        }
    }
}
