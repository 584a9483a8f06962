using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The physics library's world. It contains all solid colliders: those of a body as the shapes of one rigid body, and each of the
/// scenery with a static rigid body of its own. Triggers aren't part of it.
/// </summary>
internal static class Solids
{
    // Unused rigid bodies, without shapes. They are kept because projectiles come and go all the time, and creating a rigid body
    // is expensive.
    private static readonly Stack<RigidBody> Parked = new();

    private static readonly DynamicTree.FindNearestFilterPre BelongsToSearched = proxy => OwnerOf(proxy) == searched;

    // How long a body must be slow before it sleeps. For scenery this time is 0: otherwise each contact that ends would keep
    // the scenery awake for a while, together with every triangle of the ground.
    private static readonly TimeSpan TimeToRest = TimeSpan.FromSeconds(1);

    private static readonly (float Spin, float Speed) AtRest = (0.316f, 0.316f);

    // True while the library looks for contacts, false while it looks for neighbouring shapes.
    private static bool isLookingForContacts;
    private static Collider? searched;
    private static World? world;

    public static World World => world ??= Create();

    /// <summary>Whether the world exists. It is created with the first solid collider or simulated body.</summary>
    public static bool Exist => world is not null;

    public static RigidBody Take(MotionType motion, object owner)
    {
        var rigid = Parked.TryPop(out var parked) ? parked : World.CreateRigidBody();
        rigid.MotionType = motion;
        rigid.DeactivationTime = motion == MotionType.Static ? TimeSpan.Zero : TimeToRest;
        rigid.DeactivationThreshold = AtRest;
        rigid.Tag = owner;
        // The library uses the higher friction of two touching bodies. With 0 for the scenery, that is the other body's. A Body
        // component sets its own value later.
        rigid.Friction = 0;
        return rigid;
    }

    /// <summary>Keeps an unused rigid body, which must have no shapes.</summary>
    public static void Park(RigidBody rigid)
    {
        rigid.Tag = null;
        rigid.AllowedMotion = MotionAxes.All;
        rigid.EnableCcd = false;
        rigid.MotionType = MotionType.Static;
        Parked.Push(rigid);
    }

    public static Collider OwnerOf(IDynamicTreeProxy proxy) =>
        proxy is SolidShape shape ? shape.Owner : Unsafe.As<MeshTriangle>(proxy).Owner;

    /// <summary>
    /// Whether a position is finite and a rotation normalised. An invalid number would spread to everything that touches the
    /// body.
    /// </summary>
    public static bool IsSound(Vector3 vector, Quaternion rotation) =>
        float.IsFinite(vector.LengthSquared()) && MathF.Abs(rotation.LengthSquared() - 1) < 0.1f;

    /// <summary>Fills the list with the shapes whose boxes overlap a box.</summary>
    public static void Find(in Bounds box, List<IDynamicTreeProxy> found)
    {
        found.Clear();
        if (world is null)
            return;
        var sink = new Sink(found);
        SolidTree.Find(world.DynamicTree, new JBoundingBox(box.Min, box.Max), ref sink);
    }

    /// <summary>Whether a form overlaps a shape. The form has a place of its own; the shape is where its body is.</summary>
    public static bool Overlap(in Form form, RigidBodyShape shape)
    {
        ref var pose = ref shape.RigidBody.Data;
        return shape is SolidShape single
            ? form.Overlaps(single.Form.At(pose.Position, pose.Orientation))
            : NarrowPhase.Overlap(form, shape, form.Turn, pose.Orientation, form.Centre, pose.Position);
    }

    /// <summary>The point on the triangles of a mesh that is nearest to another point.</summary>
    public static Vector3 NearestPoint(Collider mesh, Vector3 to)
    {
        searched = mesh;
        World.DynamicTree.FindNearestPoint(to, BelongsToSearched, null, out _, out _, out var point, out _, out _);
        return point;
    }

    /// <summary>Tests all pairs of shapes again, after a change of which layers collide.</summary>
    public static void UpdateAll()
    {
        if (world is null)
            return;
        world.DynamicTree.Filter = MayCollide;
        foreach (var rigid in world.RigidBodies)
        {
            rigid.ClearContactCache();
            rigid.SetActivationState(true);
        }
    }

    public static void Reset()
    {
        world?.Dispose();
        world = null;
        Parked.Clear();
        NearTriangles.Reset();
    }

    private static World Create()
    {
        var made = new World
        {
            SolveMode = SolveMode.Deterministic,
            SolverIterations = (4, 2),
        };
        made.DynamicTree.Filter = MayCollide;
        made.NarrowPhaseFilter = new Parting(made);
        made.PreStep += static _ =>
        {
            isLookingForContacts = true;
            GroundContact.FindAll();
        };
        made.PreSubStep += static _ => isLookingForContacts = false;
        return made;
    }

    private static bool MayCollide(IDynamicTreeProxy a, IDynamicTreeProxy b)
    {
        // The tree contains only shapes, and this method is called so often that a checked cast would matter.
        var shape = Unsafe.As<RigidBodyShape>(a);
        var other = Unsafe.As<RigidBodyShape>(b);
        var first = shape.RigidBody;
        var second = other.RigidBody;
        // Most neighbouring shapes sleep or don't touch, so they are excluded early. Projectiles are tested on their
        // whole way.
        if (isLookingForContacts && ((!first.IsActive && !second.IsActive)
            || (JBoundingBox.Disjoint(shape.WorldBoundingBox, other.WorldBoundingBox) && !first.EnableCcd && !second.EnableCcd)))
            return false;
        return first != second && !GroundContact.Finds(shape, other)
            && (first.MotionType == MotionType.Dynamic || second.MotionType == MotionType.Dynamic)
            && Collider.Meet(OwnerOf(a), OwnerOf(b));
    }

    private readonly struct Sink(List<IDynamicTreeProxy> found) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy) => found.Add(proxy);
    }
}
