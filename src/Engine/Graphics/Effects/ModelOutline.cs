namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws a line around the models of its object and its children. Parts that are hidden by something else show as a striped
/// shape.
/// </summary>
public sealed class ModelOutline : Component
{
    internal static readonly List<ModelOutline> Running = [];

    private readonly List<MeshRenderer> parts = [];

    public Color Colour { get; set; } = Color.White;

    /// <summary>
    /// The line's width, in pixels of a picture that is 720 pixels high. With 0 there is no line, and only the shapes of hidden
    /// parts are drawn.
    /// </summary>
    public float Width { get; set; } = 2.5f;

    /// <summary>The colour of the hidden parts.</summary>
    public Color Shade { get; set; } = new(0.2f, 0.2f, 0.25f);

    /// <summary>
    /// Whether hidden parts show as a shape without gaps and with the line around it, so that they are seen on any background.
    /// </summary>
    public bool IsSolidWhenHidden { get; set; }

    /// <summary>Objects that aren't among the children but belong to the model, such as mounted missiles.</summary>
    public IReadOnlyList<SceneObject> Attached { get; set; } = [];

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    /// <summary>
    /// The meshes of the model and of attached objects that a camera sees in this frame. Glowing and transparent ones have no
    /// outline.
    /// </summary>
    internal List<MeshRenderer> FindParts()
    {
        parts.Clear();
        Object.GetAllInTree(parts);
        for (var i = 0; i < Attached.Count; i++)
        {
            if (Attached[i].IsAlive())
                Attached[i].GetAllInTree(parts);
        }
        parts.RemoveAll(static part =>
            part.SeenInFrame != Clock.Frame || !part.IsRunning || !part.IsOutlined || part.Material.Surface != Surface.Solid);
        return parts;
    }
}
