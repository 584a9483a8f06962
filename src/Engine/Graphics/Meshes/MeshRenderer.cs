namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws a mesh where its object stands. Without a window it still knows its size.
/// Many renderers with the same mesh and material cost little more than one.
/// </summary>
public sealed partial class MeshRenderer : Component
{
    [Authored] private Mesh? mesh;
    [Authored] private Material material = Material.Plain;
    [Authored] private PropertySet? properties;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            Regroup();
        }
    }

    /// <summary>Shared with others. Assign a copy to change it for this renderer alone.</summary>
    public Material Material
    {
        get => material;
        set
        {
            material = value;
            Regroup();
        }
    }

    /// <summary>Colours the parts of the mesh that take paint, together with the material's colour.</summary>
    public Color Paint
    {
        get;
        set
        {
            field = value;
            instance.Paint = value;
        }
    } = Color.White;

    public bool CastsShadow { get; set; } = true;

    /// <summary>Whether a <see cref="ModelOutline"/> goes around it. Thin things would become all line.</summary>
    public bool IsOutlined { get; set; } = true;

    /// <summary>This renderer's own values, which go before the material's.</summary>
    public PropertySet Properties => properties ??= new PropertySet();

    /// <summary>Whether any camera drew it in the last frame. Without a window nothing is ever seen.</summary>
    [NotAuthored] public bool IsSeen { get; internal set; }

    /// <summary>The box around it in the world, also while it is inactive.</summary>
    public Bounds WorldBounds => mesh is null ? Bounds.Empty : mesh.Bounds.Transformed(Object.WorldMatrix);

    internal SceneryGroup? Group { get; set; }

    internal int IndexInGroup { get; set; }

    protected internal override void OnEnabled() => Regroup();

    protected internal override void OnDisabled()
    {
        Regroup();
        IsSeen = false;
    }

    private void Regroup()
    {
        Scenery.Remove(this);
        ForgetLook();
        poseVersion = -1;
        if (IsRunning && mesh is not null)
            Scenery.Add(this, mesh, material);
    }
}
