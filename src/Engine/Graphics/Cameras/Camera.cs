namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws what its layers hold from where its object stands, looking forward: onto the screen or into a texture.
/// It owns its light and its shadows. Screen points are pixels from the bottom left corner.
/// </summary>
public sealed partial class Camera : Component
{
    /// <summary>In the order in which they draw.</summary>
    internal static readonly List<Camera> Running = [];

    /// <summary>The running camera that draws onto the screen last, or null.</summary>
    public static Camera? Main => Running.FindLast(static camera => camera.Target is null);

    public bool IsOrthographic { get; set; } = true;

    /// <summary>Half the height of what an orthographic camera sees, in metres.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>The angle from the lower to the upper edge of what a perspective camera sees, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 200;

    /// <summary>A mask: only renderers on these layers are drawn.</summary>
    public int LayerMask { get; set; } = Layers.Everything;

    /// <summary>Cameras draw in rising order, those into textures before those onto the screen.</summary>
    [Authored] private float depth;

    public float Depth
    {
        get => depth;
        set
        {
            depth = value;
            Sort();
        }
    }

    /// <summary>What is seen where nothing stands; null leaves what lower cameras drew. A texture keeps its opacity.</summary>
    public Color? Background { get; set; } = Color.Clear;

    /// <summary>Null for the screen.</summary>
    public RenderTexture? Target { get; set; }

    public Lighting Lighting { get; } = new();

    /// <summary>Whether it shows the marks on the ground.</summary>
    public bool ShowsGroundMarks { get; set; }

    private static void Sort() =>
        Running.Sort(static (a, b) => (a.Target is null, a.depth).CompareTo((b.Target is null, b.depth)));

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Sort();
    }

    protected internal override void OnDisabled() => Running.Remove(this);
}
