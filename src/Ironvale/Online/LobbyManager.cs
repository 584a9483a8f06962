using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.Match;
using Ironvale.Online.Discovery;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Regions;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// Starts every kind of game for this device's player, alone or with others, and brings the player back to the menus. Panels ask
/// for nothing else when it comes to games.
/// </summary>
public sealed partial class LobbyManager : PersistentSingleton<LobbyManager>
{
    /// <summary>The scene with the menus.</summary>
    public const string lobbyScene = "LobbyScene";

    // The menu to return to when the game ends.
    private UiRect? m_StartScreen;

    // Whether a step back from the lobby leads to the menu where it was found.
    private bool m_AddCurrentWindowToHistory;

    private KVONetworkDiscovery? m_NetworkDiscovery;
    private RegionsServerInfoClient? m_RegionsServerInfoClient;
    private CustomMatchmakerClient? m_SvmCustomMatchmakerClient;
    private PlayerProfilesClient? m_PlayerProfilesClient;

    /// <summary>The master and spawner for games that this device hosts on the local network.</summary>
    public Template? m_SelfHostObject { get; set; }

    /// <summary>Always false: a game hosted here is played like any other.</summary>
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
        // The master before may have gone without an answer.
        if (m_ratesRegions)
            startRateRegions();
    }

    /// <summary>Without them a master was never reached.</summary>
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

    /// <summary>The player begins something with others, and will come back to the menu of now.</summary>
    private void ChangeToMultiPlayer()
    {
        if (WindowsManager.Instance is not { } windows)
            return;
        // What was chosen in a new room is of no use afterwards.
        m_StartScreen = windows.currentPanel is { } panel && panel == windows.playNetworkNewRoomPanel
            ? windows.LastPanelInHistory()
            : windows.currentPanel;
    }
}
