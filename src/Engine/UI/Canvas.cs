using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

public enum CanvasMode
{
    /// <summary>Lies over the screen. One unit of the world is one pixel, counted from the left bottom corner.</summary>
    Overlay,

    /// <summary>Stands in front of a camera and fills its view, so that its points are points of the world.</summary>
    Camera,

    /// <summary>Stands in the world where its object stands.</summary>
    World,
}

/// <summary>
/// Shows the interface objects below it and lets the pointer reach them. Switched off, it does neither.
/// All canvases are drawn over what the cameras see, those in the world first.
/// </summary>
public sealed partial class Canvas : Component
{
    private static readonly List<Canvas> Running = [];

    private UiRect? rect;

    /// <summary>Those that are shown, the topmost last.</summary>
    internal static IReadOnlyList<Canvas> All => Running;

    /// <summary>False in a process whose interface nobody sees or touches.</summary>
    public static bool AreLaidOut { get; set; } = true;

    public CanvasMode Mode { get; set; }

    /// <summary>Who sees it when it is no overlay; null means the main camera.</summary>
    public Camera? Camera { get; set; }

    /// <summary>In front of the camera, in metres.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>The screen size in pixels for which the interface is made. On others it grows or shrinks as a whole.</summary>
    public Vector2 ReferenceSize { get; set; } = new(1280, 720);

    /// <summary>
    /// Which side decides how much it grows: 0 the width, 1 the height, between them a blend of both. Without it that's both alike,
    /// but on screens that are wider than the reference the height alone, or what stands one below the other would overlap.
    /// </summary>
    public float? HeightShare { get; set; }

    [Authored] private int order;

    /// <summary>Canvases with a higher order lie on top; with the same one, those shown later.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (IsRunning)
                Sort();
        }
    }

    public UiRect Rect => rect ??= Object.Get<UiRect>() ?? Object.Add<UiRect>();

    /// <summary>Pixels per unit; 1 for a canvas in the world.</summary>
    public float ScaleFactor => Mode == CanvasMode.World ? 1 : FactorFor(ScreenSize, ReferenceSize, HeightShare);

    /// <summary>The canvas that shows an object, or null.</summary>
    public static Canvas? Of(SceneObject o) => o.GetInAncestors<Canvas>();

    private static float FactorFor(Vector2 screen, Vector2 reference, float? heightShare)
    {
        var x = MathF.Log2(screen.X / reference.X);
        var y = MathF.Log2(screen.Y / reference.Y);
        return MathF.Pow(2, x + (y - x) * (heightShare ?? (x > y ? 1 : 0.5f)));
    }

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Sort();
        FitScreen();
    }

    protected internal override void OnDisabled() => Running.Remove(this);

    // Those of the same order stay as they came.
    private static void Sort()
    {
        for (var i = 1; i < Running.Count; i++)
        {
            for (var k = i; k > 0 && Running[k - 1].Level.CompareTo(Running[k].Level) > 0; k--)
                (Running[k - 1], Running[k]) = (Running[k], Running[k - 1]);
        }
    }

    private (bool, int) Level => (Mode == CanvasMode.Overlay, order);
}
