namespace Ironvale.Engine.UI;

/// <summary>The modules through which the player uses the interface.</summary>
public static class UiInput
{
    static UiInput() => GameLoop.Resetting += Reset;

    public static PointerModule Pointer { get; private set; } = new();

    public static ActionModule Actions { get; private set; } = new();

    /// <summary>Whether keys or a gamepad were used last, so that the focused object must be visibly marked.</summary>
    public static bool ShowsFocus { get; internal set; }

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
