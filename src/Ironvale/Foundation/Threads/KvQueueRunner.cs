namespace Ironvale.Foundation;

/// <summary>Runs actions and routines on the main thread for code that has no component or runs on another thread.</summary>
public sealed partial class KvQueueRunner : Component
{
    private static KvQueueRunner? s_instance;

    static KvQueueRunner() => GameLoop.Resetting += Forget;

    /// <summary>Creates the only instance. Call it on the main thread, before the first scene.</summary>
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
