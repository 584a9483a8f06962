namespace Ironvale.Engine.Graphics;

/// <summary>
/// A picture stuck onto a model: flags, badges, scratches. It is projected along the object's forward onto whatever
/// part of the model lies within the object's box, which is as large as the object's scale.
/// </summary>
public sealed class Decal : Component
{
    private static readonly Dictionary<Texture, Material> Materials = [];

    private MeshRenderer? renderer;
    private bool isDue;

    public TextureAtlas? Atlas { get; set; }

    /// <summary>Which picture of the atlas.</summary>
    public int Region { get; set; }

    /// <summary>The model whose active meshes it may stick to; null means the object's root with all below it.</summary>
    public SceneObject? Onto { get; set; }

    /// <summary>The projected surface; null before <see cref="Bake"/>. Its colours can be written to, for fading.</summary>
    public Mesh? Mesh => renderer?.Mesh;

    public bool IsBaked => renderer is not null;

    /// <summary>Picks the first picture of that name; without one, the present picture stays.</summary>
    public bool Select(string name)
    {
        if (Atlas?.IndexOf(name) is not (>= 0 and var index))
            return false;
        Region = index;
        return true;
    }

    /// <summary>Projects the picture late in this frame, when everything stands where it belongs.</summary>
    public void BakeLate() => isDue = true;

    /// <summary>Projects the picture onto the model as it stands now; afterwards it moves with its object.</summary>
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
            material = new Material(texture.Name, Surface.Transparent) { Texture = texture };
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
