namespace Ironvale.Engine.Physics;

/// <summary>All triggers, with the boxes around them. Limbs are kept apart, since nobody asks for them on their behalf.</summary>
internal static class Sensors
{
    public static BoxSet Triggers { get; private set; } = new();

    public static BoxSet Limbs { get; private set; } = new();

    public static void Add(Collider collider)
    {
        collider.Form = collider.FormInWorld();
        collider.CameFrom = collider.Form.Centre;
        SetOf(collider).Add(collider, collider.Form.Bounds);
    }

    public static void Remove(Collider collider) => SetOf(collider).Remove(collider);

    /// <summary>After the bodies have moved in a step.</summary>
    public static void Follow()
    {
        Follow(Triggers);
        Follow(Limbs);
    }

    public static void Reset()
    {
        Triggers = new BoxSet();
        Limbs = new BoxSet();
    }

    private static BoxSet SetOf(Collider collider) => collider.IsLimb ? Limbs : Triggers;

    private static void Follow(BoxSet set)
    {
        for (var i = set.Count - 1; i >= 0; i--)
        {
            var collider = set[i];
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
            set.Set(i, collider.Form.Bounds);
        }
    }
}
