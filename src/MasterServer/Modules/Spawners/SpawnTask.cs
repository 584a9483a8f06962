using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// One game server, from the request for it to the end of its process. Whoever has requested it follows two events:
/// <see cref="Ready"/> and <see cref="Over"/>. <see cref="End"/> ends it at any time.
/// </summary>
public class SpawnTask(int spawnId, RegisteredSpawner spawner, Dictionary<string, string> properties, string customArgs)
{
    // A process that isn't ready this long after the request to its spawner is given up, so that the waiting players are told.
    private const double SecondsToBecomeReady = 180;

    // A process that has left the master server ends by itself. One that still runs after this time is ended.
    private const double SecondsToEnd = 10;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(SpawnTask));

    // When the game server must have come further, in seconds since the program's start; null if there is no limit now.
    private double? _deadline;

    public event Action<SpawnStatus>? StatusChanged;

    /// <summary>Raised once, when players can join the game.</summary>
    public event Action<SpawnTask>? Ready;

    /// <summary>
    /// Raised once, at whatever stage the game server ends or fails. Its process may still run for a moment. A game server that was
    /// never ready has failed to start.
    /// </summary>
    public event Action<SpawnTask>? Over;

    public int SpawnId { get; } = spawnId;

    /// <summary>
    /// The spawner, which is the program that starts the process. It can be replaced until the process has started.
    /// </summary>
    public RegisteredSpawner Spawner { get; set; } = spawner;

    /// <summary>The properties that the process gets when it registers.</summary>
    public Dictionary<string, string> Properties { get; } = properties;

    public string CustomArgs { get; } = customArgs;

    /// <summary>
    /// The code with which the process must register. It is long, because a client that guessed it would be trusted as a
    /// game server.
    /// </summary>
    public string UniqueCode { get; } = Svm.Helper.CreateRandomString(36);

    /// <summary>The client that requested the process; null if the master server itself did.</summary>
    public IPeer? Requester { get; set; }

    /// <summary>The connection of the process, after it has registered.</summary>
    public IPeer? RegisteredPeer { get; private set; }

    /// <summary>The data that the process sent when it was ready.</summary>
    public SpawnFinalizationPacket? FinalizationPacket { get; private set; }

    /// <summary>The room through which players join the game; null until the game server is ready.</summary>
    public RegisteredRoom? Room { get; private set; }

    public SpawnStatus Status
    {
        get;
        protected set
        {
            field = value;
            StatusChanged?.Invoke(value);
            if (IsAborted)
                BecomeOver();
        }
    }

    public bool IsOver { get; private set; }

    public bool IsAborted => Status < SpawnStatus.None;

    public bool IsProcessStarted => Status > SpawnStatus.StartingProcess;

    public bool IsDoneStartingProcess => IsAborted || IsProcessStarted;

    /// <summary>When the game server was requested, in seconds since the program's start.</summary>
    internal double RequestedAt { get; } = Clock.RealTime;

    /// <summary>The IP addresses of the players for whom the process was requested; an empty one is this machine.</summary>
    internal List<string> Addresses { get; set; } = [];

    /// <summary>Whether the spawner has reported the start of the process, and not its end.</summary>
    internal bool HasProcess { get; private set; }

    /// <summary>Calls back once: when the game server is ready, or when it is over before that.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public SpawnTask WhenDone(Action<SpawnTask> callback)
    {
        Ready += CallBack;
        Over += CallBack;
        return this;

        void CallBack(SpawnTask task)
        {
            Ready -= CallBack;
            Over -= CallBack;
            callback(this);
        }
    }

    /// <summary>
    /// Ends the game server, whether it still waits for its process, starts or runs. Without effect if that has already happened.
    /// </summary>
    public void End()
    {
        if (IsAborted)
            return;
        if (Spawner.Peer.IsConnected)
        {
            Status = SpawnStatus.Aborting;
            KillSpawnedProcess();
            return;
        }
        // Nobody can kill the process, but it ends by itself when it loses the master server.
        RegisteredPeer?.Disconnect("this game server isn't needed any more");
        Status = SpawnStatus.Aborted;
    }

    /// <summary>Ends the game server unless it is ready.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public virtual void Abort()
    {
        if (Status != SpawnStatus.Finalized)
            End();
    }

    /// <summary>Asks the spawner to end the process. This is a part of <see cref="End"/>, which others call.</summary>
    public virtual void KillSpawnedProcess() => Spawner.SendKillRequest(SpawnId, (isKilled, error) =>
    {
        // The spawner's report about the end may have arrived first.
        if (Status != SpawnStatus.Killed)
            Status = SpawnStatus.Aborted;
        if (!isKilled)
            Logger.Warn($"Spawned Process might not have been killed: msgServer -> {error}");
    });

    public void OnProcessStarted()
    {
        if (!HasProcess)
        {
            HasProcess = true;
            Spawner.OnProcessStarted(this);
        }
        if (!IsDoneStartingProcess)
            Status = SpawnStatus.WaitingForProcess;
    }

    public void OnProcessKilled()
    {
        if (Status == SpawnStatus.Killed)
        {
            Logger.Error($"{this} always killed!!");
            return;
        }
        // The end of a process that failed to start is reported too.
        if (HasProcess)
            Spawner.OnProcessKilled();
        HasProcess = false;
        Status = SpawnStatus.Killed;
    }

    /// <summary>The process has proved that it was started for this task. Its connection now lasts as long as the game.</summary>
    public void OnRegistered(IPeer peer)
    {
        if (IsOver || RegisteredPeer is not null)
            return;
        RegisteredPeer = peer;
        peer.Disconnected += _ => OnLeft();
        if (Status < SpawnStatus.ProcessRegistered)
            Status = SpawnStatus.ProcessRegistered;
    }

    public void OnFinalized(SpawnFinalizationPacket packet) => OnFinalized(packet, null);

    public void OnFinalized(SpawnFinalizationPacket packet, RegisteredRoom? room)
    {
        if (IsOver || Status == SpawnStatus.Finalized)
            return;
        FinalizationPacket = packet;
        Room = room;
        room?.Destroyed += _ => OnLeft();
        _deadline = null;
        Status = SpawnStatus.Finalized;
        if (!IsOver)
            Ready?.Invoke(this);
    }

    public override string ToString() => $"[SpawnTask: id - {SpawnId}]";

    internal void OnSent() => _deadline = Clock.RealTime + SecondsToBecomeReady;

    /// <summary>Ends the game server if its process has taken too long to become ready, or to end.</summary>
    internal void EndIfLate()
    {
        if (IsAborted || !(Clock.RealTime > _deadline))
            return;
        if (!IsOver)
            Logger.Error($"{this} is given up: its process didn't become ready in {SecondsToBecomeReady} seconds.");
        End();
    }

    /// <summary>The process has left the master server or closed its room, so nobody can join the game any more.</summary>
    private void OnLeft()
    {
        if (IsOver)
            return;
        _deadline = Clock.RealTime + SecondsToEnd;
        BecomeOver();
    }

    private void BecomeOver()
    {
        if (IsOver)
            return;
        IsOver = true;
        Over?.Invoke(this);
    }
}
