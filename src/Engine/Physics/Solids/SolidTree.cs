using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Searches the tree of bounding boxes in which the physics library keeps all shapes. It works as the library's own methods do,
/// but compares all sides of a box at once and calls no delegates. In a battle, units and coins cast thousands of rays and
/// spheres per second.
/// </summary>
internal static class SolidTree
{
    private static int[] waiting = new int[64];

    // For each waiting node, the distance at which the ray enters its box.
    private static float[] entries = new float[64];

    /// <summary>Adds all shapes whose boxes overlap a box.</summary>
    public static void Find<TSink>(DynamicTree tree, in JBoundingBox box, ref TSink found)
        where TSink : struct, ISink<IDynamicTreeProxy>
    {
        if (!TryStart(tree, out var nodes))
            return;
        var min = Vector128.Create(box.Min.X, box.Min.Y, box.Min.Z, 0);
        var max = Vector128.Create(box.Max.X, box.Max.Y, box.Max.Z, 0);
        for (var count = 1; count > 0;)
        {
            ref readonly var node = ref nodes[waiting[--count]];
            if (node.Proxy is { } proxy)
            {
                // The tree contains only shapes. Calling the method of the interface would take longer than the
                // comparison.
                if (!JBoundingBox.Disjoint(Unsafe.As<RigidBodyShape>(proxy).WorldBoundingBox, box))
                    found.Add(proxy);
                continue;
            }
            if (Overlaps(nodes[node.Left].ExpandedBox, min, max))
                waiting[count++] = node.Left;
            if (Overlaps(nodes[node.Right].ExpandedBox, min, max))
                waiting[count++] = node.Right;
        }
    }

    /// <summary>
    /// Finds the nearest shape on the given layers that a moving sphere hits, or a ray if the radius is 0. It replaces
    /// <paramref name="hit"/> if it is nearer.
    /// </summary>
    public static void Cast(DynamicTree tree, Vector3 origin, float radius, Vector3 direction, int layers, ref Hit hit)
    {
        if (!TryStart(tree, out var nodes))
            return;
        // The sphere's centre enters the enlarged box of a node before the sphere can touch anything within.
        var girth = new Vector3(radius).AsVector128();
        var start = origin.AsVector128();
        var inverse = Vectors.Inverse(direction).AsVector128();
        for (var count = 1; count > 0;)
        {
            if (entries[--count] > hit.Distance)
                continue;
            ref readonly var node = ref nodes[waiting[count]];
            if (node.Proxy is { } proxy)
            {
                if (Layers.Contains(layers, Solids.OwnerOf(proxy).Object.Layer)
                    && Probe.CastAt((RigidBodyShape)proxy, origin, radius, direction, hit.Distance, out var found)
                    && found.Distance < hit.Distance)
                    hit = found;
                continue;
            }
            var (near, far) = (node.Left, node.Right);
            var enter = EntryOf(nodes[near].ExpandedBox, girth, start, inverse, hit.Distance);
            var other = EntryOf(nodes[far].ExpandedBox, girth, start, inverse, hit.Distance);
            if (other < enter)
            {
                (near, far) = (far, near);
                (enter, other) = (other, enter);
            }
            // The nearer node is added last, so that it is searched first.
            if (other < float.PositiveInfinity)
            {
                entries[count] = other;
                waiting[count++] = far;
            }
            if (enter < float.PositiveInfinity)
            {
                entries[count] = enter;
                waiting[count++] = near;
            }
        }
    }

    private static bool TryStart(DynamicTree tree, out ReadOnlySpan<DynamicTree.Node> nodes)
    {
        nodes = tree.Nodes;
        if (tree.Root == DynamicTree.NullNode)
            return false;
        var most = nodes[tree.Root].Height + 2;
        if (waiting.Length < most)
        {
            waiting = new int[most * 2];
            entries = new float[most * 2];
        }
        waiting[0] = tree.Root;
        entries[0] = 0;
        return true;
    }

    private static bool Overlaps(in TreeBox box, Vector128<float> min, Vector128<float> max) =>
        Vector128.LessThanOrEqualAll(box.VectorMin, max) && Vector128.GreaterThanOrEqualAll(box.VectorMax, min);

    /// <summary>
    /// The distance at which the ray enters the box, which is enlarged by the girth on all sides, or infinity if it misses it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float EntryOf(
        in TreeBox box, Vector128<float> girth, Vector128<float> start, Vector128<float> inverse, float length)
    {
        var one = (box.VectorMin - girth - start) * inverse;
        var two = (box.VectorMax + girth - start) * inverse;
        // The fourth component of "near" is 0, so its greatest component, the distance at which the ray enters, can't be
        // negative.
        var near = Vector128.MinNative(one, two);
        var far = Vector128.MaxNative(one, two).WithElement(3, length);
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        var enter = near[0] > near[1] ? near[0] : near[1];
        var leave = far[0] < far[1] ? far[0] : far[1];
        return enter <= leave ? enter : float.PositiveInfinity;
    }
}
