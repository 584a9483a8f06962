namespace Ironvale.Engine.Physics;

/// <summary>All running bodies, in the order in which they came.</summary>
internal static class Bodies
{
    private static readonly List<Body> Sleepers = [];
    private static readonly List<Component> Below = [];

    public static List<Body> All { get; } = [];

    /// <summary>Their solid colliders, with the boxes around them as of the last step. Limbs are left out.</summary>
    public static BoxSet Parts { get; private set; } = new();

    public static void Add(Body body)
    {
        All.Add(body);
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
                All.Remove(child);
                All.Add(child);
            }
        }
        Below.Clear();
    }

    public static void Remove(Body body) => All.Remove(body);

    /// <summary>Takes over what code did to them since the last step.</summary>
    public static void Prepare()
    {
        foreach (var body in All)
            body.Prepare();
        foreach (var body in Sleepers)
            body.FallAsleep();
        Sleepers.Clear();
    }

    /// <summary>Moves the objects to where their bodies have come.</summary>
    public static void Finish()
    {
        foreach (var body in All)
            body.Finish();
    }

    public static void SendToSleep(Body body) => Sleepers.Add(body);

    public static void Reset()
    {
        All.Clear();
        Parts = new BoxSet();
        Sleepers.Clear();
    }
}
