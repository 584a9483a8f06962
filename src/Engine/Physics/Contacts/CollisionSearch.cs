/*
 * Records the solid contacts of one step through Contacts.See, from two sources. For active
 * dynamic bodies, ReadContacts takes the library's arbiters, refills the body's Walls and hands
 * pairs to Report. Kinematic bodies that moved and scenery that changed go through LookAround,
 * which asks Solids for neighbours and measures the distance itself. Contacts.Update calls Run
 * after the bodies have moved and before it clears Scenery.Changed, then ends contacts that are
 * neither seen in this step nor undisturbed.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Finds solid colliders that touch. The physics library reports the contacts of dynamic bodies. It doesn't test kinematic bodies
/// against each other or against scenery, so that is done here.
/// </summary>
internal static class CollisionSearch
{
    // The largest distance in metres at which two colliders count as touching.
    private const float Gap = 0.01f;

    // A body can't push one that is more than this many times as heavy.
    private const float Immovable = 3;

    private static readonly List<Arbiter> Arbiters = [];
    private static readonly List<IDynamicTreeProxy> Near = [];

    // The library's contacts have an order that may differ between processes, so they are sorted.
    private static readonly Comparison<Arbiter> InOrder = static (a, b) =>
    {
        var x = a.Handle.Data.Key;
        var y = b.Handle.Data.Key;
        var byFirst = x.Key1.CompareTo(y.Key1);
        return byFirst != 0 ? byFirst : x.Key2.CompareTo(y.Key2);
    };

    public static void Run()
    {
        foreach (var body in Bodies.All)
        {
            if (body.Rigid is not { } rigid)
                continue;
            // Sleeping bodies and kinematic ones that stayed put are skipped. That alone doesn't
            // end their contacts, because Contacts.Update keeps those in which neither collider
            // has moved.
            if (!body.IsKinematic && rigid.IsActive)
                ReadContacts(body, rigid);
            else if (body.IsKinematic && body.MovedAt == Simulation.StepNumber)
                LookAround(body);
        }
        // New rules can let colliders meet that haven't moved, so parts of kinematic bodies are
        // then searched regardless of movement.
        for (var i = 0; i < Bodies.Parts.Count && Simulation.RulesChanged; i++)
        {
            if (Bodies.Parts[i].Attached is { IsKinematic: true })
                LookAround(Bodies.Parts[i]);
        }
        foreach (var collider in Scenery.Changed)
        {
            if (collider is not MeshCollider)
                LookAround(collider);
        }
    }

    private static void ReadContacts(Body body, RigidBody rigid)
    {
        body.Walls.Clear();
        Arbiters.Clear();
        foreach (var arbiter in rigid.Contacts)
        {
            // Arbiters without a point in use are dropped, so StrongestOf never has to choose from
            // an empty mask.
            if (MaskOf(arbiter.Handle.Data) != 0)
                Arbiters.Add(arbiter);
        }
        // The order affects the results: Report adds floating-point impulses, and AddWall compares
        // each normal with the previous one.
        Arbiters.Sort(InOrder);
        foreach (var arbiter in Arbiters)
        {
            var isFirst = arbiter.Body1 == rigid;
            var other = isFirst ? arbiter.Body2 : arbiter.Body1;
            var isFirm = other.MotionType != MotionType.Dynamic;
            ref var strongest = ref StrongestOf(ref arbiter.Handle.Data);
            // The cast is only reached if the other body is dynamic, since scenery has a Collider
            // as its tag. The sign makes the normals point from the other body to this one. To a
            // body of mass 10, one of mass 31 is a wall, but one of mass 30 only if it is driven.
            if (isFirm || IsWall((Body)other.Tag!, body))
                AddWalls(body.Walls, arbiter.Handle.Data, isFirst ? -1 : 1);
            // A contact of two dynamic bodies is reported by the first one.
            if (isFirm || isFirst)
                Report(arbiter, strongest);
        }
    }

    /// <summary>Whether a body can't push a dynamic one, because that one is driven or much heavier.</summary>
    private static bool IsWall(Body other, Body body) => other.IsDriven || other.Mass > body.Mass * Immovable;

    /// <summary>Adds the normals of all contact points, because they differ on uneven ground.</summary>
    private static void AddWalls(List<Vector3> walls, in ContactData data, float sign)
    {
        var mask = MaskOf(data);
        if ((mask & 1) != 0)
            AddWall(walls, (Vector3)data.Contact0.Normal * sign);
        if ((mask & 2) != 0)
            AddWall(walls, (Vector3)data.Contact1.Normal * sign);
        if ((mask & 4) != 0)
            AddWall(walls, (Vector3)data.Contact2.Normal * sign);
        if ((mask & 8) != 0)
            AddWall(walls, (Vector3)data.Contact3.Normal * sign);
    }

    private static void AddWall(List<Vector3> walls, Vector3 normal)
    {
        // Only the last normal is compared, so equal normals with a different one between them are
        // both kept.
        if (walls.Count == 0 || walls[^1] != normal)
            walls.Add(normal);
    }

    private static void Report(Arbiter arbiter, in ContactData.Contact strongest)
    {
        ref var data = ref arbiter.Handle.Data;
        var first = PartOf(arbiter.Body1, data.Key.Key1);
        var second = PartOf(arbiter.Body2, data.Key.Key2);
        // This must be asked before See, which marks the pair as seen. One pair can have several
        // arbiters, because PartOf maps all shapes of a scenery body to one collider.
        var isNew = !Contacts.IsSeen(first, second);
        var contact = Contacts.See(first, second, isTouch: false);
        // The library's normal points from Body1 to Body2, but A is the collider with the lower
        // serial number. If first has 9 and second has 4, A is second and the sign is -1.
        var sign = contact.A.Collider == first ? 1 : -1;
        var impulse = ImpulseOf(data) * sign;
        // The contact may still hold the impulse of an earlier step or, if reused, of another
        // pair.
        if (isNew)
            contact.Impulse = Vector3.Zero;
        if (isNew || impulse.LengthSquared() > contact.Impulse.LengthSquared())
        {
            contact.Point = arbiter.Body1.Position + strongest.RelativePosition1;
            contact.Normal = (Vector3)strongest.Normal * sign;
        }
        contact.Impulse += impulse;
    }

    private static Collider PartOf(RigidBody rigid, ulong shapeId)
    {
        if (rigid.Tag is Collider scenery)
            return scenery;
        var parts = ((Body)rigid.Tag!).Parts;
        // The loop has no end condition, so a solid part of the body must own the shape.
        for (var i = 0; ; i++)
        {
            if (!parts[i].IsTrigger && parts[i].Shape.ShapeId == shapeId)
                return parts[i];
        }
    }

    /// <summary>
    /// The bits of the four contact points that were in use during the step. By now the library has moved them up by four bits.
    /// </summary>
    private static uint MaskOf(in ContactData data) => data.UsageMask >> 4 & ContactData.MaskContactAll;

    private static ref ContactData.Contact StrongestOf(ref ContactData data)
    {
        var mask = MaskOf(data);
        ref var strongest = ref data.Contact0;
        // Starting at -1 lets a used point with no impulse beat an unused Contact0. With mask 0110
        // and impulses of 0 and 2, Contact1 is chosen first, then Contact2. The earlier point wins
        // a tie.
        var best = (mask & 1) != 0 ? data.Contact0.Impulse : -1;
        if ((mask & 2) != 0 && data.Contact1.Impulse > best)
        {
            strongest = ref data.Contact1;
            best = strongest.Impulse;
        }
        if ((mask & 4) != 0 && data.Contact2.Impulse > best)
        {
            strongest = ref data.Contact2;
            best = strongest.Impulse;
        }
        if ((mask & 8) != 0 && data.Contact3.Impulse > best)
            strongest = ref data.Contact3;
        return ref strongest;
    }

    private static Vector3 ImpulseOf(in ContactData data)
    {
        // Only impulses along the normals count, and opposed ones cancel out: 3 upwards and 3
        // downwards give zero.
        var mask = MaskOf(data);
        var sum = Vector3.Zero;
        if ((mask & 1) != 0)
            sum += (Vector3)data.Contact0.Normal * data.Contact0.Impulse;
        if ((mask & 2) != 0)
            sum += (Vector3)data.Contact1.Normal * data.Contact1.Impulse;
        if ((mask & 4) != 0)
            sum += (Vector3)data.Contact2.Normal * data.Contact2.Impulse;
        if ((mask & 8) != 0)
            sum += (Vector3)data.Contact3.Normal * data.Contact3.Impulse;
        return sum;
    }

    private static void LookAround(Body body)
    {
        foreach (var part in body.Parts)
        {
            if (!part.IsTrigger)
                LookAround(part);
        }
    }

    private static void LookAround(Collider collider)
    {
        var shape = collider.Shape;
        var rigid = collider.Shape.RigidBody;
        var box = collider.SolidBounds;
        Solids.Find(new Bounds(box.Min - new Vector3(Gap), box.Max + new Vector3(Gap)), Near);
        foreach (var proxy in Near)
        {
            var other = Solids.OwnerOf(proxy);
            var otherRigid = ((RigidBodyShape)proxy).RigidBody;
            // The library doesn't wake a sleeping body when scenery is moved into it.
            if (collider.Attached is null && otherRigid is { MotionType: MotionType.Dynamic, IsActive: false }
                && Collider.Meet(collider, other))
                otherRigid.SetActivationState(true);
            // Dynamic bodies are left to ReadContacts, and two pieces of scenery never form a
            // contact. The check of IsSeen avoids measuring a pair twice when both bodies have
            // moved and each finds the other.
            if (otherRigid == rigid || otherRigid.MotionType == MotionType.Dynamic
                || (collider.Attached ?? other.Attached) is null
                    || !Collider.Meet(collider, other) || Contacts.IsSeen(collider, other))
                continue;
            if (!AreTouching(shape, (RigidBodyShape)proxy, out var point, out var normal))
                continue;
            var contact = Contacts.See(collider, other, isTouch: false);
            contact.Point = point;
            // The measured normal points from collider to other, so it is reversed if collider is
            // B.
            contact.Normal = contact.A.Collider == collider ? normal : -normal;
            // Contact.Begin doesn't reset the impulse, so a reused contact could otherwise report
            // an old one.
            contact.Impulse = Vector3.Zero;
        }
    }

    private static bool AreTouching(RigidBodyShape a, RigidBodyShape b, out Vector3 point, out Vector3 normal)
    {
        ref var poseA = ref a.RigidBody.Data;
        ref var poseB = ref b.RigidBody.Data;
        var areApart = NarrowPhase.Distance(
            a, b, poseA.Orientation, poseB.Orientation, poseA.Position, poseB.Position, out JVector at, out _,
            out JVector towards, out var distance);
        // Overlapping shapes have no distance to measure, so the penetration search supplies the
        // point and normal, and they always count as touching. Separate shapes must be closer than
        // Gap: 0.004 is enough, 0.02 isn't.
        if (!areApart)
        {
            NarrowPhase.MprEpa(
                a, b, poseA.Orientation, poseB.Orientation, poseA.Position, poseB.Position, out at, out _, out towards, out _);
        }
        point = at;
        normal = towards;
        return !areApart || distance < Gap;
    }
}
