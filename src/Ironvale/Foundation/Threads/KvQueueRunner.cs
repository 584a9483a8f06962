namespace Ironvale.Foundation;

/// <summary>
/// Hands work from other threads to the main thread, where alone the game's objects may be touched. It also hosts routines
/// for code without a component, ticks once per second of game time, and passes on the program's focus and pauses.
/// </summary>
public sealed partial class KvQueueRunner : Component
{
    private static readonly List<Action> sQueue = [];
    private static volatile bool sQueueEmpty = true;
    private static KvQueueRunner? s_instance;
    private static Thread? m_mainThread;

    private readonly List<Action> localQueue = [];

    static KvQueueRunner() => GameLoop.Resetting += Forget;

    /// <summary>Called once for each new world, before its first scene, on its main thread.</summary>
    public static void Initialize()
    {
        if (s_instance.IsAlive())
            return;
        m_mainThread = Thread.CurrentThread;
        s_instance = new SceneObject("kv_QueueRunner").Add<KvQueueRunner>();
    }

    public static bool isMainThread => Thread.CurrentThread == m_mainThread;

    /// <summary>Runs the action on the main thread in a later frame, never inside this call. Any thread may call it.</summary>
    public static void RunOnGameThread(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        lock (sQueue)
        {
            sQueue.Add(action);
            sQueueEmpty = false;
        }
        GameLoop.WakeUp();
    }

    protected override void OnCreated()
    {
        s_stopped = stopped.Token;
        Object.SurviveSceneLoads();
        StartRoutine(Tick());
    }

    protected override void OnFrame()
    {
        if (sQueueEmpty)
            return;
        localQueue.Clear();
        lock (sQueue)
        {
            localQueue.AddRange(sQueue);
            sQueue.Clear();
            sQueueEmpty = true;
        }
        foreach (var action in localQueue)
            Guard.Call(action);
    }

    protected override void OnDisabled()
    {
        if (s_instance == this)
            s_instance = null;
        stopped.Cancel();
    }

    protected override void OnQuit() => stopped.Cancel();

    private static void Forget()
    {
        lock (sQueue)
        {
            sQueue.Clear();
            sQueueEmpty = true;
        }
        sFocusCallbackList.Clear();
        sPauseCallbackList.Clear();
        OnTick = null;
        CurrentTick = 0;
    }
}
