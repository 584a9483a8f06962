namespace Ironvale.Engine.Input;

public enum TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Cancelled = 4 }

/// <summary>A finger on the touch screen. Positions are pixels from the bottom left corner of the window.</summary>
/// <param name="FingerId">The finger's number. It stays the same until the finger is lifted.</param>
/// <param name="Phase">What the finger did in this frame.</param>
/// <param name="Position">The current position.</param>
/// <param name="Moved">The distance moved in this frame.</param>
public readonly record struct Finger(int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Moved)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

/// <summary>
/// The fingers on the touch screen. They don't move the mouse. On a device with a touch screen, a mouse counts as a finger.
/// </summary>
public static class TouchScreen
{
    private static readonly List<Finger> Fingers = [];

    /// <summary>All fingers, in the order in which they touched the screen, including those lifted in this frame.</summary>
    public static IReadOnlyList<Finger> Touches => Fingers;

    /// <summary>The real time at which a finger last touched the screen; negative infinity if none did.</summary>
    public static double TouchedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>The device's acceleration, in units of gravity; 0 without a sensor.</summary>
    public static Vector3 Acceleration { get; internal set; }

    public static Finger? Find(int fingerId)
    {
        foreach (var touch in Fingers)
        {
            if (touch.FingerId == fingerId)
                return touch;
        }
        return null;
    }

    internal static void BeginFrame()
    {
        for (var i = Fingers.Count - 1; i >= 0; i--)
        {
            if (Fingers[i].IsOver)
                Fingers.RemoveAt(i);
            else
                Fingers[i] = Fingers[i] with { Phase = TouchPhase.Stationary, Moved = default };
        }
    }

    /// <summary>
    /// Applies an event. Returns false when it must wait for the next frame: when it ends a touch that began in this frame, or
    /// when the finger's last touch ended in this frame.
    /// </summary>
    internal static bool Take(int fingerId, TouchPhase phase, Vector2 position)
    {
        var index = Fingers.FindIndex(touch => touch.FingerId == fingerId);
        if (index < 0)
        {
            if (phase == TouchPhase.Began)
            {
                Fingers.Add(new Finger(fingerId, phase, position, default));
                TouchedAt = Clock.RealTime;
            }
            return true;
        }
        var known = Fingers[index];
        if (known.IsOver || (known.Phase == TouchPhase.Began && phase >= TouchPhase.Ended))
            return false;
        Fingers[index] = new Finger(
            fingerId,
            known.Phase == TouchPhase.Began || phase == TouchPhase.Began ? known.Phase : phase,
            position,
            known.Moved + position - known.Position);
        return true;
    }

    internal static void Reset()
    {
        Fingers.Clear();
        TouchedAt = double.NegativeInfinity;
        Acceleration = default;
    }
}
