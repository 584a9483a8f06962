namespace Ironvale.Engine.Input;

/// <summary>
/// An input with a value from 0 to 1: a key, a button, one direction of a stick, or an action that several of them
/// trigger. It is pressed or released at most once per frame, so that code that checks it once per frame misses no short
/// press.
/// </summary>
public class Control(string name)
{
    private const float PressPoint = 0.5f;

    // In seconds. The delay isn't a multiple of the usual frame time, so that rounding errors can't count a repeat twice.
    private const double RepeatDelay = 0.401;
    private const double RepeatInterval = 0.1;

    private long pressedIn = -1;
    private long releasedIn = -1;
    private long changedIn = -1;
    private long turnedIn = -1;
    private bool isDown;
    private bool isSwallowed;

    public string Name { get; } = name;

    public float Value { get; private set; }

    public bool IsHeld { get; private set; }

    public bool WasPressed => pressedIn == Clock.Frame;

    /// <summary>The real time of the last press; negative infinity if there was none.</summary>
    public double PressedAt { get; private set; } = double.NegativeInfinity;

    public bool WasReleased => releasedIn == Clock.Frame;

    /// <summary>
    /// True repeatedly while the control is held, but not in the frame of the press. The intervals are the same when the game is
    /// paused.
    /// </summary>
    public bool WasRepeated
    {
        get
        {
            if (!IsHeld || WasPressed)
                return false;
            var held = Clock.RealTime - PressedAt;
            return Repeats(held) > Repeats(held - Clock.RealFrameTime);
        }
    }

    /// <summary>
    /// Whether a selection moves by one step: when the control is pressed, and repeatedly while it is held.
    /// </summary>
    public bool Steps => WasPressed || WasRepeated;

    public bool HasChanged => changedIn == Clock.Frame;

    /// <summary>
    /// Ignores the current press: until the control is released and pressed again, it counts as not held.
    /// <see cref="WasReleased"/> isn't set.
    /// </summary>
    public void Swallow()
    {
        isSwallowed = isDown;
        Value = 0;
        IsHeld = false;
        pressedIn = -1;
        releasedIn = -1;
        changedIn = -1;
    }

    /// <summary>
    /// Whether the control can take this value in this frame. A control can be pressed or released only once per frame; a second
    /// change must wait for the next one.
    /// </summary>
    internal bool CanTake(float value) => turnedIn != Clock.Frame || value >= PressPoint == isDown;

    internal void Set(float value)
    {
        var down = value >= PressPoint;
        if (down != isDown)
            turnedIn = Clock.Frame;
        isDown = down;
        isSwallowed &= down;
        if (isSwallowed || value == Value)
            return;
        Value = value;
        changedIn = Clock.Frame;
        if (down == IsHeld)
            return;
        IsHeld = down;
        if (down)
        {
            pressedIn = Clock.Frame;
            PressedAt = Clock.RealTime;
        }
        else
            releasedIn = Clock.Frame;
    }

    private static int Repeats(double held) => held < RepeatDelay ? 0 : 1 + (int)((held - RepeatDelay) / RepeatInterval);

    public override string ToString() => Name;
}
