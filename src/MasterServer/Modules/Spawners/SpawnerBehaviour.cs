namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Makes this process a spawner, which starts game servers for the master server. It starts automatically if the command line
/// says so, otherwise with <see cref="StartSpawner"/>.
/// </summary>
public class SpawnerBehaviour : Component
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnerBehaviour));
    private static SpawnerBehaviour? instance;

    static SpawnerBehaviour() => GameLoop.Resetting += static () => instance = null;

    public LogLevel LogLevel { get; set; } = LogLevel.Info;

    public LogLevel SpawnControllerLogLevel { get; set; } = LogLevel.Warn;

    public string DefaultMachineIp { get; set; } = "127.0.0.1";

    /// <summary>The program to start if the command line names none; empty for this program.</summary>
    public string DefaultExePath { get; set; } = "";

    public bool DefaultSpawnInBatchmode { get; set; }

    public int MaxSpawnedProcesses { get; set; } = 5;

    public bool SpawnWebglServers { get; set; }

    /// <summary>Whether the object survives the loading of scenes after the spawner has started.</summary>
    public bool DontDestroyIfStarted { get; set; } = true;

    public bool KillProcessesWhenSpawnerQuits { get; set; } = true;

    /// <summary>The key with which the spawner gets its permission from the master server; empty for none.</summary>
    public string PermissionKey { get; set; } = "";

    /// <summary>
    /// Whether the spawner has begun to register on the present connection. False again after the connection was lost.
    /// </summary>
    public bool IsSpawnerStarted { get; private set; }

    protected SpawnerController? SpawnerController { get; private set; }

    /// <summary>Registers the spawner with the master server, once per connection.</summary>
    public virtual void StartSpawner()
    {
        if (IsSpawnerStarted)
            return;
        IsSpawnerStarted = true;
        if (DontDestroyIfStarted)
            Object.SurviveSceneLoads();
        if (PermissionKey.Length == 0)
        {
            Register();
            return;
        }
        Svm.Security.RequestPermissionLevel(PermissionKey, (_, error) =>
        {
            if (error is not null)
                Logger.Error($"The master does not accept this spawner's key: {error}");
            Register();
        }, GetConnection());
    }

    protected override void OnCreated()
    {
        if (instance.IsAlive())
            Object.Destroy();
        else
            instance = this;
    }

    protected override void OnFirstFrame()
    {
        Logger.Level = LogLevel;
        Svm.Create.Logger(nameof(Spawners.SpawnerController), SpawnControllerLogLevel);
        GetConnection().Disconnected += OnDisconnectedFromMaster;
        GetConnection().AddConnectionListener(OnConnectedToMaster);
    }

    protected override void OnQuit()
    {
        if (KillProcessesWhenSpawnerQuits)
            SpawnerController?.KillProcessesSpawnedWithDefaultHandler();
    }

    protected override void OnDestroyed()
    {
        GetConnection().Disconnected -= OnDisconnectedFromMaster;
        GetConnection().RemoveConnectionListener(OnConnectedToMaster);
    }

    protected virtual IClientSocket GetConnection() => Svm.Connection;

    protected virtual void OnConnectedToMaster()
    {
        if (Svm.Args.IsProvided(Svm.Args.Names.StartSpawner))
            StartSpawner();
    }

    protected virtual SpawnerOptions GetSpawnerOptions()
    {
        var options = new SpawnerOptions { MaxProcesses = MaxSpawnedProcesses };
        if (Svm.Args.IsProvided(Svm.Args.Names.MaxProcesses))
            options.MaxProcesses = Svm.Args.MaxProcesses;
        options.MachineIp = Svm.Args.MachineIp ?? options.MachineIp;
        options.Region = Svm.Args.Region ?? options.Region;
        return options;
    }

    /// <summary>Called when the master server refuses to register this spawner.</summary>
    protected virtual void OnRefused()
    {
    }

    protected virtual void HandleSpawnRequest(SpawnRequestPacket packet, IIncommingMessage message) =>
        SpawnerController!.DefaultSpawnRequestHandler(packet, message);

    // The master server has removed this spawner, so it must register again.
    private void OnDisconnectedFromMaster() => IsSpawnerStarted = false;

    private void Register()
    {
        var options = GetSpawnerOptions();
        // The master server may have requests waiting, and gives them to this spawner as soon as that has registered.
        if (SpawnerController is { ProcessesRunning: > 0 } before)
            options.ProcessesRunning = before.ProcessesRunning;
        Logger.Info($"Registering as a spawner with options: \n{options}");
        Svm.Server.Spawners.RegisterSpawner(options, OnRegistered, GetConnection());
    }

    private void OnRegistered(SpawnerController? controller, string? error)
    {
        if (controller is null)
        {
            Logger.Error($"Failed to create spawner: {error}");
            // If the connection was lost, the master server hasn't refused the spawner.
            if (GetConnection().IsConnected)
                OnRefused();
            return;
        }
        if (SpawnerController is { } before)
            controller.Continue(before);
        SpawnerController = controller;
        var settings = controller.DefaultSpawnerSettings;
        settings.AddWebGlFlag = Svm.Args.WebGl || SpawnWebglServers;
        settings.SpawnInBatchmode |= DefaultSpawnInBatchmode && !Svm.Args.DontSpawnInBatchmode;
        settings.ExecutablePath = Svm.Args.ExecutablePath ?? DefaultExePath;
        settings.MachineIp = Svm.Args.MachineIp ?? DefaultMachineIp;
        controller.SetSpawnRequestHandler(HandleSpawnRequest);
        controller.SetKillRequestHandler(controller.DefaultKillRequestHandler);
        Logger.Info($"Spawner successfully created. Id: {controller.SpawnerId}");
    }
}
