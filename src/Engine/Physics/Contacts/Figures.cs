namespace Ironvale.Engine.Physics;

/// <summary>
/// All limbs that are triggers, grouped by figure. Limbs are the colliders of soldiers, and a figure consists of connected limbs.
/// </summary>
internal sealed class Figures
{
    private readonly BoxSet boxes = new();
    private readonly List<Collider> near = [];
    private int step;

    public int Count => boxes.Count;

    /// <summary>The top limb of a figure.</summary>
    public Collider this[int index] => boxes[index];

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
        // The other limbs form new figures.
        var rest = figure.Limbs.ToArray();
        foreach (var other in rest)
            figure.Remove(other);
        foreach (var other in rest)
            Add(other);
    }

    /// <summary>Updates the boxes of the figures. Called after a step has moved the bodies.</summary>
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

    /// <summary>Updates the position of a limb, if that hasn't happened in this step.</summary>
    public void Find(Collider limb) => limb.Figure?.Find(step);

    /// <summary>Adds all limbs on these layers whose boxes overlap a box.</summary>
    public void Find(in Bounds box, int layers, List<Collider> found)
    {
        near.Clear();
        boxes.Find(box, near);
        foreach (var top in near)
            FindBelow(top, box, layers, found);
    }

    /// <summary>Adds the limbs of one figure that are on these layers and overlap a box.</summary>
    public void FindBelow(Collider top, in Bounds box, int layers, List<Collider> found)
    {
        if (top.Figure?.IsOn(layers, step) != true)
            return;
        top.Figure.Find(step);
        top.Figure?.Find(box, layers, found);
    }

    /// <summary>Adds all limbs on these layers whose boxes are hit by a moving cube of the given half width.</summary>
    public void FindAlong(Vector3 origin, Vector3 direction, float length, float halfWidth, int layers, List<Collider> found)
    {
        near.Clear();
        boxes.FindAlong(origin, direction, length, halfWidth, near);
        var inverse = Vectors.Inverse(direction);
        foreach (var top in near)
        {
            if (!top.Figure!.IsOn(layers, step))
                continue;
            top.Figure.Find(step);
            top.Figure?.FindAlong(origin, inverse, length, halfWidth, layers, found);
        }
    }

    /// <summary>
    /// Returns the top limb of the figure that a limb joins, which is the figure of the limb on the parent bone. If the parent
    /// bone has no limb, returns the limb itself, which begins a figure of its own, because other code may move it separately.
    /// </summary>
    private static Collider TopOf(Collider limb) => limb.Object.Parent?.Get<Collider>()?.Figure?.Top ?? limb;
}
