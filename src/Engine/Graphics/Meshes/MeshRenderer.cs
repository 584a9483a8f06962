namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws a mesh at its object's position. Renderers with the same mesh and material are drawn together, so many of them
/// cost little more than one. Without a window nothing is drawn, but the bounds are known.
/// </summary>
public sealed partial class MeshRenderer : Component
{
    private Mesh? mesh;
    private Material material = Material.Plain;
    private PropertySet? properties;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            Regroup();
        }
    }

    /// <summary>
    /// The material, which other renderers may share. To change it for this renderer alone, assign another one.
    /// </summary>
    public Material Material
    {
        get => material;
        set
        {
            material = value;
            Regroup();
        }
    }

    /// <summary>
    /// The colour of the parts of the mesh that were built after <see cref="MeshBuilder.Painted"/>. It is multiplied by the
    /// material's colour.
    /// </summary>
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

    /// <summary>
    /// Whether a <see cref="ModelOutline"/> includes this mesh. Set it to false for thin meshes, which the outline would cover
    /// completely.
    /// </summary>
    public bool IsOutlined { get; set; } = true;

    /// <summary>Shader values for this renderer alone. They take precedence over those of the material.</summary>
    public PropertySet Properties => properties ??= new PropertySet();

    /// <summary>Whether any camera drew the renderer in the last frame. Always false without a window.</summary>
    public bool IsSeen { get; internal set; }

    /// <summary>The box around the mesh in the world. It is also known while the renderer is inactive.</summary>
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
