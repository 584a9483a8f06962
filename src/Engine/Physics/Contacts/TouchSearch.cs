using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds what touches triggers. Each collider that has moved is tested against those around it, unless it is a mesh or a limb.
/// Limbs are the colliders of soldiers. For them, the search first looks around a whole figure, which is all connected limbs, and
/// then tests the single limbs against what it has found. Two colliders that both belong to no body are never tested.
/// </summary>
internal static class TouchSearch
{
    // The margin of the search in metres. Its result is reused for the next colliders, since the parts of a tank or of a
    // fallen soldier are near each other.
    private const float Around = 1.5f;

    private static readonly List<Collider> Near = [];
    private static readonly List<Collider> NearGroup = [];
    private static readonly List<Collider> NearLimbs = [];
    private static readonly List<IDynamicTreeProxy> NearSolids = [];
    private static readonly List<Hit> Passed = [];
    private static Bounds group;
    private static bool touchesSolid;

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
        // The search itself may find limbs that have moved, and adds them to this list.
        for (var i = 0; i < Stirs.Stirred.Count; i++)
        {
            if (Stirs.Stirred[i] is { IsRunning: true } collider && LooksAround(collider))
                SearchFrom(collider);
        }
    }

    /// <summary>
    /// Whether a changed collider is tested against its surroundings. A mesh is too large for that: when one has changed, all
    /// triggers and parts of bodies are tested against theirs.
    /// </summary>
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
            // This figure may have left the list during the search, because it was moved to another hierarchy. The last figure of
            // the list then has its index, and is searched next.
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
        var hasFlown = FindPassed(collider);
        // A projectile that was free and has met nothing on its way is still free. Most steps of a flight end here.
        if (hasFlown && Passed.Count == 0 && collider.IsFree)
            return;
        SearchSolids(collider, box);
        collider.IsFree = !touchesSolid;
        if (hasFlown)
            SeePassed(collider);
    }

    private static void SearchSolids(Collider collider, in Bounds box)
    {
        touchesSolid = false;
        Solids.Find(box, NearSolids);
        Collider? ground = null;
        foreach (var proxy in NearSolids)
        {
            // A large zone may overlap many triangles of a mesh, but one contact with the mesh is enough.
            if (proxy is not MeshTriangle triangle)
                TrySolid(collider, (RigidBodyShape)proxy);
            else if (triangle.Owner != ground && TrySolid(collider, triangle))
                ground = triangle.Owner;
        }
    }

    /// <summary>Finds the triggers that overlap a box, at their positions in this step.</summary>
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

    /// <summary>
    /// Tests a solid shape. Returns false if other shapes of the same collider may still touch the trigger.
    /// </summary>
    private static bool TrySolid(Collider trigger, RigidBodyShape shape)
    {
        var solid = Solids.OwnerOf(shape);
        if (!MayHaveMet(trigger, solid))
            return true;
        if (!Contacts.IsSeen(trigger, solid))
        {
            if (!Solids.Overlap(trigger.Form, shape))
                return false;
            Contacts.See(trigger, solid, isTouch: true);
        }
        touchesSolid = true;
        return true;
    }

    private static bool MayHaveMet(Collider a, Collider b) =>
        (a.Attached is null ? b.Attached is not null : a.Attached != b.Attached)
        && (a.HasMoved || b.HasMoved)
        && Collider.Meet(a, b);

    /// <summary>
    /// Finds everything that a projectile has met since the last step, in the order of the distance. Returns false for triggers
    /// that haven't flown.
    /// </summary>
    private static bool FindPassed(Collider trigger)
    {
        // A trigger that moved more than this many metres in one step didn't fly there: other code has placed it there.
        const float longestFlight = 20;
        if (trigger.Attached is not { IsProjectile: true })
            return false;
        var way = trigger.Form.Centre - trigger.CameFrom;
        var length = way.Length();
        if (length < trigger.Form.SmallestReach || length > longestFlight)
            return false;
        var layers = CollisionLayers.MeetingWith(trigger.Object.Layer);
        Probe.SphereAll(trigger.CameFrom, trigger.Form.SmallestReach, way, length, layers, Passed);
        return true;
    }

    private static void SeePassed(Collider trigger)
    {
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
