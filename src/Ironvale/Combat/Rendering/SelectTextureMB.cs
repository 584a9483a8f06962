using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Remembers the texture coordinates of a model's meshes, so that they can be restored after a change for a combined texture.
/// A fixed name that nothing uses.
/// </summary>
public sealed class SelectTextureMB : Component
{
    private readonly Dictionary<Mesh, Vector2[]> m_uvOrig = [];
    private bool m_uvInit;

    public bool isUV2Empty => m_uvOrig.Count == 0;

    /// <summary>The meshes of the object and of everything below it.</summary>
    public IEnumerable<Mesh> getObjectMesh() =>
        Object.GetAllInTree<MeshRenderer>().Select(static renderer => renderer.Mesh).OfType<Mesh>().Distinct();

    /// <summary>Stores the texture coordinates as they are at the first call; later calls do nothing.</summary>
    public void storeOriginalUV()
    {
        if (m_uvInit)
            return;
        m_uvInit = true;
        foreach (var mesh in getObjectMesh())
        {
            if (mesh.TextureCoordinates is { } coordinates)
                m_uvOrig[mesh] = [.. coordinates];
        }
    }

    public void restoreOriginalUVS()
    {
        if (isUV2Empty)
            throw new InvalidOperationException("mesh.uv2 of your object is wrong, can't restore original values");
        foreach (var (mesh, coordinates) in m_uvOrig)
        {
            coordinates.CopyTo(mesh.TextureCoordinates!, 0);
            mesh.Change();
        }
    }

    protected override void OnCreated() => storeOriginalUV();
}
