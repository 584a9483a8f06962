/*
 * Keeps one group for each pair of mesh and material in use. Adding a renderer creates its group
 * if needed, and removing the last one drops the group from both ByLook and Groups, which must
 * list the same groups. A renderer holds its group and its index there, so it is removed without a
 * search.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>All running renderers, grouped by what can be drawn in one go.</summary>
internal static class Scenery
{
    private static readonly Dictionary<(Mesh, Material), SceneryGroup> ByLook = [];

    public static List<SceneryGroup> Groups { get; } = [];

    public static void Add(MeshRenderer renderer, Mesh mesh, Material material)
    {
        if (!ByLook.TryGetValue((mesh, material), out var group))
        {
            ByLook.Add((mesh, material), group = new SceneryGroup(mesh, material));
            Groups.Add(group);
        }
        group.Add(renderer);
    }

    public static void Remove(MeshRenderer renderer)
    {
        // A renderer without a group is ignored, so a second removal does nothing.
        if (renderer.Group is not { } group)
            return;
        group.Remove(renderer);
        if (group.Renderers.Count > 0)
            return;
        ByLook.Remove((group.Mesh, group.Material));
        Groups.Remove(group);
    }
}

/// <summary>Renderers that share mesh and material.</summary>
internal sealed class SceneryGroup(Mesh mesh, Material material)
{
    public Mesh Mesh { get; } = mesh;

    public Material Material { get; } = material;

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
        // The last renderer fills the gap, so order isn't kept: removing index 1 of 4 moves index
        // 3 to 1.
        Renderers[renderer.IndexInGroup] = last;
        last.IndexInGroup = renderer.IndexInGroup;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.Group = null;
    }
}
