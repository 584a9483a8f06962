namespace Ironvale.Engine.UI;

/// <summary>The ways in which the player reaches the interface.</summary>
public static class UiInput
{
    static UiInput() => GameLoop.Resetting += Reset;

    public static PointerModule Pointer { get; private set; } = new();

    public static ActionModule Actions { get; private set; } = new();

    /// <summary>Whether keys or a pad were used last, so that the focused object must show.</summary>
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
