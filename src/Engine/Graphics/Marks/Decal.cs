namespace Ironvale.Engine.Graphics;

/// <summary>
/// A picture on the surface of a model, such as a flag, a badge or scratches. It is projected in the object's forward
/// direction onto the parts of the model inside the object's box, whose size is the object's scale.
/// </summary>
public sealed class Decal : Component
{
    private static readonly Dictionary<Texture, Material> Materials = [];

    private MeshRenderer? renderer;
    private bool isDue;

    public TextureAtlas? Atlas { get; set; }

    /// <summary>The number of the picture in the atlas.</summary>
    public int Region { get; set; }

    /// <summary>
    /// The model whose active meshes can get the picture. Null for the object's root and everything below it.
    /// </summary>
    public SceneObject? Onto { get; set; }

    /// <summary>The mesh of the projected picture; null before <see cref="Bake"/>.</summary>
    public Mesh? Mesh => renderer?.Mesh;

    public bool IsBaked => renderer is not null;

    /// <summary>
    /// Selects the first picture of that name. Returns false, and keeps the current picture, if there is none.
    /// </summary>
    public bool Select(string name)
    {
        if (Atlas?.IndexOf(name) is not (>= 0 and var index))
            return false;
        Region = index;
        return true;
    }

    /// <summary>Projects the picture at the end of this frame, when all objects are in their places.</summary>
    public void BakeLate() => isDue = true;

    /// <summary>
    /// Projects the picture onto the model in its present position. From then on it moves with its object.
    /// </summary>
    public void Bake()
    {
        isDue = false;
        if (Atlas is null)
            return;
        var mesh = Projection(Atlas[Region]);
        renderer ??= Object.Add(new MeshRenderer { CastsShadow = false });
        renderer.Mesh = mesh;
        renderer.Material = MaterialOf(Atlas.Texture);
    }

    protected internal override void OnLateFrame()
    {
        if (isDue)
            Bake();
    }

    private static Material MaterialOf(Texture texture)
    {
        if (!Materials.TryGetValue(texture, out var material))
        {
            material = new Material(texture.Name, Surface.Decal) { Texture = texture };
            Materials.Add(texture, material);
        }
        return material;
    }

    private Mesh Projection(Rect region)
    {
        var projector = new DecalProjector(Object.WorldMatrix, region);
        foreach (var target in (Onto ?? Object.Root).GetAllInTree<MeshRenderer>())
        {
            if (target != renderer && target.Mesh is { } mesh && target.Material.Surface is Surface.Solid)
                projector.Add(mesh, target.Object.WorldMatrix);
        }
        return projector.Build(Name);
    }
}
