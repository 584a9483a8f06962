using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds who touches triggers. What has moved looks around itself, but not for limbs. Those look for nothing either: it is looked
/// around each figure for what its limbs may have come upon. At least one side of each pair has a body.
/// </summary>
internal static class TouchSearch
{
    // What one part of a tank or of somebody fallen is near, the next one is near too.
    private const float Around = 1.5f;

    private static readonly List<Collider> Near = [];
    private static readonly List<Collider> NearGroup = [];
    private static readonly List<Collider> NearLimbs = [];
    private static readonly List<IDynamicTreeProxy> NearSolids = [];
    private static readonly List<Hit> Passed = [];
    private static Bounds group;

    public static void Run()
    {
        foreach (var collider in Stirs.Stirred)
        {
            if (collider is { IsRunning: true, IsTrigger: false, IsLimb: false, Attached: not null })
                Bodies.Parts.Set(collider.Slot, collider.SolidBounds);
        }
        SearchAroundFigures();
        group = Bounds.Empty;
        if (Simulation.RulesChanged)
        {
            for (var i = 0; i < Sensors.Triggers.Count; i++)
                SearchFrom(Sensors.Triggers[i]);
            for (var i = 0; i < Bodies.Parts.Count; i++)
                SearchFrom(Bodies.Parts[i]);
        }
        // The search itself finds limbs that have moved, and adds them.
        for (var i = 0; i < Stirs.Stirred.Count; i++)
        {
            if (Stirs.Stirred[i] is { IsRunning: true } collider && LooksAround(collider))
                SearchFrom(collider);
        }
    }

    /// <summary>Changed meshes are too large for that: then all others look.</summary>
    private static bool LooksAround(Collider collider) => collider.IsTrigger ? !collider.IsLimb : collider is not MeshCollider;

    private static void SearchAroundFigures()
    {
        var figures = Sensors.Limbs;
        for (var i = 0; i < figures.Count; i++)
        {
            var top = figures[i];
            var box = top.Figure!.Bounds;
            Near.Clear();
            Sensors.Triggers.Find(box, Near);
            Bodies.Parts.Find(box, Near);
            foreach (var other in Near)
            {
                NearLimbs.Clear();
                figures.FindBelow(
                    top, other.IsTrigger ? other.Form.Bounds : other.SolidBounds, CollisionLayers.MeetingWith(other.Object.Layer),
                    NearLimbs);
                foreach (var limb in NearLimbs)
                    Try(limb, other);
            }
            // One that has gone elsewhere left its place to another.
            if (i < figures.Count && figures[i] != top)
                i--;
        }
    }

    private static void SearchFrom(Collider collider)
    {
        var box = collider.IsTrigger ? collider.Form.Bounds : collider.SolidBounds;
        FindTriggers(box);
        foreach (var trigger in Near)
            Try(trigger, collider);
        if (!collider.IsTrigger)
            return;
        Solids.Find(box, NearSolids);
        Collider? ground = null;
        foreach (var proxy in NearSolids)
        {
            // A large zone lies over dozens of a mesh's triangles, and one tells enough.
            if (proxy is not MeshTriangle triangle)
                TrySolid(collider, (RigidBodyShape)proxy);
            else if (triangle.Owner != ground && TrySolid(collider, triangle))
                ground = triangle.Owner;
        }
        if (collider.Attached is { IsProjectile: true })
            SearchWay(collider);
    }

    /// <summary>They have all come to where they are in this step.</summary>
    private static void FindTriggers(in Bounds box)
    {
        if (!group.Contains(box.Min) || !group.Contains(box.Max))
        {
            group = new Bounds(box.Min - new Vector3(Around), box.Max + new Vector3(Around));
            NearGroup.Clear();
            Sensors.Triggers.Find(group, NearGroup);
        }
        Near.Clear();
        foreach (var trigger in NearGroup)
        {
            if (Sensors.Triggers.Get(trigger.Slot).Overlaps(box))
                Near.Add(trigger);
        }
    }

    private static void Try(Collider trigger, Collider other)
    {
        if (other.IsTrigger)
            TryTrigger(trigger, other);
        else
            TrySolid(trigger, other.Shape);
    }

    private static void TryTrigger(Collider a, Collider b)
    {
        if (!MayHaveMet(a, b) || Contacts.IsSeen(a, b))
            return;
        if (a.Form.Overlaps(b.Form))
            Contacts.See(a, b, isTouch: true);
    }

    /// <summary>False when other shapes of the same collider may still be touched.</summary>
    private static bool TrySolid(Collider trigger, RigidBodyShape shape)
    {
        var solid = Solids.OwnerOf(shape);
        if (!MayHaveMet(trigger, solid) || Contacts.IsSeen(trigger, solid))
            return true;
        if (!Solids.Overlap(trigger.Form, shape))
            return false;
        Contacts.See(trigger, solid, isTouch: true);
        return true;
    }

    private static bool MayHaveMet(Collider a, Collider b) =>
        (a.Attached is null ? b.Attached is not null : a.Attached != b.Attached)
        && (a.HasMoved || b.HasMoved)
        && Collider.Meet(a, b);

    /// <summary>Also touches what a fast trigger has passed since the last step, in that order.</summary>
    private static void SearchWay(Collider trigger)
    {
        // Farther than this it was put elsewhere, not shot.
        const float longestFlight = 20;
        var way = trigger.Form.Centre - trigger.CameFrom;
        var length = way.Length();
        if (length < trigger.Form.SmallestReach || length > longestFlight)
            return;
        var layers = CollisionLayers.MeetingWith(trigger.Object.Layer);
        Probe.SphereAll(trigger.CameFrom, trigger.Form.SmallestReach, way, length, layers, Passed);
        foreach (var hit in Passed)
        {
            if (!MayHaveMet(trigger, hit.Collider))
                continue;
            var isStillThere = Contacts.IsSeen(trigger, hit.Collider);
            var contact = Contacts.See(trigger, hit.Collider, isTouch: true);
            contact.Distance = hit.Distance;
            contact.IsPassing = !isStillThere;
        }
    }
}
