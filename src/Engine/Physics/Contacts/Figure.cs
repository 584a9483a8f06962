namespace Ironvale.Engine.Physics;

/// <summary>
/// A limb and those on the bones below it, such as all limbs of a soldier from the hips on. Limbs are the colliders of soldiers.
/// Each step updates only a box that contains all positions that the limbs can reach. The positions of the single limbs are
/// updated when something is near.
/// </summary>
internal sealed class Figure(Collider top)
{
    // More than the distance, in metres, that a soldier moves between two physics steps.
    private const float Stride = 0.3f;

    private readonly List<Bounds> boxes = [];
    private int poseSeen = -1;
    private int treeSeen;
    private int foundAt = -1;
    private int layersSeenAt = -1;
    private int layersSeen;
    private float reach;

    /// <summary>
    /// The limb to which all others are attached. Its <see cref="Collider.Slot"/> is the figure's index among all figures.
    /// </summary>
    public Collider Top { get; } = top;

    public List<Collider> Limbs { get; } = [];

    /// <summary>
    /// The box around the figure. A figure with only one limb gets the limb's own box, slightly enlarged, because the limb may
    /// move before the next step. A larger box could also reach water below the ground, which would then be tested for contact in
    /// each step.
    /// </summary>
    public Bounds Bounds
    {
        get
        {
            if (Limbs.Count > 1)
                return Bounds.Around(Top.Object.Position, new Vector3(2 * reach));
            var own = Top.FormInWorld().Bounds;
            return new Bounds(own.Min - new Vector3(Stride), own.Max + new Vector3(Stride));
        }
    }

    public void Add(Collider limb)
    {
        limb.Figure = this;
        layersSeenAt = -1;
        Limbs.Add(limb);
        boxes.Add(default);
        FindForm(Limbs.Count - 1);
        reach = MathF.Max(reach, ReachOf(limb));
    }

    public void Remove(Collider limb)
    {
        limb.Figure = null;
        boxes.RemoveAt(Limbs.IndexOf(limb));
        Limbs.Remove(limb);
    }

    /// <summary>Whether the figure's box must be updated.</summary>
    public bool HasMoved()
    {
        if (poseSeen == Top.Object.PoseVersion)
            return false;
        // A movement changes the version only if the position has been read since the movement before.
        _ = Top.Object.Position;
        poseSeen = Top.Object.PoseVersion;
        return true;
    }

    /// <summary>Whether any limb is on one of these layers.</summary>
    public bool IsOn(int layers, int step)
    {
        if (layersSeenAt != step)
        {
            layersSeenAt = step;
            layersSeen = 0;
            foreach (var limb in Limbs)
                layersSeen |= 1 << limb.Object.Layer;
        }
        return (layersSeen & layers) != 0;
    }

    /// <summary>Updates the positions of the limbs, at most once after each step.</summary>
    /// <param name="step">The number of the step.</param>
    public void Find(int step)
    {
        if (foundAt == step)
            return;
        foundAt = step;
        var isMovedElsewhere = treeSeen != SceneObject.TreeChanges;
        treeSeen = SceneObject.TreeChanges;
        for (var i = Limbs.Count - 1; i >= 0; i--)
        {
            // Calling Reenter for one limb can also remove other limbs from this list.
            if (i >= Limbs.Count || Limbs[i] is not { } limb || limb.Notice() == Change.None)
                continue;
            if (isMovedElsewhere && limb.FindBody() != limb.Attached)
            {
                limb.Reenter();
                continue;
            }
            limb.MarkChanged();
            FindForm(i);
        }
    }

    /// <summary>Adds the limbs on these layers whose boxes overlap a box.</summary>
    public void Find(in Bounds box, int layers, List<Collider> found)
    {
        for (var i = 0; i < Limbs.Count; i++)
        {
            if (boxes[i].Overlaps(box) && Layers.Contains(layers, Limbs[i].Object.Layer))
                found.Add(Limbs[i]);
        }
    }

    /// <summary>Adds the limbs on these layers whose boxes are hit by a moving cube of the given half width.</summary>
    public void FindAlong(Vector3 origin, Vector3 inverse, float length, float halfWidth, int layers, List<Collider> found)
    {
        for (var i = 0; i < Limbs.Count; i++)
        {
            var near = (boxes[i].Min - new Vector3(halfWidth) - origin) * inverse;
            var far = (boxes[i].Max + new Vector3(halfWidth) - origin) * inverse;
            var enter = Vector3.Min(near, far);
            var leave = Vector3.Max(near, far);
            var from = MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0));
            var to = MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, length));
            if (from <= to && Layers.Contains(layers, Limbs[i].Object.Layer))
                found.Add(Limbs[i]);
        }
    }

    private void FindForm(int index)
    {
        var limb = Limbs[index];
        limb.Form = limb.FormInWorld();
        limb.CameFrom = limb.Form.Centre;
        boxes[index] = limb.Form.Bounds;
    }

    /// <summary>The farthest that the limb can be from the top bone, however the bones between them are turned.</summary>
    private float ReachOf(Collider limb)
    {
        var way = Vector3.Distance(limb.Object.Position, limb.Form.Centre) + limb.Form.Half.Length() + limb.Form.Radius;
        for (var bone = limb.Object; bone != Top.Object; bone = bone.Parent!)
            way += Vector3.Distance(bone.Position, bone.Parent!.Position);
        // Code that moves bones may stretch them a little.
        return way * 1.1f;
    }
}
