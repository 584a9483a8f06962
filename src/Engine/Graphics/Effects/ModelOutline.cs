namespace Ironvale.Engine.Graphics;

/// <summary>
/// A line around everything below its object, on top of the scenery, so that the thing is found at a glance. What stands before
/// it hides it no more: there it shows as a shape in one colour.
/// </summary>
public sealed class ModelOutline : Component
{
    internal static readonly List<ModelOutline> Running = [];

    private readonly List<MeshRenderer> parts = [];

    public Color Colour { get; set; } = Color.White;

    /// <summary>In pixels of a picture that is 720 high.</summary>
    public float Width { get; set; } = 2.5f;

    /// <summary>Of what is hidden.</summary>
    public Color Shade { get; set; } = new(0.2f, 0.2f, 0.25f);

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    /// <summary>Its meshes that a camera sees in this frame. Light and glass have no outline.</summary>
    internal List<MeshRenderer> FindParts()
    {
        parts.Clear();
        Object.GetAllInTree(parts);
        parts.RemoveAll(static part =>
            part.SeenInFrame != Clock.Frame || !part.IsRunning || !part.IsOutlined || part.Material.Surface != Surface.Solid);
        return parts;
    }
}
