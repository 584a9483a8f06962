namespace Ironvale.Engine.Input;

/// <summary>
/// One thing to press, from 0 at rest to 1: a key, a button, half of a stick's axis, or an action bound to several of them.
/// It is pressed or released at most once per frame, so that nobody who looks once per frame misses a tap.
/// </summary>
public class Control(string name)
{
    private const float PressPoint = 0.5f;

    // Not a whole number of usual frames, so that rounding can't count a repeat twice.
    private const double RepeatDelay = 0.401;
    private const double RepeatInterval = 0.1;

    private double pressedAt;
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

    public bool WasReleased => releasedIn == Clock.Frame;

    /// <summary>True again and again, in real time, while it is held; not in the frame of the press itself.</summary>
    public bool WasRepeated
    {
        get
        {
            if (!IsHeld || WasPressed)
                return false;
            var held = Clock.RealTime - pressedAt;
            return Repeats(held) > Repeats(held - Clock.RealFrameTime);
        }
    }

    /// <summary>Moves a choice by one: when it is pressed, and again and again while it is held.</summary>
    public bool Steps => WasPressed || WasRepeated;

    public bool HasChanged => changedIn == Clock.Frame;

    /// <summary>
    /// Lets go without a release, and stays at rest until it really is released: the press reaches nobody else.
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

    /// <summary>False when it would turn a second time within this frame; that must wait for the next one.</summary>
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
            pressedAt = Clock.RealTime;
        }
        else
            releasedIn = Clock.Frame;
    }

    private static int Repeats(double held) => held < RepeatDelay ? 0 : 1 + (int)((held - RepeatDelay) / RepeatInterval);

    public override string ToString() => Name;
}
