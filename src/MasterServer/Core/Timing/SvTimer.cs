namespace Ironvale.MasterServer.Core.Timing;

/// <summary>
/// The framework's clock: counts seconds of game time, on which all request time-outs run. Made at its first use; survives scene
/// loads.
/// </summary>
public sealed class SvTimer : Component
{
    // Sums of frame times may miss a whole second by a hair.
    private const double Tolerance = 1e-6;

    private static SvTimer? instance;
    private double _startedAt;

    static SvTimer() => GameLoop.Resetting += static () => instance = null;

    public delegate void DoneHandler(bool isSuccessful);

    /// <summary>Once per second, with the new <see cref="CurrentTick"/>.</summary>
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

    /// <summary>Whole seconds since the timer was made.</summary>
    public static long CurrentTick { get; private set; }

    /// <inheritdoc cref="GameLoop.Post"/>
    public static void ExecuteOnMainThread(Action action) => GameLoop.Post(action);

    /// <inheritdoc cref="GameLoop.Post"/>
    public void OnMainThread(Action action) => GameLoop.Post(action);

    /// <summary>Waits in game time.</summary>
    public static void AfterSeconds(float time, Action callback)
    {
        Instance.StartRoutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Seconds(time);
            callback();
        }
    }

    /// <summary>Tells whether the condition came true in time; at once when it is true already.</summary>
    public static void WaitUntil(Func<bool> condition, DoneHandler doneCallback, float timeoutSeconds) =>
        WaitWhile(() => !condition(), doneCallback, timeoutSeconds);

    /// <summary>Tells whether the condition ended in time.</summary>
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
