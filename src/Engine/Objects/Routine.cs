namespace Ironvale.Engine.Objects;

/// <summary>
/// A sequence of steps spread over several frames. It is an iterator that yields what to wait for; null stands for the
/// next frame. Yielding another routine waits for its end.
/// </summary>
public sealed class Routine : Wait
{
    private readonly Component owner;
    private readonly IEnumerator<Wait?> steps;
    private WaitStart start;

    internal Routine(Component owner, IEnumerator<Wait?> steps)
    {
        this.owner = owner;
        this.steps = steps;
    }

    public bool IsRunning { get; private set; } = true;

    internal bool WaitsForEndOfFrame => steps.Current == EndOfFrame;

    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        owner.Forget(this);
    }

    internal override bool IsOver(in WaitStart since) => !IsRunning;

    /// <summary>Runs the next step if the wait is over.</summary>
    internal void Resume()
    {
        var passed = Clock.Frame > start.Frame || (WaitsForEndOfFrame && !start.AfterDrawing);
        if (IsRunning && passed && (steps.Current?.IsOver(start) ?? true))
            Step();
    }

    internal void Step()
    {
        var goesOn = false;
        try
        {
            goesOn = steps.MoveNext();
        }
        catch (Exception e)
        {
            Log.Exception(e, owner);
        }
        start = new WaitStart(Clock.GameTime, Clock.RealTime, Clock.Frame, Routines.IsAfterDrawing);
        if (!goesOn)
            Stop();
    }
}

internal static class Routines
{
    private static readonly List<Routine> Running = [];

    /// <summary>Whether the routines that wait for the end of the frame are running.</summary>
    public static bool IsAfterDrawing { get; private set; }

    public static void Start(Routine routine)
    {
        routine.Step();
        if (routine.IsRunning)
            Running.Add(routine);
    }

    /// <summary>
    /// Resumes the routines that wait for the end of the frame, or all others. Routines that are started meanwhile have already
    /// run their first step, and aren't resumed by this call.
    /// </summary>
    public static void Resume(bool endOfFrame)
    {
        IsAfterDrawing = endOfFrame;
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            if (Running[i].WaitsForEndOfFrame == endOfFrame)
                Running[i].Resume();
        }
        Running.RemoveAll(static routine => !routine.IsRunning);
        IsAfterDrawing = false;
    }

    public static void Clear() => Running.Clear();
}
