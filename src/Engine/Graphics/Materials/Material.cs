namespace Ironvale.Engine.Graphics;

/// <summary>
/// The look of a surface. Several renderers can share a material, and a change applies to all of them. Settings of a single
/// renderer are in <see cref="MeshRenderer"/>, such as <see cref="MeshRenderer.Paint"/>.
/// </summary>
public sealed class Material(string name, Surface surface = Surface.Solid)
{
    /// <summary>Has no texture: it shows the colours of the mesh and the renderer's paint.</summary>
    public static readonly Material Plain = new("plain");

    public static readonly Material Ground = new("ground", Surface.Ground);

    public string Name { get; } = name;

    public Surface Surface { get; } = surface;

    /// <summary>The colour of the parts of a mesh that take paint. Its opacity applies to the whole mesh.</summary>
    public Color Colour { get; set; } = Color.White;

    /// <summary>Multiplied with the colours of the mesh.</summary>
    public Texture? Texture { get; set; }

    /// <summary>
    /// An atlas of patterns that are projected onto the mesh from its sides. The properties "_CamoPatternUV" and
    /// "_DestructUV" select parts of it.
    /// </summary>
    public Texture? Patterns { get; set; }

    /// <summary>How much the surface glows, from 0 to 1.</summary>
    public float Emission { get; set; }

    /// <summary>
    /// Whether a camera's <see cref="Clearing"/> cuts the surface where it hides the ground there. For houses and other tall things.
    /// </summary>
    public bool Opens { get; init; }

    public PropertySet Properties { get; } = new();

    public override string ToString() => Name;
}
