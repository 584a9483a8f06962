namespace Ironvale.Engine.Platform;

/// <summary>The size of what the player looks at. The window reports it; without one it keeps the size it has.</summary>
public static class Display
{
    private const float UsualDotsPerInch = 96;

    static Display() => GameLoop.Resetting += () => Changed = null;

    /// <summary>In pixels. Interface and pointer positions count from the bottom left corner.</summary>
    public static Vector2 Size { get; private set; } = new(1280, 720);

    /// <summary>96 when the screen doesn't say.</summary>
    public static float DotsPerInch { get; private set; } = UsualDotsPerInch;

    public static event Action? Changed;

    /// <summary>Called by the window, and by tests that play on another screen.</summary>
    public static void Report(Vector2 size, float dotsPerInch = UsualDotsPerInch)
    {
        if (dotsPerInch <= 0)
            dotsPerInch = UsualDotsPerInch;
        if (size == Size && dotsPerInch == DotsPerInch)
            return;
        (Size, DotsPerInch) = (size, dotsPerInch);
        Changed?.Invoke();
    }
}
