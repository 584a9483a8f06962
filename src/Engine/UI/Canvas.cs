using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

public enum CanvasMode
{
    /// <summary>Drawn over the screen. One unit of the world is one pixel, from the bottom left corner.</summary>
    Overlay,

    /// <summary>Placed in front of a camera so that it fills the view. Its points are positions in the world.</summary>
    Camera,

    /// <summary>Placed in the world, at its object's position.</summary>
    World,
}

/// <summary>
/// Shows the interface objects below its object and passes pointer events to them, unless it is disabled. All canvases are drawn
/// over the cameras' pictures, those in overlay mode last.
/// </summary>
public sealed partial class Canvas : Component
{
    private static readonly List<Canvas> Running = [];

    private UiRect? rect;

    /// <summary>All enabled canvases; the topmost is the last.</summary>
    internal static IReadOnlyList<Canvas> All => Running;

    /// <summary>
    /// The share of the screen's height that canvases over the screen leave free at the top, such as for a banner. They are laid
    /// out below it as on a lower screen.
    /// </summary>
    public static float FreeTop { get; set; }

    /// <summary>Whether this canvas also uses what <see cref="FreeTop"/> leaves free.</summary>
    public bool UsesFreeTop { get; set; }

    public CanvasMode Mode { get; set; }

    /// <summary>The camera for modes other than overlay; null for the main camera.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The distance from the camera in metres, for the mode <see cref="CanvasMode.Camera"/>.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>
    /// The screen size in pixels for which the interface is designed. On other screens the whole interface is scaled.
    /// </summary>
    public Vector2 ReferenceSize { get; set; } = new(1280, 720);

    /// <summary>
    /// How much the screen's height determines the scale, from 0 for the width alone to 1 for the height alone. If null, both
    /// count equally; on screens that are wider in proportion than <see cref="ReferenceSize"/> only the height counts, so that
    /// elements don't overlap vertically.
    /// </summary>
    public float? HeightShare { get; set; }

    private int order;

    /// <summary>
    /// Canvases with a higher order are on top. Of two canvases with the same order, the one that was enabled later is on top.
    /// Canvases in overlay mode are above those in other modes, whatever their order.
    /// </summary>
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

    /// <summary>The pixels per unit; 1 for a canvas in the world.</summary>
    public float ScaleFactor => Mode == CanvasMode.World ? 1 : FactorFor(ScreenSize, ReferenceSize, HeightShare);

    /// <summary>The canvas to which an object belongs, or null.</summary>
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

    // An insertion sort, which keeps the order of canvases with the same level.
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
