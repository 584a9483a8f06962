using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Online.Discovery;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Regions;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// Starts every kind of game for this device's player, alone or with others, and brings the player back to the menus.
/// </summary>
public sealed partial class LobbyManager : PersistentSingleton<LobbyManager>
{
    /// <summary>The name of the scene with the menus.</summary>
    public const string lobbyScene = "LobbyScene";

    // The menu to which the player returns after the game and, if it has one, its lobby.
    private UiRect? m_StartScreen;

    // Whether the back button leads from the lobby to the menu where the game was found or opened.
    private bool m_AddCurrentWindowToHistory;

    private KVONetworkDiscovery? m_NetworkDiscovery;
    private RegionsServerInfoClient? m_RegionsServerInfoClient;
    private CustomMatchmakerClient? m_SvmCustomMatchmakerClient;
    private PlayerProfilesClient? m_PlayerProfilesClient;

    /// <summary>
    /// The template of the objects with which this device hosts a game on the local network, among them a master server.
    /// </summary>
    public Template? m_SelfHostObject { get; set; }

    /// <summary>Always false, because a game hosted on this device is treated like any other.</summary>
    public static bool gameHostMultiplayerInProcess => false;

    protected override void OnFirstFrame()
    {
        m_NetworkDiscovery = Object.Get<KVONetworkDiscovery>();
        if (m_NetworkDiscovery is not null)
            m_NetworkDiscovery.OnReceiverBoardcast += OnReceiverBoardcast;
        Scenes.Changed += OnSceneLoaded;
        TimeEventManager.addListener(GameConsts.k_EVENT_START_GAME, OnStartGame);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_END, eventGameEnd);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_PRE_ROUND_END, MatchReports.eventGameRoundEnd);
        Svm.Client.Rooms.FindFault = FindFault;
        Svm.Connection.AddConnectionListener(OnConnected);
        Svm.Connection.Disconnected += StopWaitingForMaster;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Scenes.Changed -= OnSceneLoaded;
        Svm.Connection.RemoveConnectionListener(OnConnected);
        Svm.Connection.Disconnected -= StopWaitingForMaster;
    }

    private void OnConnected()
    {
        MakeClients();
        // The last connection may have been lost before the master server listed its regions, so the client asks for them again.
        if (m_ratesRegions)
            startRateRegions();
    }

    /// <summary>
    /// Creates the objects that send requests to the master server. They don't exist before the first connection or request.
    /// </summary>
    private void MakeClients()
    {
        m_RegionsServerInfoClient ??= new RegionsServerInfoClient(Svm.Connection);
        m_PlayerProfilesClient ??= new PlayerProfilesClient(Svm.Connection);
        if (m_SvmCustomMatchmakerClient is not null)
            return;
        m_SvmCustomMatchmakerClient = new CustomMatchmakerClient(Svm.Connection);
        m_SvmCustomMatchmakerClient.OnMatchmakeReady += SvmCustomMatchmakerClient_OnMatchmakeReady;
        m_SvmCustomMatchmakerClient.OnStatusGhange += M_SvmCustomMatchmakerClient_OnStatusGhange;
    }

    private static string? FindFault(RoomAccessPacket access) => GameSettings.Instance!.HasBattlefield(access.SceneName)
        ? null
        : Strings.GetValue("Online.NoMap");

    /// <summary>Remembers the present menu, to which the player returns after the game.</summary>
    private void ChangeToMultiPlayer()
    {
        if (WindowsManager.Instance is not { } windows)
            return;
        windows.ForgetEnd();
        // The panel for a new room has no use after the game, so the player returns to the one before it.
        m_StartScreen = windows.currentPanel is { } panel && panel == windows.playNetworkNewRoomPanel
            ? windows.LastPanelInHistory()
            : windows.currentPanel;
    }
}
