using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online.Hosting;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// Opens new games, each with a lobby where the players get ready. The lobby is on the default master server, or on this device
/// for a game on the local network.
/// </summary>
public sealed partial class LobbyManager
{
    private const string k_LobbyFactory = "Deathmatch";

    private SceneObject? m_SelfHost;

    /// <summary>Whether this device runs its own master server for a game on the local network.</summary>
    private bool IsHosting => m_SelfHost.IsAlive();

    /// <summary>Opens a lobby for a new game.</summary>
    /// <param name="scene">The map's scene, or "RANDOM" for any map.</param>
    /// <param name="modeIndex">The index in the list of modes.</param>
    /// <param name="intranet">Whether the game is for the local network, with all servers on this device.</param>
    /// <param name="matchName">The game's name in the lists of other players.</param>
    /// <param name="matchSize">The greatest number of players, including bots.</param>
    /// <param name="matchPassword">If it isn't empty, a game that isn't on the local network is marked as private.</param>
    /// <param name="patent">The rank that players need.</param>
    /// <param name="addCurrentWindowToHistory">Whether the back button leads from the lobby to the present menu.</param>
    /// <param name="onCancel">Called when no lobby was opened.</param>
    public void CreateGame(
        string scene, int modeIndex, bool intranet, string matchName, ushort matchSize, string matchPassword, int patent,
        bool addCurrentWindowToHistory, Action? onCancel)
    {
        if (!intranet && (m_RegionsServerInfoClient is null || !Svm.Connection.IsConnected))
        {
            WindowsManager.Instance?.DisplayErroMessage(Strings.ConnectionFailure);
            onCancel?.Invoke();
            return;
        }
        if (AsksForUpdate())
        {
            onCancel?.Invoke();
            return;
        }
        ChangeToMultiPlayer();
        m_AddCurrentWindowToHistory = addCurrentWindowToHistory;
        GameSettings.Instance!.SetupMultiPlayer(scene, MatchGame.Create(newMatchId: true) with
        {
            Patent = patent,
            IsPrivate = !intranet && matchPassword.Length > 0,
            MaxSize = matchSize,
            Name = matchName,
            Scene = scene,
            Intranet = intranet,
            NetworkAddress = intranet ? NetworkUtil.GetLocalIP() : NetworkUtil.GetExternalIP(),
            ModeIndex = modeIndex,
        });
        if (intranet)
            initLocalMaster(onCancel);
        else
            CreateCustomLobby(onCancel);
    }

    /// <summary>
    /// Moves the player to another game on the local network if one is found while the player is alone in the new one.
    /// </summary>
    /// <param name="suits">Returns whether a game is one that the player would join.</param>
    public void PreferOthers(Predicate<MatchGame> suits)
    {
        if (m_NetworkDiscovery is { } discovery)
            m_SelfHost?.Add(new SimultaneousHosts { Discovery = discovery.MakeListener(), Suits = suits });
    }

    private void initLocalMaster(Action? onCancel)
    {
        // A master server of an earlier game may still be shutting down.
        KvConnectionToMaster.EndLocalMaster();
        WindowsManager.Instance?.DisplayIsConnecting(disableLocalMaster, onCancel);
        m_SelfHost = m_SelfHostObject!.Place();
        m_SelfHost.SurviveSceneLoads();
        KvConnectionToMaster.Instance!.changeToLocalMaster();
        WhenLoggedIn(Begin(new WayToHost()), () =>
        {
            // The master server has chosen its port when it started.
            var settings = GameSettings.Instance!;
            settings.updateMathGame(settings.currentMatchGame with { Port = MasterServerBehaviour.instance!.Port });
            CreateCustomLobby(onCancel);
        });
    }

    private void disableLocalMaster()
    {
        m_attempt = null;
        m_SelfHost = null;
        KvConnectionToMaster.Instance!.changeToRemoteMaster();
    }

    private void CreateCustomLobby(Action? onCancel)
    {
        var attempt = BeginWithBox(onCancel, error =>
        {
            WindowsManager.Instance?.DisplayErroMessage(error);
            onCancel?.Invoke();
        });
        EnterLobby(attempt, answer => Svm.Client.Lobbies.CreateAndJoin(k_LobbyFactory, GameProperts(), answer));
    }
}
