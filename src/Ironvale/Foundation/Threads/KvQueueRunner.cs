namespace Ironvale.Foundation;

/// <summary>
/// The dispatcher. It runs routines for code that has no component of its own, and lets other threads start routines or call
/// functions on the main thread. It also ticks once per second of game time and reports when the program gains or loses the focus
/// or is paused.
/// </summary>
public sealed partial class KvQueueRunner : Component
{
    private static KvQueueRunner? s_instance;

    static KvQueueRunner() => GameLoop.Resetting += Forget;

    /// <summary>Creates the dispatcher if there is none. Called on the main thread, before the first scene.</summary>
    public static void Initialize()
    {
        if (s_instance.IsAlive())
            return;
        s_instance = new SceneObject("kv_QueueRunner").Add<KvQueueRunner>();
    }

    public static bool isMainThread => Thread.CurrentThread == GameLoop.MainThread;

    /// <summary>Runs an action on the main thread, at the start of a later frame. Any thread may call this.</summary>
    public static void RunOnGameThread(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        GameLoop.Post(action);
    }

    protected override void OnCreated()
    {
        s_stopped = m_stopped.Token;
        Object.SurviveSceneLoads();
        StartRoutine(Tick());
    }

    protected override void OnDisabled()
    {
        if (s_instance == this)
            s_instance = null;
        m_stopped.Cancel();
    }

    protected override void OnQuit() => m_stopped.Cancel();

    private static void Forget()
    {
        sFocusCallbackList.Clear();
        sPauseCallbackList.Clear();
        OnTick = null;
        CurrentTick = 0;
    }
}
