using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Navigation;

/// <summary>
/// Bakes the scene's navigation mesh when the scene has been loaded. It uses the colliders of the scenery: those without a body
/// that are neither triggers nor part of a <see cref="NavigationObstacle"/>. When such an object breaks, disappears, returns or
/// moves later, the mesh is updated. The number of a collider's layer is also its kind of ground, which paths can exclude.
/// </summary>
public sealed class WalkableGround : Component
{
    private readonly List<Source> sources = [];
    private NavigationMesh? mesh;

    static WalkableGround() => Scenes.Changed += static _ => Scenes.FindFirst<WalkableGround>()?.Bake();

    /// <summary>The mask of the layers whose colliders are used.</summary>
    public int Solids { get; set; } = Layers.Everything;

    /// <summary>The part of the map to bake; empty for all of it.</summary>
    public Rect Area { get; set; }

    public NavigationSettings Settings { get; set; } = NavigationSettings.Default;

    /// <summary>Bakes the mesh. This happens automatically before the scene's first frame.</summary>
    public void Bake()
    {
        sources.Clear();
        foreach (var collider in Scenes.FindAll<Collider>())
        {
            if (IsScenery(collider))
                sources.Add(new Source(collider, ShapeOf(collider), collider.Object.PoseVersion));
        }
        Rect? area = Area == default ? null : Area;
        NavigationMesh.Current = mesh = new NavigationMesh(sources.Select(source => source.Shape!), Settings, area);
    }

    protected internal override void OnFirstFrame()
    {
        // There are no sources yet if the objects were created without loading a scene.
        if (sources.Count == 0)
            Bake();
    }

    protected internal override void OnFrame()
    {
        // Each frame checks an eighth of the colliders, which keeps the cost of large maps low.
        const int shares = 8;
        for (var i = sources.Count - 1 - (int)(Clock.Frame % shares); i >= 0; i -= shares)
        {
            var (collider, shape, pose) = sources[i];
            int? presentPose = collider.IsRunning ? collider.Object.PoseVersion : null;
            if (presentPose == pose && collider.IsAlive())
                continue;
            if (shape is not null)
                NavigationMesh.Current.Remove(shape);
            if (!collider.IsAlive())
            {
                sources.RemoveAt(i);
                continue;
            }
            var present = collider.IsRunning ? ShapeOf(collider) : null;
            sources[i] = new Source(collider, present, presentPose);
            if (present is not null)
                NavigationMesh.Current.Add(present);
        }
    }

    protected internal override void OnDestroyed()
    {
        if (NavigationMesh.Current == mesh)
            NavigationMesh.Current = NavigationMesh.Empty;
    }

    private bool IsScenery(Collider collider) =>
        !collider.IsTrigger && collider.IsRunning && Layers.Contains(Solids, collider.Object.Layer)
        && collider.Body is null && collider.Object.GetInAncestors<NavigationObstacle>() is null;

    private static NavigationShape ShapeOf(Collider collider)
    {
        var world = collider.Object.WorldMatrix;
        var area = collider.Object.Layer;
        var around = collider.Bounds;
        return collider switch
        {
            MeshCollider mesh => new NavigationShape(mesh.Vertices, mesh.Indices).Moved(world, area),
            BoxCollider box => NavigationShape.Box(box.Centre, box.Size).Moved(world, area),
            _ => NavigationShape.Column(around.Centre, MathF.Max(around.Size.X, around.Size.Z) / 2, around.Size.Y, area),
        };
    }

    /// <param name="Collider">The collider.</param>
    /// <param name="Shape">Its shape on the mesh; null while the collider is disabled.</param>
    /// <param name="Pose">The version of the pose at which the shape was made; null without a shape.</param>
    private readonly record struct Source(Collider Collider, NavigationShape? Shape, int? Pose);
}
