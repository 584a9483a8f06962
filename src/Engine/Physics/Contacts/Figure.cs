namespace Ironvale.Engine.Physics;

/// <summary>
/// The limbs that hang on one bone, such as all of a soldier's on his hips. Only a box around the figure is kept up to date in
/// each step, as far as its limbs can reach; where each of them is gets found out when somebody comes near.
/// </summary>
internal sealed class Figure(Collider top)
{
    private int poseSeen = -1;
    private int treeSeen;
    private int foundAt = -1;
    private float reach;

    /// <summary>The limb on which all others hang. Its slot is the figure's.</summary>
    public Collider Top { get; } = top;

    public List<Collider> Limbs { get; } = [];

    public Bounds Bounds => Bounds.Around(Top.Object.Position, new Vector3(2 * reach));

    public void Add(Collider limb)
    {
        limb.Figure = this;
        Limbs.Add(limb);
        FindForm(limb);
        reach = MathF.Max(reach, ReachOf(limb));
    }

    public void Remove(Collider limb)
    {
        limb.Figure = null;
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
            FindForm(limb);
        }
    }

    private static void FindForm(Collider limb)
    {
        limb.Form = limb.FormInWorld();
        limb.CameFrom = limb.Form.Centre;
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
