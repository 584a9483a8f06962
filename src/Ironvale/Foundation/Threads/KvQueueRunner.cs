namespace Ironvale.Foundation;

/// <summary>
/// Hosts routines for code without a component, and lets other threads start them or wait for the main thread's answer. It
/// also ticks once per second of game time, and passes on the program's focus and pauses.
/// </summary>
public sealed partial class KvQueueRunner : Component
{
    private static KvQueueRunner? s_instance;

    static KvQueueRunner() => GameLoop.Resetting += Forget;

    /// <summary>Called once for each new world, before its first scene, on its main thread.</summary>
    public static void Initialize()
    {
        if (s_instance.IsAlive())
            return;
        s_instance = new SceneObject("kv_QueueRunner").Add<KvQueueRunner>();
    }

    public static bool isMainThread => Thread.CurrentThread == GameLoop.MainThread;

    /// <inheritdoc cref="GameLoop.Post"/>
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
