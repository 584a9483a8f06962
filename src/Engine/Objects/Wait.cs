namespace Ironvale.Engine.Objects;

/// <summary>
/// What a <see cref="Routine"/> yields to be resumed later. One wait can be yielded again and again, by several routines.
/// </summary>
public abstract class Wait
{
    /// <summary>After drawing; yielded once the frame has drawn, it means the next frame's end.</summary>
    public static Wait EndOfFrame { get; } = new FrameEnd();

    /// <summary>The first frame at which strictly more than that many seconds of game time have passed.</summary>
    public static Wait Seconds(double seconds) => new Delay(seconds, real: false);

    /// <summary>The same in real time, which goes on at time scale 0.</summary>
    public static Wait RealSeconds(double seconds) => new Delay(seconds, real: true);

    /// <summary>Asked once per frame.</summary>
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

/// <summary>When a routine began to wait.</summary>
internal readonly record struct WaitStart(double GameTime, double RealTime, long Frame, bool AfterDrawing);
