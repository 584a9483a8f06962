namespace Ironvale.Engine.Graphics;

/// <summary>
/// What a mesh is made of. Shared by all renderers that name it, so a change shows on all of them; what only one of them shows
/// is set there, as <see cref="MeshRenderer.Paint"/> is.
/// </summary>
public sealed class Material(string name, Surface surface = Surface.Solid)
{
    /// <summary>Vertex colours and nothing else.</summary>
    public static readonly Material Plain = new("plain");

    public static readonly Material Ground = new("ground", Surface.Ground);

    public string Name { get; } = name;

    public Surface Surface { get; } = surface;

    /// <summary>Paint over the parts of a mesh that take paint; its opacity holds for all of it.</summary>
    public Color Colour { get; set; } = Color.White;

    /// <summary>Multiplied with the vertex colours of meshes that have texture coordinates.</summary>
    public Texture? Texture { get; set; }

    /// <summary>
    /// The atlas that "_CamoPatternUV" and "_DestructUV" name parts of: patterns laid over the mesh from its sides.
    /// </summary>
    public Texture? Patterns { get; set; }

    /// <summary>How much it shines by itself, from 0 to 1.</summary>
    public float Emission { get; set; }

    public PropertySet Properties { get; } = new();

    public override string ToString() => Name;
}
