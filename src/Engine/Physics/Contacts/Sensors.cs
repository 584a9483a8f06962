namespace Ironvale.Engine.Physics;

/// <summary>
/// All triggers, with the boxes around them. Those on soldiers' limbs are kept apart, because the contacts of all limbs of a
/// soldier are searched for together.
/// </summary>
internal static class Sensors
{
    public static BoxSet Triggers { get; private set; } = new();

    public static Figures Limbs { get; private set; } = new();

    public static void Add(Collider collider)
    {
        if (collider.IsLimb)
        {
            Limbs.Add(collider);
            return;
        }
        collider.Form = collider.FormInWorld();
        collider.CameFrom = collider.Form.Centre;
        collider.IsFree = false;
        Triggers.Add(collider, collider.Form.Bounds);
    }

    public static void Remove(Collider collider)
    {
        if (collider.IsLimb)
            Limbs.Remove(collider);
        else
            Triggers.Remove(collider);
    }

    /// <summary>Updates the triggers. Called after a step has moved the bodies.</summary>
    public static void Follow()
    {
        Limbs.Follow();
        for (var i = Triggers.Count - 1; i >= 0; i--)
        {
            var collider = Triggers[i];
            collider.CameFrom = collider.Form.Centre;
            if (collider.Notice() == Change.None)
                continue;
            if (Simulation.HierarchiesChanged && collider.FindBody() != collider.Attached)
            {
                collider.Reenter();
                continue;
            }
            collider.MarkChanged();
            collider.Form = collider.FormInWorld();
            Triggers.Set(i, collider.Form.Bounds);
        }
    }

    public static void Reset()
    {
        Triggers = new BoxSet();
        Limbs = new Figures();
    }
}
