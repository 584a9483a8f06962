using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>The lobby that the player is in, from entering it to the way into its game.</summary>
public sealed partial class LobbyManager
{
    private const LobbyState k_NoState = (LobbyState)(-1);
    private const string k_FailedStart = "Failed to start server";

    private JoinedLobby? m_JoinedLobby;

    // During a match the player gave up or the connection to the master ended: there is no way back.
    private bool m_isLobbyLost;

    private LobbyState m_lastState = k_NoState;
    private string m_msgLobbyStatus = "";

    /// <summary>Key and value of what has changed for all members.</summary>
    public event Action<string, string>? onPropertyLobbyChanged;

    /// <summary>Whether this device's player leads the lobby.</summary>
    public bool isHostMaster => m_JoinedLobby is { } lobby && lobby.Data.GameMaster == lobby.Data.CurrentUserUsername;

    /// <summary><see cref="LobbyState.Preparations"/> without a lobby.</summary>
    public LobbyState lobbyState => m_JoinedLobby?.State ?? LobbyState.Preparations;

    /// <summary>What the members of the lobby have agreed on; null without one.</summary>
    public string? GetLobbyProperty(string key) => m_JoinedLobby?.Properties.GetValueOrDefault(key);

    /// <param name="key">What changes for all members.</param>
    /// <param name="value">Its new value.</param>
    /// <param name="callback">Hears the master's answer, which follows what it tells all members.</param>
    public void SetLobbyProperty(string key, string value, SuccessCallback? callback = null) =>
        m_JoinedLobby?.SetLobbyProperty(key, value, callback);

    public void SetLobbyProperties(Dictionary<string, string> properties) =>
        m_JoinedLobby?.SetLobbyProperties(properties, static (_, _) => { });

    /// <summary>What the other members see of this device's player.</summary>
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

    /// <summary>Asks the master whether the player is still in the lobby.</summary>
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
        m_wantsIn = true;
        m_JoinedLobby?.GetLobbyRoomAccess(
            (access, error) => EnterGame(access, GameConsts.k_MatchmakerLobby, error, LeaveUnseenLobby));
    }

    /// <summary>Tells a player who was joining a running match: the lobby panel, which usually does, isn't open then.</summary>
    private void LeaveUnseenLobby(string error)
    {
        if (WindowsManager.Instance is not { inGameScene: false, playNetworkLobbyPlayerPanel.Object.Active: false } windows)
            return;
        windows.CloseMessage(false);
        exitSvmLobby();
        windows.DisplayErroMessage(error);
    }

    public void OnLobbyPropertyChanged(string property, string value)
    {
        if (property == SvmDictKeys.SceneName)
            TellOfMap(value);
        onPropertyLobbyChanged?.Invoke(property, value);
    }

    public void OnLobbyStatusTextChanged(string statusText)
    {
        // A lobby that opens again after a match says the same as after a failed start.
        if (m_lastState == LobbyState.StartingGameServer || statusText != k_FailedStart)
            Log.Info($"OnLobbyStatusTextChanged:{statusText}");
        m_msgLobbyStatus = statusText;
    }

    /// <summary>Only the lobby's own complaints matter here.</summary>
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
        // The match before may have been on any map.
        if (state == LobbyState.Preparations && GetLobbyProperty(SvmDictKeys.SceneName) is { } scene)
            TellOfMap(scene);
        m_lastState = state;
    }

    /// <summary>The player is out of the lobby, for whatever reason.</summary>
    public void OnLobbyLeft()
    {
        Log.Info("OnLobbyLeft");
        m_lastState = k_NoState;
        ForgetLobby();
        RemoveAllMembers();
        ExitGameScene(m_StartScreen, callAbandon: true, endGame: false);
    }

    /// <summary>Tells the player why a game has ended that the player hasn't left.</summary>
    /// <param name="isLost">Whether its server just doesn't answer any more, instead of having said goodbye.</param>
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

    /// <summary>Leaves a lobby whose answer came after the player had cancelled.</summary>
    private static void LeaveAtOnce(JoinedLobby? lobby)
    {
        if (lobby is not null && Svm.Connection.IsConnected)
            lobby.Leave();
    }

    /// <summary>Whatever the master still says of it is of no interest any more.</summary>
    private void ForgetLobby()
    {
        Svm.Connection.Disconnected -= onConnectionDisconnected;
        m_JoinedLobby?.SetListener(null);
        m_JoinedLobby = null;
    }

    /// <summary>A match goes on without the master; a lobby doesn't.</summary>
    private void onConnectionDisconnected()
    {
        if (WindowsManager.Instance is { inGameScene: true })
        {
            m_isLobbyLost = true;
        }
        else if (m_JoinedLobby is { HasLeft: false })
        {
            // A player who was joining a running match would go on waiting.
            WindowsManager.Instance?.CloseMessage(false);
            exitSvmLobby();
            WindowsManager.Toast(WhyItEnded(isLost: false), 4, ignoreRepeat: true);
        }
    }
}
