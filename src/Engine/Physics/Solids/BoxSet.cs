/*
 * Keeps each collider's box in one float array, in the lane given by the collider's Slot, so that
 * a search can test eight boxes with a few vector comparisons. Slots are dense: adding appends,
 * and removing moves the last box into the gap. Both searches walk the array block by block, build
 * a mask of the lanes that match and let AddLanes turn it into owners. They append to the caller's
 * list without clearing it. Since a collider has one Slot, it can be in only one set at a time.
 */
using System.Runtime.Intrinsics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The boxes around many colliders, of which eight are compared at a time. For a few hundred moving boxes this is faster
/// than a tree.
/// </summary>
internal sealed class BoxSet
{
    private const int Lanes = 8;
    private const int Block = 6 * Lanes;

    private readonly List<Collider> owners = [];

    // For each group of eight boxes: their lowest x, z and y, followed by their highest.
    private float[] edges = [];

    public int Count => owners.Count;

    public Collider this[int index] => owners[index];

    public void Add(Collider owner, in Bounds box)
    {
        owner.Slot = owners.Count;
        owners.Add(owner);
        // The length stays a multiple of Block, because it starts at 8 blocks (64 boxes) and at
        // least doubles. The searches rely on this: Load has no bounds check and reads whole
        // blocks, even if the last is partly used.
        if (owners.Count * 6 > edges.Length)
            Array.Resize(ref edges, Math.Max(edges.Length * 2, 8 * Block));
        Set(owner.Slot, box);
    }

    /// <summary>
    /// Changes the index of the last collider, so slots must not be remembered across a removal.
    /// </summary>
    public void Remove(Collider owner)
    {
        var last = owners.Count - 1;
        Set(owner.Slot, Get(last));
        owners[owner.Slot] = owners[last];
        owners[last].Slot = owner.Slot;
        owners.RemoveAt(last);
        // Comes last, because the owner may itself be the last collider, whose Slot is written
        // above.
        owner.Slot = -1;
    }

    public void Set(int slot, in Bounds box)
    {
        // Slot 10 is lane 2 of block 1, so its values start at 48 + 2 = 50 and follow at 58, 66,
        // 74, 82 and 90. The span ends at the sixth value, as a full block from here could pass
        // the array's end.
        var lanes = edges.AsSpan(slot / Lanes * Block + slot % Lanes, Block - Lanes + 1);
        lanes[0] = box.Min.X;
        lanes[Lanes] = box.Min.Z;
        lanes[2 * Lanes] = box.Min.Y;
        lanes[3 * Lanes] = box.Max.X;
        lanes[4 * Lanes] = box.Max.Z;
        lanes[5 * Lanes] = box.Max.Y;
    }

    public Bounds Get(int slot)
    {
        var lanes = edges.AsSpan(slot / Lanes * Block + slot % Lanes, Block - Lanes + 1);
        return new Bounds(
            new Vector3(lanes[0], lanes[2 * Lanes], lanes[Lanes]),
            new Vector3(lanes[3 * Lanes], lanes[5 * Lanes], lanes[4 * Lanes]));
    }

    /// <summary>Adds the owners of all boxes that overlap a box.</summary>
    public void Find(in Bounds box, List<Collider> found)
    {
        var minX = Vector256.Create(box.Min.X);
        var minY = Vector256.Create(box.Min.Y);
        var minZ = Vector256.Create(box.Min.Z);
        var maxX = Vector256.Create(box.Max.X);
        var maxY = Vector256.Create(box.Max.Y);
        var maxZ = Vector256.Create(box.Max.Z);
        for (var i = 0; i < owners.Count; i += Lanes)
        {
            ref var block = ref edges[i * 6];
            var meet = Vector256.LessThanOrEqual(Load(ref block, 0), maxX)
                & Vector256.GreaterThanOrEqual(Load(ref block, 3), minX)
                    & Vector256.LessThanOrEqual(Load(ref block, 1), maxZ)
                & Vector256.GreaterThanOrEqual(Load(ref block, 4), minZ);
            // A matching lane has all bits set, which is NaN and so unequal to zero. Y is compared
            // only if some lane is left.
            if (meet == Vector256<float>.Zero)
                continue;
            meet &= Vector256.LessThanOrEqual(Load(ref block, 2), maxY) & Vector256.GreaterThanOrEqual(Load(ref block, 5), minY);
            AddLanes(meet, i, found);
        }
    }

    /// <summary>Adds the owners of all boxes that are hit by a moving cube of the given half width.</summary>
    public void FindAlong(Vector3 origin, Vector3 direction, float length, float halfWidth, List<Collider> found)
    {
        // The order of the axes in "edges".
        var start = new Vector3(origin.X, origin.Z, origin.Y);
        var inverse = Vectors.Inverse(new Vector3(direction.X, direction.Z, direction.Y));
        var enter = Vector256<float>.Zero;
        var leave = Vector256.Create(length);
        for (var i = 0; i < owners.Count; i += Lanes)
        {
            ref var block = ref edges[i * 6];
            var from = enter;
            var to = leave;
            for (var axis = 0; axis < 3; axis++)
            {
                // Distances at which the cube's centre crosses the box widened by halfWidth. For a
                // box from 4 to 6, a start of 0, a direction of 1 and a half width of 0.5, they
                // are 3.5 and 6.5. A negative direction swaps them, hence Min and Max below.
                var near = (Load(ref block, axis) - Vector256.Create(start[axis] + halfWidth)) * Vector256.Create(inverse[axis]);
                var far = (Load(ref block, axis + 3) - Vector256.Create(start[axis] - halfWidth))
                    * Vector256.Create(inverse[axis]);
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
            var slot = first + BitOperations.TrailingZeroCount(bits);
            // Lanes past the count hold zeros or removed boxes, which can match too.
            if (slot < owners.Count)
                found.Add(owners[slot]);
        }
    }

    private static Vector256<float> Load(ref float block, int edge) => Vector256.LoadUnsafe(ref block, (nuint)(edge * Lanes));
}
