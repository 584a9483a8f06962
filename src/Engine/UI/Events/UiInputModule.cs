using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>A way in which the player uses the interface. Each module can be disabled.</summary>
public abstract class UiInputModule
{
    // The pause after which presses count for what has appeared; 0 if nothing has.
    private double pause;
    private double busyAt = double.NegativeInfinity;

    public bool Enabled { get; set; } = true;

    /// <summary>
    /// The device that the player uses. For the module of mouse and touch screen, it is the touch screen, or null for the mouse.
    /// For the module of keys and gamepads, it is the gamepad, remote control or touch screen that was used last, even if a key
    /// was pressed since; null if there was none.
    /// </summary>
    public InputDevice? Device { get; protected set; }

    internal abstract void Update();

    /// <inheritdoc cref="UiInput.AwaitPause"/>
    internal virtual void AwaitPause(double seconds) => pause = seconds;

    /// <summary>Whether a press that begins now isn't meant for what lies there.</summary>
    /// <param name="isNoticed">Whether the player has moved the pointer there on purpose.</param>
    private protected bool IsStray(bool isNoticed)
    {
        if (isNoticed || Clock.RealTime - busyAt >= pause)
            pause = 0;
        return pause > 0;
    }

    /// <summary>Called while the player holds a button.</summary>
    private protected void NoteUse() => busyAt = Clock.RealTime;

    /// <summary>
    /// Sends an event to an object and then to its ancestors. Returns the object that has taken it, or null.
    /// </summary>
    internal static SceneObject? Tell(SceneObject? target, UiEvent happened)
    {
        happened.Target = target;
        for (var o = target; o.IsAlive(); o = o.Parent)
        {
            TellOnly(o, happened);
            if (happened.IsTaken)
                return o;
        }
        return null;
    }

    /// <summary>Sends an event only to the listeners on this object.</summary>
    internal static void TellOnly(SceneObject o, UiEvent happened)
    {
        happened.Target ??= o;
        // A listener may add, remove or destroy components, so the number of components is read again each time.
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is { IsRunning: true } and IUiListener listener)
                Guard.Call((listener, happened), static told => told.listener.Hear(told.happened));
        }
    }
}
