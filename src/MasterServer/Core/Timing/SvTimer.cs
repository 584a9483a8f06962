namespace Ironvale.MasterServer.Core.Timing;

/// <summary>
/// The timer of the master-server framework. It counts seconds of game time, on which the time-outs of all requests depend. It is
/// created when it is first used, and survives the loading of scenes.
/// </summary>
public sealed class SvTimer : Component
{
    // A tolerance for rounding errors in sums of frame times.
    private const double Tolerance = 1e-6;

    private static SvTimer? instance;
    private double _startedAt;

    static SvTimer() => GameLoop.Resetting += static () => instance = null;

    public delegate void DoneHandler(bool isSuccessful);

    /// <summary>Raised once per second with the new <see cref="CurrentTick"/>.</summary>
    public event Action<long>? OnTick;

    public event Action? ApplicationQuit;

    public static SvTimer Instance
    {
        get
        {
            if (!instance.IsAlive())
                instance = Survivor.Make<SvTimer>("SvTimer");
            return instance;
        }
    }

    /// <summary>Whole seconds since the timer was created.</summary>
    public static long CurrentTick { get; private set; }

    /// <summary>Runs an action on the main thread, at the start of a later frame. Any thread may call it.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static void ExecuteOnMainThread(Action action) => GameLoop.Post(action);

    /// <summary>Runs an action on the main thread, at the start of a later frame. Any thread may call it.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void OnMainThread(Action action) => GameLoop.Post(action);

    /// <summary>Calls back after a number of seconds of game time.</summary>
    public static void AfterSeconds(float time, Action callback)
    {
        Instance.StartRoutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Seconds(time);
            callback();
        }
    }

    /// <summary>Waits until a condition is true, and tells whether that happened before the time-out.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static void WaitUntil(Func<bool> condition, DoneHandler doneCallback, float timeoutSeconds) =>
        WaitWhile(() => !condition(), doneCallback, timeoutSeconds);

    /// <summary>Waits while a condition is true, and tells whether it ended before the time-out.</summary>
    public static void WaitWhile(Func<bool> condition, DoneHandler doneCallback, float timeoutSeconds)
    {
        Instance.StartRoutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            var left = timeoutSeconds;
            while (left > 0 && condition())
            {
                left -= Clock.FrameTime;
                yield return null;
            }
            doneCallback(left > 0);
        }
    }

    protected override void OnCreated()
    {
        CurrentTick = 0;
        _startedAt = Clock.GameTime;
    }

    protected override void OnFrame()
    {
        while (Clock.GameTime - _startedAt + Tolerance >= CurrentTick + 1)
        {
            CurrentTick++;
            foreach (var listener in Delegate.EnumerateInvocationList(OnTick))
                Guard.Call(listener, static call => call(CurrentTick));
        }
    }

    protected override void OnQuit()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(ApplicationQuit))
            Guard.Call(listener);
    }
}
