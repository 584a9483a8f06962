using Jitter2.Dynamics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The solid colliders that belong to no Body component. Each has a static rigid body of the physics library at its object's
/// position.
/// </summary>
internal static class Scenery
{
    private static readonly List<Collider> All = [];

    /// <summary>The colliders that were added, moved or changed since the last step of the simulation.</summary>
    public static List<Collider> Changed { get; } = [];

    /// <summary>Increases whenever a collider is added, moved, changed or removed.</summary>
    public static int Changes { get; private set; }

    public static void Add(Collider collider)
    {
        collider.Slot = All.Count;
        All.Add(collider);
        var rigid = Solids.Take(MotionType.Static, collider);
        collider.Stand = rigid;
        Place(collider, rigid);
        collider.AddShapes(rigid);
        Changed.Add(collider);
        Changes++;
    }

    public static void Remove(Collider collider)
    {
        All[^1].Slot = collider.Slot;
        All[collider.Slot] = All[^1];
        All.RemoveAt(All.Count - 1);
        collider.RemoveShapes(collider.Stand!);
        // The rigid body of a mesh keeps the room for its triangles, which are thousands for the ground of a map.
        if (collider is MeshCollider)
            Solids.World.Remove(collider.Stand!);
        else
            Solids.Park(collider.Stand!);
        collider.Stand = null;
        Changed.Remove(collider);
        Changes++;
    }

    /// <summary>Moves the rigid bodies to where their objects are now. Called before each step of the simulation.</summary>
    public static void Follow()
    {
        for (var i = All.Count - 1; i >= 0; i--)
        {
            var collider = All[i];
            var change = collider.Notice();
            if (change == Change.None)
                continue;
            if (Simulation.HierarchiesChanged && collider.FindBody() is not null)
            {
                collider.Reenter();
                continue;
            }
            if (change == Change.Rules)
                collider.Resize(collider.Stand!);
            Place(collider, collider.Stand!);
            if (collider is MeshCollider)
                MeshCollider.ReportMove();
            collider.MarkChanged();
            Changed.Add(collider);
            Changes++;
        }
    }

    public static void Reset()
    {
        All.Clear();
        Changed.Clear();
    }

    private static void Place(Collider collider, RigidBody rigid)
    {
        var position = collider.Object.Position;
        var rotation = collider.Object.Rotation;
        if (!Solids.IsSound(position, rotation))
        {
            Log.Error($"{collider} can't stand at {position}, turned by {rotation}: it stays where it was.");
            return;
        }
        rigid.Data.Orientation = rotation;
        rigid.Position = position;
    }
}
