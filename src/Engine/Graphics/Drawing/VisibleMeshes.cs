namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Consecutive copies of one mesh, which take one draw call.</summary>
/// <param name="HasLooks">Whether any copy has shader properties, such as camouflage colours.</param>
internal readonly record struct MeshRun(Mesh Mesh, Material Material, int First, int Count, bool HasLooks);

/// <summary>The meshes that a camera or the sun sees.</summary>
internal sealed class VisibleMeshes
{
    private Instance[] instances = new Instance[256];
    private int count;
    private bool hasLooks;

    public List<MeshRun> Runs { get; } = [];

    public ReadOnlySpan<Instance> Instances => instances.AsSpan(0, count);

    /// <summary>The number of runs before the particles that have a mesh, such as smoke, which are added last.</summary>
    public int SceneryRuns { get; private set; }

    /// <summary>The box around all meshes that <see cref="FindSeen"/> has found.</summary>
    public Bounds Bounds { get; private set; }

    public void Clear()
    {
        Runs.Clear();
        count = 0;
        Bounds = Bounds.Empty;
    }

    /// <summary>Finds the meshes that a camera sees, and marks their renderers as seen.</summary>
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

    /// <summary>Finds the meshes that cast shadows in the sun's view.</summary>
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

    /// <summary>Called after the last mesh that isn't a particle.</summary>
    public void EndScenery() => SceneryRuns = Runs.Count;

    public void Add(in Instance instance)
    {
        if (count == instances.Length)
            Array.Resize(ref instances, count * 2);
        instances[count++] = instance;
        hasLooks |= instance.Look > 0;
    }

    /// <summary>Groups the copies that were added since <paramref name="first"/> into one draw call.</summary>
    public void Close(Mesh mesh, Material material, int first)
    {
        if (count > first)
            Runs.Add(new MeshRun(mesh, material, first, count - first, hasLooks));
        hasLooks = false;
    }
}
