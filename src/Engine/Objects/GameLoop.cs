using System.Collections.Concurrent;
using System.Diagnostics;

namespace Ironvale.Engine.Objects;

/// <summary>The parts of a frame that belong to engine modules, in their order. Between them run the components' hooks.</summary>
public enum LoopPhase
{
    /// <summary>Input devices and messages from other machines.</summary>
    Receive,

    /// <summary>Moves the bodies and reports contacts, after each physics-step hook.</summary>
    Simulate,

    /// <summary>Behaviour trees, navigation agents and tweens, after the frame hooks.</summary>
    Think,

    /// <summary>Clips with their events and root motion, after the routines.</summary>
    Animate,

    /// <summary>After the late frame hooks.</summary>
    Layout,

    Draw,

    /// <summary>State and messages to other machines, after the routines that waited for the end of the frame.</summary>
    Send,
}

/// <summary>
/// Drives everything in this process: by the machine's clock with <see cref="Run()"/>, or by hand, as fast as
/// it can, with <see cref="Step(double)"/>.
/// </summary>
public static class GameLoop
{
    private const double FrameLength = 1.0 / 60;

    private static readonly List<Action>[] Phases = [.. Enum.GetValues<LoopPhase>().Select(_ => new List<Action>())];
    private static readonly ConcurrentQueue<Action> Posted = new();
    private static readonly AutoResetEvent Woken = new(false);

    // 1 once somebody has woken the frame to come. Setting the event each time would cost busy networks much of their speed.
    private static int isWoken;
    private static double unsimulated;
    private static int? exitCode;

    /// <summary>Raised by <see cref="Begin"/> before the new world starts: modules forget the old one.</summary>
    public static event Action? Resetting;

    /// <summary>
    /// Without a time limit per frame, for a process that runs no match: it starts a frame as soon as a message waits.
    /// </summary>
    public static bool WaitsForMessages { get; set; }

    /// <summary>How many frames a second <see cref="Run()"/> aims at.</summary>
    public static int FramesPerSecond { get; set; } = 60;

    public static Thread MainThread { get; private set; } = Thread.CurrentThread;

    public static bool IsQuitting => exitCode is not null;

    /// <summary>
    /// Starts an empty world at time 0 on the calling thread. With a seed and a date the run repeats exactly.
    /// </summary>
    public static void Begin(int? seed = null, DateTime? date = null)
    {
        SceneSpace.Reset();
        Resetting?.Invoke();
        Hooks.Clear();
        Routines.Clear();
        Posted.Clear();
        StepMotion.Reset();
        foreach (var phase in Phases)
            phase.Clear();
        MainThread = Thread.CurrentThread;
        unsimulated = 0;
        FramesPerSecond = 60;
        exitCode = null;
        Clock.Reset(date);
        RandomSource.Reset(seed);
        EngineModules.Attach();
    }

    /// <summary>Adds a module's work to every frame; the order within a phase is the order of these calls.</summary>
    public static void Attach(LoopPhase phase, Action work) => Phases[(int)phase].Add(work);

    /// <summary>
    /// The one way to the main thread, where alone objects may be touched: runs an action there at the start of a later
    /// frame, never inside this call. Any thread may call it.
    /// </summary>
    public static void Post(Action action)
    {
        Posted.Enqueue(action);
        WakeUp();
    }

    /// <summary>Ends the pause between two frames when <see cref="WaitsForMessages"/> is set. Any thread may call it.</summary>
    public static void WakeUp()
    {
        if (Interlocked.Exchange(ref isWoken, 1) == 0)
            Woken.Set();
    }

    /// <summary>One frame that lasts so many seconds.</summary>
    public static void Step(double seconds = FrameLength) => Step(seconds, null);

    /// <summary>Frames of the usual length until that much time has passed.</summary>
    public static void StepFor(double seconds)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
            Step();
    }

    /// <summary>
    /// Frames at the machine's own pace until somebody quits or the system ends the program. Returns the exit code.
    /// </summary>
    public static int Run()
    {
        Termination.Watch();
        var watch = Stopwatch.StartNew();
        var last = TimeSpan.Zero;
        while (exitCode is null)
        {
            var now = watch.Elapsed;
            Step((now - last).TotalSeconds, DateTime.UtcNow);
            last = now;
            Pause(1.0 / FramesPerSecond - (watch.Elapsed - now).TotalSeconds);
        }
        Hooks.Run(Hook.Quit, static c => c.OnQuit());
        return exitCode.Value;
    }

    /// <summary>Ends <see cref="Run()"/> with the current frame.</summary>
    public static void Quit(string reason, int code = 0)
    {
        if (exitCode is not null)
            return;
        Log.Info($"Quitting: {reason}");
        exitCode = code;
        WakeUp();
    }

    /// <summary>Tells all running components that the program's window gained or lost the focus.</summary>
    public static void ReportFocus(bool focused) =>
        Hooks.Run(Hook.FocusChanged, focused ? static c => c.OnFocusChanged(true) : static c => c.OnFocusChanged(false));

    /// <summary>Tells all running components that the program was suspended or resumed.</summary>
    public static void ReportPause(bool paused) =>
        Hooks.Run(Hook.PauseChanged, paused ? static c => c.OnPauseChanged(true) : static c => c.OnPauseChanged(false));

    private static void Step(double seconds, DateTime? date)
    {
        Clock.Advance(seconds, date);
        Interlocked.Exchange(ref isWoken, 0);
        RunPosted();
        Run(LoopPhase.Receive);
        Scenes.ContinueLoading();
        Hooks.RunFirstFrames();
        Simulate();
        Hooks.RunFirstFrames();
        Hooks.Run(Hook.Frame, static c => c.OnFrame());
        Run(LoopPhase.Think);
        Routines.Resume(endOfFrame: false);
        Run(LoopPhase.Animate);
        StepMotion.Show(Clock.StepShare);
        Hooks.Run(Hook.LateFrame, static c => c.OnLateFrame());
        Run(LoopPhase.Layout);
        Run(LoopPhase.Draw);
        StepMotion.Hide();
        Routines.Resume(endOfFrame: true);
        Run(LoopPhase.Send);
    }

    private static void Simulate()
    {
        // The hair keeps sums of frame times from losing a step now and then.
        const double hair = 1e-9;
        unsimulated += Clock.FrameTime;
        while (unsimulated + hair >= Clock.PhysicsStep)
        {
            unsimulated -= Clock.PhysicsStep;
            StepMotion.BeginStep();
            Hooks.Run(Hook.PhysicsStep, static c => c.OnPhysicsStep());
            Run(LoopPhase.Simulate);
            StepMotion.EndStep();
        }
        Clock.StepShare = Math.Clamp((float)(unsimulated / Clock.PhysicsStep), 0, 1);
    }

    private static void RunPosted()
    {
        // What the actions post meanwhile waits for the next frame.
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var action); left--)
            Guard.Call(action);
    }

    private static void Run(LoopPhase phase)
    {
        foreach (var work in Phases[(int)phase])
            Guard.Call(work);
    }

    private static void Pause(double seconds)
    {
        if (seconds <= 0)
            return;
        if (WaitsForMessages)
            Woken.WaitOne(TimeSpan.FromSeconds(seconds));
        else
            Thread.Sleep(TimeSpan.FromSeconds(seconds));
    }
}
