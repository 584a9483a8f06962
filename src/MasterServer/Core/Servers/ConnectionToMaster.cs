namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// Connects this process to a master server. It tries repeatedly, with increasing pauses, until it succeeds.
/// </summary>
public class ConnectionToMaster : Component
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(ConnectionToMaster));

    static ConnectionToMaster() => GameLoop.Resetting += static () => Instance = null;

    public static ConnectionToMaster? Instance { get; private set; }

    public LogLevel LogLevel { get; set; } = LogLevel.Info;

    /// <summary>
    /// Whether an address on the command line replaces <see cref="ServerIp"/> and <see cref="ServerPort"/>.
    /// </summary>
    public bool ReadMasterServerAddressFromCmd { get; set; } = true;

    public string ServerIp { get; set; } = "127.0.0.1";

    public int ServerPort { get; set; } = 5000;

    public bool ConnectOnStart { get; set; }

    /// <summary>
    /// The pause before the second attempt, in seconds. Each further pause is twice as long, up to
    /// <see cref="MaxTimeToConnect"/>.
    /// </summary>
    public float MinTimeToConnect { get; set; } = 0.5f;

    public float MaxTimeToConnect { get; set; } = 4;

    public float TimeToConnect { get; private set; } = 0.5f;

    private string Master => ClientSocketWsWisp.NameOf(ServerIp, ServerPort);

    public virtual IClientSocket GetConnection() => Svm.Connection;

    /// <summary>The routine that tries to connect. It ends when the connection has been made.</summary>
    public virtual IEnumerator<Wait?> StartConnection()
    {
        yield return Wait.Seconds(0.2);
        var socket = GetConnection();
        socket.Connected -= OnConnectedToMaster;
        socket.Connected += OnConnectedToMaster;
        socket.Disconnected -= ResetWait;
        socket.Disconnected += ResetWait;
        yield return null;
        while (!socket.IsConnected)
        {
            Logger.Debug($"{(socket.IsConnecting ? "Retrying to connect" : "Connecting")} to server at: {Master}");
            socket.Connect(ServerIp, ServerPort);
            yield return Wait.Seconds(TimeToConnect);
            if (!socket.IsConnected)
                WaitLonger();
            yield return null;
        }
    }

    protected override void OnCreated()
    {
        if (Instance.IsAlive())
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        Logger.Level = LogLevel;
        Object.SurviveSceneLoads();
        if (!ReadMasterServerAddressFromCmd)
            return;
        ServerIp = Svm.Args.MasterIp ?? ServerIp;
        if (Svm.Args.IsProvided(Svm.Args.Names.MasterPort))
            ServerPort = Svm.Args.MasterPort;
    }

    protected override void OnFirstFrame()
    {
        if (ConnectOnStart)
            StartRoutine(StartConnection());
    }

    protected override void OnQuit() => GetConnection().Disconnect();

    private void OnConnectedToMaster()
    {
        ResetWait();
        Logger.Info($"Connected to: {Master}");
    }

    private void WaitLonger()
    {
        if (TimeToConnect == MinTimeToConnect)
            Logger.Warn($"No master answers at {Master} yet. Trying again until one does.");
        TimeToConnect = Math.Min(TimeToConnect * 2, MaxTimeToConnect);
    }

    private void ResetWait() => TimeToConnect = MinTimeToConnect;
}
