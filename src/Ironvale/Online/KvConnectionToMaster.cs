using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Profile;

namespace Ironvale.Online;

/// <summary>
/// Keeps this process connected to a master server, which knows all players, lobbies and running games. Usually it is the default
/// one, which the command line or the remote settings name. For a game on the local network it is that of the host, which may be
/// this process.
/// </summary>
public sealed partial class KvConnectionToMaster : PersistentSingleton<KvConnectionToMaster>
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvConnectionToMaster), LogLevel.Info);

    // The master server's address, which is null until it is known, and its port.
    private string? m_server;
    private int m_ServerPort;

    private Routine? m_connecting;
    private Routine? m_waitLocalMaster;
    private Routine? m_stopMaster;
    private bool m_autoReconnect;

    /// <summary>Whether the command line can set the address of the default master server.</summary>
    public bool ReadMasterServerAddressFromCmd { get; set; } = true;

    /// <summary>
    /// The seconds before the second attempt to connect. Each further wait is twice as long, up to
    /// <see cref="MaxTimeToConnect"/>.
    /// </summary>
    public float MinTimeToConnect { get; set; } = 0.5f;

    public float MaxTimeToConnect { get; set; } = 4;

    public float TimeToConnect { get; private set; } = 0.5f;

    /// <summary>The master server's address; null while it is being looked up.</summary>
    public string? Server => m_server;

    public int ServerPort => m_ServerPort;

    /// <summary>Whether the process uses its own master server.</summary>
    public bool IsLocalMasterRunning { get; private set; }

    public bool IsMasterDefaultConnecton { get; private set; } = true;

    public static IClientSocket GetConnection() => Svm.Connection;

    /// <summary>Tries to connect until it succeeds, and again whenever the connection is lost.</summary>
    /// <param name="isFirst">Whether the program has just started.</param>
    public void connect(bool isFirst)
    {
        Logger.Debug("connect()");
        m_autoReconnect = true;
        m_connecting?.Stop();
        m_connecting = StartRoutine(KeepTrying(isFirst));
    }

    public void disconnect()
    {
        Logger.Debug("disconnect()");
        m_autoReconnect = false;
        m_connecting?.Stop();
        GetConnection().Disconnect();
    }

    /// <summary>Connects to another master server.</summary>
    /// <param name="address">The address; null for the default master server.</param>
    /// <param name="port">The port; not used for the default master server.</param>
    public void changeConnectionTo(string? address, int port = 0)
    {
        IsMasterDefaultConnecton = address is null;
        m_server = address;
        m_ServerPort = port;
        m_lastDnsServer = address ?? "";
        if (address is null)
            TakeAddressFromCmd();
        if (GetConnection().IsConnected)
            GetConnection().Disconnect();
        connect(isFirst: false);
    }

    /// <summary>Starts the master server in this process and connects to it.</summary>
    public void changeToLocalMaster()
    {
        IsLocalMasterRunning = true;
        disconnect();
        StopWaits();
        m_waitLocalMaster = StartRoutine(StartLocalMaster());
    }

    /// <summary>Connects to the default master server again, and stops the one in this process.</summary>
    public void changeToRemoteMaster()
    {
        IsLocalMasterRunning = false;
        disconnect();
        StopWaits();
        m_stopMaster = StartRoutine(StopLocalMaster());
    }

    /// <summary>Stops the master server in this process, if there is one, and closes its connections.</summary>
    public static void EndLocalMaster()
    {
        if (MasterServerBehaviour.instance is not { } master || !master.IsAlive())
            return;
        if (master.IsRunning)
            master.StopServer();
        master.Object.Root.Destroy();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TakeAddressFromCmd();
    }

    protected override void OnFirstFrame()
    {
        GetConnection().Connected += onConnected;
        GetConnection().Disconnected += onDisconnected;
        connect(isFirst: true);
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, remoteConifgChange);
    }

    protected override void OnQuit()
    {
        GetConnection().Connected -= onConnected;
        GetConnection().Disconnected -= onDisconnected;
        if (GetConnection().IsConnected)
            GetConnection().Disconnect();
    }

    private IEnumerator<Wait?> KeepTrying(bool isFirst)
    {
        if (isFirst)
            yield return Wait.Seconds(0.2);
        while (m_server is null && !KvRemoteSettings.remoteInit)
            yield return null;
        while (true)
        {
            yield return null;
            if (GetConnection().IsConnected)
                yield break;
            if (m_server is null)
                GetMastServer();
            while (m_dnsInProgress)
                yield return null;
            if (m_server is { } server)
            {
                var what = GetConnection().IsConnecting ? "Retrying to connect" : "Connecting";
                Logger.Debug($"{what} to server at: {ClientSocketWsWisp.NameOf(server, m_ServerPort)}");
                GetConnection().LeadsToDefaultMaster = IsMasterDefaultConnecton;
                GetConnection().Connect(server, m_ServerPort);
            }
            yield return Wait.Seconds(TimeToConnect);
            if (!GetConnection().IsConnected)
                TimeToConnect = Math.Min(TimeToConnect * 2, MaxTimeToConnect);
        }
    }

    private IEnumerator<Wait?> StartLocalMaster()
    {
        yield return Wait.Seconds(0.2);
        var master = MasterServerBehaviour.instance!;
        master.StartServer();
        while (!MasterServerBehaviour.IsMasterRunning)
            yield return null;
        changeConnectionTo("127.0.0.1", master.Port);
    }

    private IEnumerator<Wait?> StopLocalMaster()
    {
        changeConnectionTo(null);
        yield return null;
        EndLocalMaster();
    }

    private void StopWaits()
    {
        m_waitLocalMaster?.Stop();
        m_stopMaster?.Stop();
    }

    private void onConnected()
    {
        TimeToConnect = MinTimeToConnect;
        Logger.Info($"Connected to: {ClientSocketWsWisp.NameOf(m_server!, m_ServerPort)}");
    }

    private void onDisconnected()
    {
        Logger.Debug($"onDisconnected {m_server}:{m_ServerPort}");
        TimeToConnect = MinTimeToConnect;
        if (m_autoReconnect)
            connect(isFirst: false);
    }
}
