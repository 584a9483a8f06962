namespace Ironvale.Engine.Physics;

/// <summary>
/// The active bodies that each physics step must handle. Bodies without work are left out, such as the limbs of animated
/// soldiers, which the physics library doesn't simulate, and trees and fences that still stand.
/// </summary>
internal static class Bodies
{
    private static readonly Comparer<Body> InOrder = Comparer<Body>.Create(static (a, b) => a.Order.CompareTo(b.Order));
    private static readonly List<Body> Called = [];
    private static readonly List<Body> Sleepers = [];
    private static readonly List<Component> Below = [];
    private static int lastOrder;

    public static List<Body> All { get; } = [];

    /// <summary>
    /// The solid colliders of the bodies, with the boxes around them in the last step. Limbs are left out.
    /// </summary>
    public static BoxSet Parts { get; private set; } = new();

    public static void Add(Body body)
    {
        AddLast(body);
        body.Object.GetAllInTree(Below);
        foreach (var component in Below)
        {
            if (!component.IsRunning || component == body)
                continue;
            // The collider was enabled before this body, so until now it belongs to the body of an ancestor, or to none.
            if (component is Collider collider && collider.Attached != collider.FindBody())
                collider.Reenter();
            // Positions are written in the order of this list, and a parent's must be written before its children's.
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

    /// <summary>Includes a body in the next step, if it was left out.</summary>
    public static void Call(Body body)
    {
        if (body.Order > 0 && !body.IsListed)
            Called.Add(body);
    }

    /// <summary>Applies the changes that code has made to the bodies since the last step.</summary>
    public static void Prepare()
    {
        ListCalled();
        foreach (var body in All)
            body.Prepare();
        foreach (var body in Sleepers)
            body.FallAsleep();
        Sleepers.Clear();
    }

    /// <summary>Moves the objects to the new positions of their bodies.</summary>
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
            else
                body.Rest();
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
