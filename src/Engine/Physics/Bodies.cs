namespace Ironvale.Engine.Physics;

/// <summary>
/// The running bodies that a step has to look at, in the order in which they came. The many limbs of animated soldiers are left
/// out: they have no counterpart in the library and no motion of their own.
/// </summary>
internal static class Bodies
{
    private static readonly Comparer<Body> InOrder = Comparer<Body>.Create(static (a, b) => a.Order.CompareTo(b.Order));
    private static readonly List<Body> Called = [];
    private static readonly List<Body> Sleepers = [];
    private static readonly List<Component> Below = [];
    private static int lastOrder;

    public static List<Body> All { get; } = [];

    /// <summary>Their solid colliders, with the boxes around them as of the last step. Limbs are left out.</summary>
    public static BoxSet Parts { get; private set; } = new();

    public static void Add(Body body)
    {
        AddLast(body);
        body.Object.GetAllInTree(Below);
        foreach (var component in Below)
        {
            if (!component.IsRunning || component == body)
                continue;
            // One that was here first was part of a body further up, or of none.
            if (component is Collider collider && collider.Attached != collider.FindBody())
                collider.Reenter();
            // Poses are written in the order of the list, which must go from parents to children.
            if (component is Body child)
            {
                Remove(child);
                AddLast(child);
            }
        }
        Below.Clear();
    }

    public static void Remove(Body body)
    {
        var index = All.BinarySearch(body, InOrder);
        if (index >= 0)
            All.RemoveAt(index);
        body.Order = 0;
        body.IsListed = false;
    }

    /// <summary>Has the next step look at a body that may have been left out so far.</summary>
    public static void Call(Body body)
    {
        if (body.Order > 0 && !body.IsListed)
            Called.Add(body);
    }

    /// <summary>Takes over what code did to them since the last step.</summary>
    public static void Prepare()
    {
        ListCalled();
        foreach (var body in All)
            body.Prepare();
        foreach (var body in Sleepers)
            body.FallAsleep();
        Sleepers.Clear();
    }

    /// <summary>Moves the objects to where their bodies have come.</summary>
    public static void Finish()
    {
        ListCalled();
        var kept = 0;
        for (var i = 0; i < All.Count; i++)
        {
            var body = All[i];
            body.Finish();
            body.IsListed = body.HasWork;
            if (body.IsListed)
                All[kept++] = body;
        }
        All.RemoveRange(kept, All.Count - kept);
    }

    public static void SendToSleep(Body body) => Sleepers.Add(body);

    public static void Reset()
    {
        All.Clear();
        Called.Clear();
        Parts = new BoxSet();
        Sleepers.Clear();
    }

    private static void AddLast(Body body)
    {
        body.Order = ++lastOrder;
        body.IsListed = true;
        All.Add(body);
    }

    private static void ListCalled()
    {
        foreach (var body in Called)
        {
            if (body.Order == 0 || body.IsListed)
                continue;
            body.IsListed = true;
            All.Insert(~All.BinarySearch(body, InOrder), body);
        }
        Called.Clear();
    }
}
