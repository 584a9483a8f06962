using System.Collections.Concurrent;
using System.Diagnostics;

namespace Ironvale.Engine.Objects;

/// <summary>
/// The parts of a frame in which engine modules work, in their order. The components' hooks, which are methods such as OnFrame,
/// are called between them.
/// </summary>
public enum LoopPhase
{
    /// <summary>Reads input devices and receives messages from other machines.</summary>
    Receive,

    /// <summary>Moves the bodies and reports contacts. Runs after the hook of each physics step.</summary>
    Simulate,

    /// <summary>Updates behaviour trees, navigation agents and tweens. Runs after the frame hooks.</summary>
    Think,

    /// <summary>Plays animation clips, and makes the calls that they contain. Runs after the routines.</summary>
    Animate,

    /// <summary>Places the elements of the interface and updates sounds. Runs after the late frame hooks.</summary>
    Layout,

    Draw,

    /// <summary>
    /// Sends state and messages to other machines. Runs after the routines that wait for the end of the frame.
    /// </summary>
    Send,
}

/// <summary>
/// Runs the frames of this process: in real time with <see cref="Run()"/>, or one by one with <see cref="Step(double)"/>, without
/// waiting between them.
/// </summary>
public static class GameLoop
{
    private const double FrameLength = 1.0 / 60;

    private static readonly List<Action>[] Phases = [.. Enum.GetValues<LoopPhase>().Select(_ => new List<Action>())];
    private static readonly ConcurrentQueue<Action> Posted = new();
    private static readonly AutoResetEvent Woken = new(false);

    // 1 if "Woken" has already been set for the next frame. Setting it again for each message would be slow.
    private static int isWoken;
    private static double unsimulated;
    private static int? exitCode;

    /// <summary>Raised by <see cref="Begin"/> before a new world starts. Modules reset their state here.</summary>
    public static event Action? Resetting;

    /// <summary>
    /// Whether <see cref="WakeUp"/> and <see cref="Post"/> start the next frame at once. For servers that run no match, so that
    /// they answer messages quickly.
    /// </summary>
    public static bool WaitsForMessages { get; set; }

    /// <summary>The number of frames per second that <see cref="Run()"/> aims at.</summary>
    public static int FramesPerSecond { get; set; } = 60;

    /// <summary>
    /// Whether somebody may look at this process. Match servers switch it off before their first scene. They then lay out no
    /// interface, and do no other work that is only for the eye.
    /// </summary>
    public static bool IsWatched { get; set; } = true;

    public static Thread MainThread { get; private set; } = Thread.CurrentThread;

    public static bool IsQuitting => exitCode is not null;

    /// <summary>
    /// Starts an empty world at time 0. The calling thread becomes the main thread. With a seed and a date, a run can be
    /// repeated exactly.
    /// </summary>
    public static void Begin(int? seed = null, DateTime? date = null)
    {
        SceneSpace.Reset();
        Resetting?.Invoke();
        Remains.LetGo();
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

    /// <summary>Adds a module's work to each frame. Within a phase, the order is that of these calls.</summary>
    public static void Attach(LoopPhase phase, Action work) => Phases[(int)phase].Add(work);

    /// <summary>
    /// Runs an action on the main thread, at the start of a later frame. Any thread may call it. Since objects may be
    /// used only on the main thread, other threads must use this method.
    /// </summary>
    public static void Post(Action action)
    {
        Posted.Enqueue(action);
        WakeUp();
    }

    /// <summary>Starts the next frame immediately if <see cref="WaitsForMessages"/> is set. Any thread may call it.</summary>
    public static void WakeUp()
    {
        if (Interlocked.Exchange(ref isWoken, 1) == 0)
            Woken.Set();
    }

    /// <summary>Runs one frame of the given length.</summary>
    public static void Step(double seconds = FrameLength) => Step(seconds, null);

    /// <summary>Runs frames of the usual length until the given time has passed.</summary>
    public static void StepFor(double seconds)
    {
        for (var left = seconds; left > FrameLength / 2; left -= FrameLength)
            Step();
    }

    /// <summary>
    /// Runs frames in real time until <see cref="Quit"/> is called or the system ends the program. Returns the exit code.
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

    /// <summary>Makes <see cref="Run()"/> return after the current frame.</summary>
    public static void Quit(string reason, int code = 0)
    {
        if (exitCode is not null)
            return;
        Log.Info($"Quitting: {reason}");
        exitCode = code;
        WakeUp();
    }

    /// <summary>Notifies all running components that the window has gained or lost the focus.</summary>
    public static void ReportFocus(bool focused) =>
        Hooks.Run(Hook.FocusChanged, focused ? static c => c.OnFocusChanged(true) : static c => c.OnFocusChanged(false));

    /// <summary>Notifies all running components that the program has been suspended or resumed.</summary>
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
        Remains.EndFrame();
    }

    private static void Simulate()
    {
        // A tolerance for rounding errors, which would otherwise skip a step now and then.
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
        // Actions that are posted meanwhile wait for the next frame.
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
