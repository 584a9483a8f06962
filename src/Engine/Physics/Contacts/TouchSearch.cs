using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds who touches triggers. What has moved looks all around itself; what stands still looks only for limbs,
/// because they don't look for anything. At least one side of each pair has a body.
/// </summary>
internal static class TouchSearch
{
    private static readonly List<Collider> Near = [];
    private static readonly List<IDynamicTreeProxy> NearSolids = [];
    private static readonly List<Hit> Passed = [];

    public static void Run()
    {
        for (var i = 0; i < Sensors.Triggers.Count; i++)
            SearchFrom(Sensors.Triggers[i], Sensors.Triggers.Get(i));
        foreach (var body in Bodies.All)
        {
            if (body.Rigid is null)
                continue;
            for (var i = 0; i < body.Parts.Count; i++)
            {
                if (!body.Parts[i].IsTrigger)
                    SearchFromSolid(body.Parts[i]);
            }
        }
        foreach (var scenery in Scenery.Changed)
        {
            if (scenery is not MeshCollider)
                SearchFromSolid(scenery);
        }
        Scenery.Changed.Clear();
    }

    private static void SearchFrom(Collider trigger, in Bounds box)
    {
        Near.Clear();
        if (trigger.HasMoved)
        {
            Sensors.Triggers.Find(box, Near);
            Solids.Find(box, NearSolids);
            foreach (var proxy in NearSolids)
                TrySolid(trigger, (RigidBodyShape)proxy);
        }
        Sensors.Limbs.Find(box, CollisionLayers.MeetingWith(trigger.Object.Layer), Near);
        foreach (var other in Near)
            TryTrigger(trigger, other);
        if (trigger.Attached is { IsProjectile: true })
            SearchWay(trigger);
    }

    private static void SearchFromSolid(Collider solid)
    {
        Near.Clear();
        var box = solid.SolidBounds;
        if (solid.HasMoved)
            Sensors.Triggers.Find(box, Near);
        if (solid.Attached is not null && !solid.IsLimb)
            Sensors.Limbs.Find(box, CollisionLayers.MeetingWith(solid.Object.Layer), Near);
        foreach (var trigger in Near)
            TrySolid(trigger, solid.Shape);
    }

    private static void TryTrigger(Collider a, Collider b)
    {
        if (!MayHaveMet(a, b) || Contacts.IsSeen(a, b))
            return;
        var x = a.Form;
        var y = b.Form;
        if (NarrowPhase.Overlap(x, y, x.Turn, y.Turn, x.Centre, y.Centre))
            Contacts.See(a, b, isTouch: true);
    }

    private static void TrySolid(Collider trigger, RigidBodyShape shape)
    {
        var solid = Solids.OwnerOf(shape);
        if (!MayHaveMet(trigger, solid) || Contacts.IsSeen(trigger, solid))
            return;
        var form = trigger.Form;
        ref var pose = ref shape.RigidBody.Data;
        if (NarrowPhase.Overlap(form, shape, form.Turn, pose.Orientation, form.Centre, pose.Position))
            Contacts.See(trigger, solid, isTouch: true);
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
