/*
 * Stores the boxes in six parallel arrays, the minima of x, y and z before the maxima, so that one
 * load takes the same edge of eight neighbouring boxes. A collider's Slot is its index both in the
 * owner list and in these arrays; Add and Remove keep the slots dense, from 0 to Count - 1. Both
 * searches compute a mask for each group of eight and leave it to AddLanes to append the owners to
 * the caller's list, which isn't cleared first.
 */
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The boxes around many colliders, compared eight at a time. For some hundred boxes that move all the time
/// this is faster than keeping a tree.
/// </summary>
internal sealed class BoxSet
{
    private const int Lanes = 8;

    private readonly List<Collider> owners = [];
    private readonly float[][] edges = new float[6][];

    public BoxSet() => Array.Fill(edges, []);

    public int Count => owners.Count;

    public Collider this[int index] => owners[index];

    public void Add(Collider owner, in Bounds box)
    {
        owner.Slot = owners.Count;
        owners.Add(owner);
        if (owners.Count > edges[0].Length)
            Grow();
        Set(owner.Slot, box);
    }

    /// <summary>
    /// Moves the last box into the gap, so the Slot of another collider can change. The owner's own
    /// slot is reset at the end, because the owner may itself be the last one.
    /// </summary>
    public void Remove(Collider owner)
    {
        var last = owners.Count - 1;
        for (var i = 0; i < edges.Length; i++)
            edges[i][owner.Slot] = edges[i][last];
        owners[owner.Slot] = owners[last];
        owners[last].Slot = owner.Slot;
        owners.RemoveAt(last);
        owner.Slot = -1;
    }

    public void Set(int slot, in Bounds box)
    {
        edges[0][slot] = box.Min.X;
        edges[1][slot] = box.Min.Y;
        edges[2][slot] = box.Min.Z;
        edges[3][slot] = box.Max.X;
        edges[4][slot] = box.Max.Y;
        edges[5][slot] = box.Max.Z;
    }

    public Bounds Get(int slot) => new(
        new Vector3(edges[0][slot], edges[1][slot], edges[2][slot]),
        new Vector3(edges[3][slot], edges[4][slot], edges[5][slot]));

    /// <summary>Adds the owners of all boxes that overlap this one.</summary>
    public void Find(in Bounds box, List<Collider> found)
    {
        var (minX, minY, minZ) = (Vector256.Create(box.Min.X), Vector256.Create(box.Min.Y), Vector256.Create(box.Min.Z));
        var (maxX, maxY, maxZ) = (Vector256.Create(box.Max.X), Vector256.Create(box.Max.Y), Vector256.Create(box.Max.Z));
        for (var i = 0; i < owners.Count; i += Lanes)
        {
            // The comparisons are strict, so boxes that merely touch count as overlapping.
            var apart = Vector256.GreaterThan(Load(0, i), maxX) | Vector256.LessThan(Load(3, i), minX)
                | Vector256.GreaterThan(Load(2, i), maxZ) | Vector256.LessThan(Load(5, i), minZ)
                | Vector256.GreaterThan(Load(1, i), maxY) | Vector256.LessThan(Load(4, i), minY);
            AddLanes(~apart, i, found);
        }
    }

    /// <summary>Adds the owners of all boxes that a moving cube of so much half width meets.</summary>
    public void FindAlong(Vector3 origin, Vector3 direction, float length, float halfWidth, List<Collider> found)
    {
        var enter = Vector256<float>.Zero;
        var leave = Vector256.Create(length);
        for (var i = 0; i < owners.Count; i += Lanes)
        {
            var (from, to) = (enter, leave);
            for (var axis = 0; axis < 3; axis++)
            {
                // A direction without any part along an axis still needs a finite inverse, or 0 times infinity spoils it.
                var inverse = Vector256.Create(1 / (MathF.Abs(direction[axis]) < 1e-20f ? 1e-20f : direction[axis]));
                // The box is widened by the cube's half width, so the cube can be treated as a
                // ray. Along x from 0 with direction 1 and half width 0.5, a box from 3 to 5 gives
                // 2.5 and 5.5; a length of 2 ends before it.
                var near = (Load(axis, i) - Vector256.Create(origin[axis] + halfWidth)) * inverse;
                var far = (Load(axis + 3, i) - Vector256.Create(origin[axis] - halfWidth)) * inverse;
                from = Vector256.Max(from, Vector256.Min(near, far));
                to = Vector256.Min(to, Vector256.Max(near, far));
            }
            AddLanes(Vector256.LessThanOrEqual(from, to), i, found);
        }
    }

    private void AddLanes(Vector256<float> hits, int first, List<Collider> found)
    {
        for (var bits = hits.ExtractMostSignificantBits(); bits != 0; bits &= bits - 1)
        {
            // The lowest set bit is the lane: bits 0110 with first 8 give slots 9 and 10. Lanes
            // past the count hold leftover values and are dropped.
            var slot = first + BitOperations.TrailingZeroCount(bits);
            if (slot < owners.Count)
                found.Add(owners[slot]);
        }
    }

    private Vector256<float> Load(int edge, int index) =>
        Vector256.LoadUnsafe(ref MemoryMarshal.GetArrayDataReference(edges[edge]), (nuint)index);

    /// <summary>
    /// Lengths go 0, 64, 128 and so on. They must stay multiples of eight, because Load reads eight
    /// floats without a bounds check.
    /// </summary>
    private void Grow()
    {
        for (var i = 0; i < edges.Length; i++)
            Array.Resize(ref edges[i], Math.Max(edges[i].Length * 2, 8 * Lanes));
    }
}
