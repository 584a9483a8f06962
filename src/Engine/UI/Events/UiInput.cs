namespace Ironvale.Engine.UI;

/// <summary>The modules through which the player uses the interface.</summary>
public static class UiInput
{
    static UiInput() => GameLoop.Resetting += Reset;

    public static PointerModule Pointer { get; private set; } = new();

    public static ActionModule Actions { get; private set; } = new();

    /// <summary>Whether keys or a gamepad were used last, so that the focused object must be visibly marked.</summary>
    public static bool ShowsFocus { get; internal set; }

    /// <summary>
    /// Called when something appears that the player may not have noticed yet, such as the panel below one that has just closed.
    /// A player who goes on pressing means what was there before, so presses are ignored until a pause. Those on a widget to which
    /// the player has moved the pointer or the focus since do count.
    /// </summary>
    /// <param name="seconds">The least length of the pause; 0 if the player has noticed already.</param>
    public static void AwaitPause(double seconds)
    {
        Pointer.AwaitPause(seconds);
        Actions.AwaitPause(seconds);
    }

    internal static void Update()
    {
        if (Pointer.Enabled)
            Pointer.Update();
        if (Actions.Enabled)
            Actions.Update();
    }

    private static void Reset()
    {
        Pointer = new PointerModule();
        Actions = new ActionModule();
        ShowsFocus = false;
    }
}
