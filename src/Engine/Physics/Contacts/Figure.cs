namespace Ironvale.Engine.Physics;

/// <summary>
/// The limbs that hang on one bone, such as all of a soldier's on his hips. Only a box around the figure is kept up to date in
/// each step, as far as its limbs can reach; where each of them is gets found out when somebody comes near.
/// </summary>
internal sealed class Figure(Collider top)
{
    // Metres that somebody runs between two steps.
    private const float Stride = 0.3f;

    private readonly List<Bounds> boxes = [];
    private int poseSeen = -1;
    private int treeSeen;
    private int foundAt = -1;
    private int layersSeenAt = -1;
    private int layersSeen;
    private float reach;

    /// <summary>The limb on which all others hang. Its slot is the figure's.</summary>
    public Collider Top { get; } = top;

    public List<Collider> Limbs { get; } = [];

    /// <summary>
    /// For a limb that is alone, such as what shots find of somebody standing, its own box and a little more: it may move on before
    /// the next step, but doesn't reach into the water below the ground.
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

    /// <summary>Whether the box has to be set anew.</summary>
    public bool HasMoved()
    {
        if (poseSeen == Top.Object.PoseVersion)
            return false;
        // Reading the place is what makes the next move show.
        _ = Top.Object.Position;
        poseSeen = Top.Object.PoseVersion;
        return true;
    }

    /// <summary>Whether any limb lies on one of these layers.</summary>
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

    /// <summary>Finds out where the limbs are, once after each step.</summary>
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
            // One that went elsewhere may have taken others along.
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

    /// <summary>Adds the limbs on these layers whose boxes overlap this one.</summary>
    public void Find(in Bounds box, int layers, List<Collider> found)
    {
        for (var i = 0; i < Limbs.Count; i++)
        {
            if (boxes[i].Overlaps(box) && Layers.Contains(layers, Limbs[i].Object.Layer))
                found.Add(Limbs[i]);
        }
    }

    /// <summary>Adds the limbs on these layers whose boxes a moving cube of so much half width meets.</summary>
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

    /// <summary>However the bones between them turn.</summary>
    private float ReachOf(Collider limb)
    {
        var way = Vector3.Distance(limb.Object.Position, limb.Form.Centre) + limb.Form.Half.Length() + limb.Form.Radius;
        for (var bone = limb.Object; bone != Top.Object; bone = bone.Parent!)
            way += Vector3.Distance(bone.Position, bone.Parent!.Position);
        // Bones that others move may stretch a little.
        return way * 1.1f;
    }
}
