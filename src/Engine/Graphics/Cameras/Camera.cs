namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws the objects of its layers, seen from its object's position in the forward direction, onto the screen or into a
/// texture. Each camera has its own light and shadows. Screen positions are pixels from the bottom left corner.
/// </summary>
public sealed partial class Camera : Component
{
    /// <summary>All enabled cameras, in drawing order.</summary>
    internal static readonly List<Camera> Running = [];

    /// <summary>The enabled camera that draws last onto the screen, or null.</summary>
    public static Camera? Main => Running.FindLast(static camera => camera.Target is null);

    public bool IsOrthographic { get; set; } = true;

    /// <summary>Half the height of an orthographic camera's view, in metres.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>The full vertical angle of a perspective camera's view, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 200;

    /// <summary>The mask of the layers to draw.</summary>
    public int LayerMask { get; set; } = Layers.Everything;

    private float depth;

    /// <summary>Cameras draw in the order of their depths; those that draw into textures come first.</summary>
    public float Depth
    {
        get => depth;
        set
        {
            depth = value;
            Sort();
        }
    }

    /// <summary>
    /// The colour behind everything. Null keeps what cameras with a lower depth have drawn. In a texture the colour's
    /// opacity is kept.
    /// </summary>
    public Color? Background { get; set; } = Color.Clear;

    /// <summary>The texture to draw into; null for the screen.</summary>
    public RenderTexture? Target { get; set; }

    public Lighting Lighting { get; } = new();

    /// <summary>Whether the camera draws the pictures on the ground, such as craters.</summary>
    public bool ShowsGroundMarks { get; set; }

    /// <summary>
    /// Whether the camera draws the lines of <see cref="ModelOutline"/>, and the shapes of outlined objects that something else
    /// hides.
    /// </summary>
    public bool ShowsOutlines { get; set; } = true;

    /// <summary>The ground that no tall thing hides; null for none. Only orthographic cameras have one.</summary>
    public Clearing? Clearing { get; set; }

    private static void Sort() =>
        Running.Sort(static (a, b) => (a.Target is null, a.depth).CompareTo((b.Target is null, b.depth)));

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Sort();
    }

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        seen.Clear();
    }
}
