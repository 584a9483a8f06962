namespace Ironvale.Engine.Graphics;

/// <summary>All active renderers, in groups that can be drawn together.</summary>
internal static class Scenery
{
    private static readonly Dictionary<(Mesh, Material), SceneryGroup> ByLook = [];

    // Groups are reused, because turning wheels and tracks change their meshes all the time and shouldn't produce garbage.
    private static readonly Stack<SceneryGroup> Empty = [];

    public static List<SceneryGroup> Groups { get; } = [];

    public static void Add(MeshRenderer renderer, Mesh mesh, Material material)
    {
        if (!ByLook.TryGetValue((mesh, material), out var group))
        {
            if (!Empty.TryPop(out group))
                group = new SceneryGroup();
            group.Mesh = mesh;
            group.Material = material;
            ByLook.Add((mesh, material), group);
            Groups.Add(group);
        }
        group.Add(renderer);
    }

    public static void Remove(MeshRenderer renderer)
    {
        if (renderer.Group is not { } group)
            return;
        group.Remove(renderer);
        if (group.Renderers.Count > 0)
            return;
        ByLook.Remove((group.Mesh, group.Material));
        Groups.Remove(group);
        group.Mesh = null!;
        group.Material = null!;
        Empty.Push(group);
    }
}

/// <summary>The active renderers that share a mesh and a material.</summary>
internal sealed class SceneryGroup
{
    public Mesh Mesh { get; set; } = null!;

    public Material Material { get; set; } = null!;

    public List<MeshRenderer> Renderers { get; } = [];

    public void Add(MeshRenderer renderer)
    {
        renderer.Group = this;
        renderer.IndexInGroup = Renderers.Count;
        Renderers.Add(renderer);
    }

    public void Remove(MeshRenderer renderer)
    {
        var last = Renderers[^1];
        Renderers[renderer.IndexInGroup] = last;
        last.IndexInGroup = renderer.IndexInGroup;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.Group = null;
    }
}
