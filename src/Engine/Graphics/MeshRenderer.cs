namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws a mesh where its object stands. Without a window it still knows its size.
/// Many renderers with the same mesh and material cost little more than one.
/// </summary>
public sealed class MeshRenderer : Component
{
    public Mesh? Mesh { get; set; }

    /// <summary>Shared with others. Assign a copy to change it for this renderer alone.</summary>
    public Material Material { get; set; } = Material.Plain;

    /// <summary>Colours the parts of the mesh that take paint, together with the material's colour.</summary>
    public Color Paint { get; set; } = Color.White;

    public bool CastsShadow { get; set; } = true;

    /// <summary>This renderer's own values, which go before the material's; null while it has none.</summary>
    [Authored] private PropertySet? properties;

    public PropertySet Properties => properties ??= new PropertySet();

    internal PropertySet? OwnProperties => properties;

    /// <summary>Whether any camera drew it in the last frame. Without a window nothing is ever seen.</summary>
    public bool IsSeen { get; internal set; }

    /// <summary>The box around it in the world, also while it is inactive.</summary>
    public Bounds WorldBounds => Mesh is null ? Bounds.Empty : Mesh.Bounds.Transformed(Object.WorldMatrix);
}
