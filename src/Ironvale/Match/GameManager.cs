using Ironvale.Combat.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>
/// Runs a match. Each match scene has one manager on the server and on each client. The one on the server decides; the others
/// follow its state and calls. Rules that differ between modes are in the <see cref="RulesProcessor"/>.
/// </summary>
public sealed partial class GameManager : KvoNetworkBehaviour
{
    private readonly Synced<bool> m_IniRoundPlaying;

    // Clients are told the round's number, but nothing reads it.
    private readonly Synced<byte> m_RoundNumber;

    private readonly Synced<GameState> m_state;
    private readonly Synced<GameState> m_nextState;
    private readonly IdleWatch m_IdleWatch;

    private RulesProcessor? m_rulesProcessor;

    static GameManager()
    {
        Wire.SetDefault(LeaderboardElement.Rows);
        GameLoop.Resetting += static () =>
        {
            s_listClientsReady.Clear();
            s_Pause = false;
        };
    }

    public GameManager()
    {
        m_SceneAi = new SceneAi(this);
        m_IdleWatch = new IdleWatch(this);
        var fields = NewState();
        m_IniRoundPlaying = fields.Field<bool>(1);
        m_RoundNumber = fields.Field<byte>(2);
        m_state = fields.Field<GameState>(4);
        m_nextState = fields.Field<GameState>(8);

        CallRoundStarting = ToEveryone(439770653, RpcRoundStarting, withoutClient: InternalRpcRoundStarting);
        CallRoundPlaying = ToEveryone(586523313, RpcRoundPlaying, withoutClient: EnableMovements);
        CallRoundEnding = ToEveryone(2338319940, RpcRoundEnding, withoutClient: DisableMovements);
        CallUpdateMessage = ToClients<Action<string>>(745566509, RpcUpdateMessage, longestText: k_LongestMessage);
        CallRespawnTank = ToEveryone<Action<uint, bool, short, ushort>>(1582512161, RpcRespawnTank);
        CallTargetRespawnTank = ToClient<Action<NetConnection, uint, bool, ushort, ushort>>(419776636, TargetRespawnTank);
        const int name = PlayerCard.k_MostBytesOfName;
        CallUpdateScore = ToClients<Action<LeaderboardElement[], bool>>(2732507448, RpcUpdateScore, longestText: name);
        CallRpcToast = ToClients<Action<string>>(2012941142, RpcToast, longestText: name);
        CallRpcToast1 = ToClients<Action<string, string>>(2271633307, RpcToast1, longestText: name);
        CallRpcToast2 = ToClients<Action<string, string, string>>(2271633308, RpcToast2, longestText: name);
    }

    /// <summary>The manager of the running match; null outside a match, and in a match scene before the network starts.</summary>
    public static GameManager? Instance { get; private set; }

    /// <summary>
    /// The match's rules: those of the scene, or else those of the selected mode. They are created at the first use, which can be
    /// before the first frame.
    /// </summary>
    public RulesProcessor? rulesProcessor
    {
        get
        {
            m_rulesProcessor ??= GameSettings.Instance?.mode?.rulesProcessor?.Place().Require<RulesProcessor>();
            m_rulesProcessor?.SetGameManager(this);
            return m_rulesProcessor;
        }
        set => m_rulesProcessor = value;
    }

    /// <summary>The dust that land vehicles raise on this map.</summary>
    public Template? dustTerrain { get; set; }

    /// <summary>The mark at the place at which a player aims.</summary>
    public Template? prefabCross { get; set; }

    /// <summary>The number of players at this device. A fixed name that nothing uses.</summary>
    public static int numHumanPlayesOnDevice => NetClient.Connection?.Players.Count ?? 0;

    protected override void OnCreated()
    {
        Instance = this;
        // Clients also report that they are ready after the last round of a match.
        ClearManagensReady();
        ArtefactLibrary.ClearListArtefactByOnwer();
        WindowsManager.Instance?.GameInProgress(true);
    }

    protected override void OnFirstFrame()
    {
        if (isServer)
            m_state.Value = GameState.StartUp;
        _ = rulesProcessor;
        // For a player who joins after the match has ended, the end screen stays, with the results in front of it.
        if (!gameIsFinished)
            HUDPanel.HideEndRoundScreen();
        WindowsManager.Instance?.DisableDimming();
        if (isServer)
            SpawnObjectScene();
    }

    protected override void OnFrame()
    {
        if (NetClient.IsActive)
            m_IdleWatch.Check();
        if (isServer)
            AdvanceState();
    }

    protected override void OnDestroyed()
    {
        WindowsManager.Instance?.EnableDimming();
        ServersWord.EndMatch();
        if (Instance == this)
            Instance = null;
    }
}
