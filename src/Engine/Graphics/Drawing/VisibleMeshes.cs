namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Copies of one mesh that stand in a row and are drawn in one call.</summary>
/// <param name="HasLooks">Whether any of them has named properties.</param>
internal readonly record struct MeshRun(Mesh Mesh, Material Material, int First, int Count, bool HasLooks);

/// <summary>What one camera, or its sun, sees of the scenery. Reused frame after frame.</summary>
internal sealed class VisibleMeshes
{
    private Instance[] instances = new Instance[256];
    private int count;
    private bool hasLooks;

    public List<MeshRun> Runs { get; } = [];

    public ReadOnlySpan<Instance> Instances => instances.AsSpan(0, count);

    /// <summary>The box around everything found.</summary>
    public Bounds Bounds { get; private set; }

    public void Clear()
    {
        Runs.Clear();
        count = 0;
        Bounds = Bounds.Empty;
    }

    /// <summary>Finds what a camera sees, and tells the renderers so.</summary>
    public void FindSeen(ReadOnlySpan<Plane> planes, int layerMask, long frame)
    {
        foreach (var group in Scenery.Groups)
        {
            var first = count;
            foreach (var renderer in group.Renderers)
            {
                if (!Layers.Contains(layerMask, renderer.Object.Layer))
                    continue;
                ref readonly var instance = ref renderer.Refresh(out var bounds);
                if (!Frustum.Touches(planes, bounds))
                    continue;
                renderer.SeenInFrame = frame;
                Bounds = Bounds.Including(bounds);
                Add(instance);
            }
            Close(group.Mesh, group.Material, first);
        }
    }

    /// <summary>Finds what casts a shadow into the sun's view.</summary>
    public void FindCasters(ReadOnlySpan<Plane> planes, int layerMask)
    {
        foreach (var group in Scenery.Groups)
        {
            if (group.Material.Surface is not (Surface.Solid or Surface.Ground))
                continue;
            var first = count;
            foreach (var renderer in group.Renderers)
            {
                if (!renderer.CastsShadow || !Layers.Contains(layerMask, renderer.Object.Layer))
                    continue;
                ref readonly var instance = ref renderer.Refresh(out var bounds);
                if (Frustum.Touches(planes, bounds))
                    Add(instance);
            }
            Close(group.Mesh, group.Material, first);
        }
    }

    public void Add(in Instance instance)
    {
        if (count == instances.Length)
            Array.Resize(ref instances, count * 2);
        instances[count++] = instance;
        hasLooks |= instance.Look > 0;
    }

    /// <summary>Everything added since <paramref name="first"/> is a copy of this mesh.</summary>
    public void Close(Mesh mesh, Material material, int first)
    {
        if (count > first)
            Runs.Add(new MeshRun(mesh, material, first, count - first, hasLooks));
        hasLooks = false;
    }
}
