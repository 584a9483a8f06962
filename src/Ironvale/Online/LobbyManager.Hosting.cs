using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online.Hosting;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// New games with a name, in a lobby where their players get ready: on the master, or on this device for the local network.
/// </summary>
public sealed partial class LobbyManager
{
    private const string k_LobbyFactory = "Deathmatch";

    private SceneObject? m_SelfHost;
    private Action? m_onCancelCustomGame;

    /// <summary>Whether this device has a master of its own for a game on the local network.</summary>
    private bool IsHosting => m_SelfHost.IsAlive();

    /// <summary>Opens a lobby for a new game.</summary>
    /// <param name="scene">The map's.</param>
    /// <param name="modeIndex">Points into the list of modes.</param>
    /// <param name="intranet">Whether it is for the local network, with all servers on this device.</param>
    /// <param name="matchName">As others read it.</param>
    /// <param name="matchSize">Places.</param>
    /// <param name="advertise">Of no effect, as is the skill.</param>
    /// <param name="matchPassword">Marks the game as private when it isn't empty.</param>
    /// <param name="patent">The rank that players need.</param>
    /// <param name="eloScoreForMatch">The players' skill.</param>
    /// <param name="addCurrentWindowToHistory">Whether a step back leads to the menu of now.</param>
    /// <param name="onCancel">Runs when nothing comes of it.</param>
    public void CreateGame(
        string scene, int modeIndex, bool intranet, string matchName, ushort matchSize, bool advertise, string matchPassword,
        int patent, int eloScoreForMatch, bool addCurrentWindowToHistory, Action? onCancel)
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
        m_onCancelCustomGame = onCancel;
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
            initLocalMaster();
        else
            CreateCustomLobby();
    }

    /// <summary>
    /// The game that was just opened for the local network is only for want of another one: should the player be alone in it when
    /// one is heard, the player joins that one.
    /// </summary>
    /// <param name="suits">Whether the player would join that game.</param>
    public void PreferOthers(Predicate<MatchGame> suits)
    {
        if (m_NetworkDiscovery is { } discovery)
            m_SelfHost?.Add(new GivesWay { Discovery = discovery.MakeListener(), Suits = suits });
    }

    private void initLocalMaster()
    {
        // One from before may still be ending.
        KvConnectionToMaster.EndLocalMaster();
        WindowsManager.Instance?.DisplayIsConnecting(disableLocalMaster, m_onCancelCustomGame);
        MasterServerBehaviour.MasterStarted -= onMasterStarted;
        MasterServerBehaviour.MasterStarted += onMasterStarted;
        m_SelfHost = m_SelfHostObject!.Place();
        m_SelfHost.SurviveSceneLoads();
        KvConnectionToMaster.Instance!.changeToLocalMaster();
    }

    private void disableLocalMaster()
    {
        MasterServerBehaviour.MasterStarted -= onMasterStarted;
        Svm.Client.Auth.LoggedIn -= CreateCustomLobby;
        m_SelfHost = null;
        KvConnectionToMaster.Instance!.changeToRemoteMaster();
    }

    private void onMasterStarted(MasterServerBehaviour master)
    {
        MasterServerBehaviour.MasterStarted -= onMasterStarted;
        var settings = GameSettings.Instance!;
        settings.updateMathGame(settings.currentMatchGame with { Port = master.Port });
        Svm.Client.Auth.LoggedIn -= CreateCustomLobby;
        Svm.Client.Auth.LoggedIn += CreateCustomLobby;
    }

    private void CreateCustomLobby()
    {
        Svm.Client.Auth.LoggedIn -= CreateCustomLobby;
        WindowsManager.Instance?.CloseMessage(false);
        var attempt = BeginAttempt(m_onCancelCustomGame, error =>
        {
            WindowsManager.Instance?.DisplayErroMessage(error);
            m_onCancelCustomGame?.Invoke();
        });
        AskForLobby(
            answer => Svm.Client.Lobbies.CreateAndJoin(k_LobbyFactory, GameProperts(), answer),
            (lobby, error) =>
            {
                if (!EndAttempt(attempt))
                {
                    LeaveAtOnce(lobby);
                    return;
                }
                WindowsManager.Instance?.CloseMessage(false);
                if (lobby is not null)
                {
                    Enter(lobby, showPanel: true);
                    return;
                }
                Logs.Error(error);
                attempt.OnRefused(error ?? "");
            });
    }
}
