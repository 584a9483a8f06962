namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// The master server. There is at most one per process, and it survives the loading of scenes. In a process that was started as a
/// master server it starts automatically. When a player hosts a game on the local network, <see cref="StartServer()"/> is called.
/// </summary>
public class MasterServerBehaviour : ServerBehaviour
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(MasterServerBehaviour));

    static MasterServerBehaviour() => GameLoop.Resetting += static () =>
    {
        instance = null;
        IsMasterRunning = false;
    };

    public static event Action<MasterServerBehaviour>? MasterStarted;

    public static event Action<MasterServerBehaviour>? MasterStopped;

    public static MasterServerBehaviour? instance { get; private set; }

    public static bool IsMasterRunning { get; private set; }

    public int Port { get; set; } = 5000;

    public LogLevel LogLevel { get; set; } = LogLevel.Info;

    /// <summary>Whether the server will start automatically in the next frame.</summary>
    public bool WillBeStarted { get; private set; }

    public void StartServer() => StartServer(Port);

    public override void StartServer(int port)
    {
        if (IsRunning)
            return;
        Logger.Debug($"Starting on port: {port}...");
        base.StartServer(port);
        if (!IsRunning)
            return;
        Logger.Info($"Started on port: {port}");
        if (GetUninitializedModules() is { Count: > 0 } failed)
            Logger.Warn($"Some of the Master Server modules failed to initialize: \n{NamesOf(failed)}");
        if (Logger.IsLogging(LogLevel.Debug))
            Logger.Warn($"Successfully initialized modules: \n{NamesOf(GetInitializedModules())}");
        OnStarted();
        IsMasterRunning = IsRunning;
        MasterStarted?.Invoke(this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (instance.IsAlive())
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Logger.Level = LogLevel;
        Object.SurviveSceneLoads();
        if (Svm.Args.IsProvided(Svm.Args.Names.MasterPort))
            Port = Svm.Args.MasterPort;
    }

    protected override void OnFirstFrame()
    {
        WillBeStarted = Svm.Args.StartMaster;
        if (WillBeStarted)
            StartRoutine(StartInNextFrame());
    }

    protected virtual void OnStarted()
    {
    }

    protected override void OnServerStopped()
    {
        base.OnServerStopped();
        IsMasterRunning = IsRunning;
        MasterStopped?.Invoke(this);
    }

    // Waits for a frame, so that all modules of the scene have had their first frame.
    private IEnumerator<Wait?> StartInNextFrame()
    {
        yield return null;
        WillBeStarted = false;
        StartServer(Port);
        if (!IsRunning)
            GameLoop.Quit(
                $"the master server can't listen on port {Port}. Free it or choose another with {Svm.Args.Names.MasterPort}.",
                1);
    }

    private static string NamesOf(List<IServerModule> modules) =>
        string.Join(" \n", modules.Select(module => module.GetType().FullName));
}
