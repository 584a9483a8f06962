using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The library's world, which holds all solid colliders: those of bodies on rigid bodies of their own, scenery each
/// on a static one. Triggers never enter it.
/// </summary>
internal static class Solids
{
    // Rigid bodies are costly to make and shells come and go all the time. A parked one has no shapes and costs nothing.
    private static readonly Stack<RigidBody> Parked = new();
    private static readonly DynamicTree.FindNearestFilterPre BelongsToSearched = proxy => OwnerOf(proxy) == searched;

    // Scenery rests at once. Each contact that ends would keep it awake for another while, with every triangle of the ground.
    private static readonly TimeSpan TimeToRest = TimeSpan.FromSeconds(1);

    private static readonly (float Spin, float Speed) AtRest = (0.316f, 0.316f);

    // While the library looks for contacts, not while it looks for neighbours.
    private static bool isLookingForContacts;
    private static Collider? searched;
    private static World? world;

    public static World World => world ??= Create();

    /// <summary>False as long as nothing solid was ever made: a process without a match pays nothing.</summary>
    public static bool Exist => world is not null;

    public static RigidBody Take(MotionType motion, object owner)
    {
        var rigid = Parked.TryPop(out var parked) ? parked : World.CreateRigidBody();
        rigid.MotionType = motion;
        rigid.DeactivationTime = motion == MotionType.Static ? TimeSpan.Zero : TimeToRest;
        rigid.DeactivationThreshold = AtRest;
        rigid.Tag = owner;
        // Of two touching bodies the rougher one counts, so scenery leaves it to the other.
        rigid.Friction = 0;
        return rigid;
    }

    /// <summary>Takes back a rigid body without shapes.</summary>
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

    /// <summary>One bad number would spread from thing to thing through the whole world.</summary>
    public static bool IsSound(Vector3 vector, Quaternion rotation) =>
        float.IsFinite(vector.LengthSquared()) && MathF.Abs(rotation.LengthSquared() - 1) < 0.1f;

    /// <summary>Fills the list with the shapes whose boxes overlap this one.</summary>
    public static void Find(in Bounds box, List<IDynamicTreeProxy> found)
    {
        found.Clear();
        if (world is null)
            return;
        var sink = new Sink(found);
        SolidTree.Find(world.DynamicTree, new JBoundingBox(box.Min, box.Max), ref sink);
    }

    /// <summary>Whether a form in the world reaches into a shape, where its body stands.</summary>
    public static bool Overlap(in Form form, RigidBodyShape shape)
    {
        ref var pose = ref shape.RigidBody.Data;
        return shape is SolidShape single
            ? form.Overlaps(single.Form.At(pose.Position, pose.Orientation))
            : NarrowPhase.Overlap(form, shape, form.Turn, pose.Orientation, form.Centre, pose.Position);
    }

    /// <summary>The nearest point on a mesh's triangles.</summary>
    public static Vector3 NearestPoint(Collider mesh, Vector3 to)
    {
        searched = mesh;
        World.DynamicTree.FindNearestPoint(to, BelongsToSearched, null, out _, out _, out var point, out _, out _);
        return point;
    }

    /// <summary>Pairs everything anew, after the table of layers has changed.</summary>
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
        // Asked half a million times a minute, and nothing else is ever in the tree.
        var shape = Unsafe.As<RigidBodyShape>(a);
        var other = Unsafe.As<RigidBodyShape>(b);
        var first = shape.RigidBody;
        var second = other.RigidBody;
        // Most neighbours sleep or don't touch. Projectiles are tried on their whole way.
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
