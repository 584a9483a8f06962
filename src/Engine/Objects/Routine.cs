namespace Ironvale.Engine.Objects;

/// <summary>
/// Steps that spread over frames: an iterator that yields what to wait for, null being the next frame.
/// Another routine can wait for its end by yielding it.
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

    /// <summary>Runs the next step when its wait is over.</summary>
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

    /// <summary>True while the routines that waited for the end of the frame run.</summary>
    public static bool IsAfterDrawing { get; private set; }

    public static void Start(Routine routine)
    {
        routine.Step();
        if (routine.IsRunning)
            Running.Add(routine);
    }

    /// <summary>In the order they were started. Those started meanwhile have had their first step already.</summary>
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
