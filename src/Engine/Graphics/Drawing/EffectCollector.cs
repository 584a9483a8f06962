namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Collects the effects in a camera's layers: flat particles from the farthest system to the nearest, then trails and lines above
/// the ground, and, if the camera shows no ground marks, the dark spots that stand for shadows. Solid particles, which are
/// copies of a mesh, are drawn with the other meshes.
/// </summary>
internal sealed class EffectCollector
{
    private static Vector3 viewDirection;

    private readonly List<ParticleSystem> flat = [];
    private readonly List<ParticleSystem> solid = [];

    public QuadList Quads { get; } = new();

    /// <summary>Collects the effects; solid particles are added to the meshes.</summary>
    public void Collect(Camera camera, CameraView view, VisibleMeshes meshes)
    {
        Quads.Clear();
        flat.Clear();
        solid.Clear();
        foreach (var system in ParticleSystem.Running)
        {
            if (!Layers.Contains(camera.LayerMask, system.Object.Layer))
                continue;
            (system.Settings.Mesh is null ? flat : solid).Add(system);
        }
        foreach (var system in solid)
            system.Draw(meshes);
        viewDirection = view.Forward;
        flat.Sort(static (a, b) => Vector3.Dot(b.Position, viewDirection).CompareTo(Vector3.Dot(a.Position, viewDirection)));
        foreach (var system in flat)
            system.Draw(Quads, view.Right, view.Up, view.Forward);
        CollectLines(camera, view);
    }

    /// <summary>Adds the solid particles to the meshes that cast shadows.</summary>
    public void AddCasters(VisibleMeshes casters)
    {
        foreach (var system in solid)
            system.Draw(casters);
    }

    private void CollectLines(Camera camera, CameraView view)
    {
        foreach (var trail in Trail.Running)
        {
            if (!trail.IsOnGround && Layers.Contains(camera.LayerMask, trail.Object.Layer))
                trail.Draw(Quads, view.Forward);
        }
        foreach (var line in Line.Running)
        {
            if (!line.IsOnGround && Layers.Contains(camera.LayerMask, line.Object.Layer))
                line.Draw(Quads, view.Forward);
        }
        if (!camera.ShowsGroundMarks)
        {
            foreach (var shadow in BlobShadow.Running)
            {
                if (Layers.Contains(camera.LayerMask, shadow.Object.Layer))
                    shadow.Draw(Quads);
            }
        }
        DebugLines.Draw(Quads, view.Forward);
    }
}
