namespace Ironvale.Engine.Physics;

/// <summary>All limbs that are triggers, by the figures to which they belong.</summary>
internal sealed class Figures
{
    private readonly BoxSet boxes = new();
    private readonly List<Collider> near = [];
    private int step;

    public void Add(Collider limb)
    {
        var figure = TopOf(limb).Figure;
        if (figure is null)
        {
            figure = new Figure(limb);
            figure.Add(limb);
            boxes.Add(limb, figure.Bounds);
            return;
        }
        figure.Add(limb);
        boxes.Set(figure.Top.Slot, figure.Bounds);
    }

    public void Remove(Collider limb)
    {
        var figure = limb.Figure!;
        figure.Remove(limb);
        if (figure.Top != limb)
            return;
        boxes.Remove(limb);
        // What hung on it is on its own now.
        var rest = figure.Limbs.ToArray();
        foreach (var other in rest)
            figure.Remove(other);
        foreach (var other in rest)
            Add(other);
    }

    /// <summary>After the bodies have moved in a step.</summary>
    public void Follow()
    {
        step++;
        for (var i = 0; i < boxes.Count; i++)
        {
            var figure = boxes[i].Figure!;
            if (figure.HasMoved())
                boxes.Set(i, figure.Bounds);
        }
    }

    /// <summary>Brings a limb up to date whose figure nobody has looked at in this step.</summary>
    public void Find(Collider limb) => limb.Figure?.Find(step);

    /// <summary>Adds all limbs whose boxes overlap this one.</summary>
    public void Find(in Bounds box, List<Collider> found)
    {
        near.Clear();
        boxes.Find(box, near);
        foreach (var top in near)
        {
            var figure = top.Figure!;
            figure.Find(step);
            foreach (var limb in figure.Limbs)
            {
                if (limb.Form.Bounds.Overlaps(box))
                    found.Add(limb);
            }
        }
    }

    /// <summary>Adds all limbs of figures that a moving cube of so much half width may meet.</summary>
    public void FindAlong(Vector3 origin, Vector3 direction, float length, float halfWidth, List<Collider> found)
    {
        near.Clear();
        boxes.FindAlong(origin, direction, length, halfWidth, near);
        foreach (var top in near)
        {
            top.Figure!.Find(step);
            found.AddRange(top.Figure.Limbs);
        }
    }

    /// <summary>The limb highest above this one that hangs together with it, or itself.</summary>
    private static Collider TopOf(Collider limb)
    {
        var top = limb;
        for (var bone = limb.Object.Parent; bone is not null; bone = bone.Parent)
        {
            if (bone.Get<Collider>() is { Figure: not null } above)
                top = above.Figure.Top;
        }
        return top;
    }
}
