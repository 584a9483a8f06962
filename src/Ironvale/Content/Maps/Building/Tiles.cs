using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Meshes of scattered things such as grass. Each part of the map has its own mesh, so that a camera draws only the parts in
/// view. Shapes are added in world space.
/// </summary>
public sealed class Tiles(string name, Material material)
{
    private const float Size = 24;

    private readonly Dictionary<(int, int), MeshBuilder> parts = [];

    /// <summary>Returns the mesh builder of the part around a place.</summary>
    public MeshBuilder At(float x, float z)
    {
        var key = ((int)MathF.Floor(x / Size), (int)MathF.Floor(z / Size));
        if (!parts.TryGetValue(key, out var mesh))
        {
            mesh = new MeshBuilder().Vary(0.05f);
            parts.Add(key, mesh);
        }
        return mesh.Home();
    }

    /// <summary>Puts all meshes on the map.</summary>
    public void Place()
    {
        foreach (var mesh in parts.Values)
            new SceneObject(name).Add(new MeshRenderer { Mesh = mesh.Build(name), Material = material });
    }
}
