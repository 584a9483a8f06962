namespace Ironvale.Engine.Objects;

/// <summary>
/// What a <see cref="Routine"/> yields to be resumed later. A wait can be reused, also by several routines.
/// </summary>
public abstract class Wait
{
    /// <summary>
    /// Waits until the frame has been drawn. If that has already happened, waits for the end of the next frame.
    /// </summary>
    public static Wait EndOfFrame { get; } = new FrameEnd();

    /// <summary>Waits until more than the given seconds of game time have passed.</summary>
    public static Wait Seconds(double seconds) => new Delay(seconds, real: false);

    /// <summary>Waits until more than the given seconds of real time have passed, also while the time scale is 0.</summary>
    public static Wait RealSeconds(double seconds) => new Delay(seconds, real: true);

    /// <summary>Waits until the condition is true. It is evaluated once per frame.</summary>
    public static Wait Until(Func<bool> condition) => new Condition(condition);

    internal abstract bool IsOver(in WaitStart since);

    private sealed class FrameEnd : Wait
    {
        internal override bool IsOver(in WaitStart since) => true;
    }

    private sealed class Delay(double seconds, bool real) : Wait
    {
        internal override bool IsOver(in WaitStart since) =>
            real ? Clock.HasReallyPassed(since.RealTime, seconds) : Clock.HasPassed(since.GameTime, seconds);
    }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver(in WaitStart since) => condition();
    }
}

/// <summary>The time at which a routine began to wait.</summary>
internal readonly record struct WaitStart(double GameTime, double RealTime, long Frame, bool AfterDrawing);
