namespace Ironvale.Engine.Physics;

/// <summary>
/// Records for each enabled collider the last step in which it was enabled, moved or changed. The numbers are in one array,
/// because each step checks them for hundreds of contacts, most of which are at rest.
/// </summary>
internal static class Stirs
{
    private static readonly Stack<int> Free = new();
    private static Collider?[] owners = new Collider?[512];
    private static int[] steps = new int[512];
    private static int count;

    /// <summary>
    /// The colliders that were enabled, moved or changed for the current step. One that was disabled and enabled again may be
    /// included twice.
    /// </summary>
    public static List<Collider> Stirred { get; } = [];

    /// <summary>
    /// Returns an index for a collider that is being enabled. The collider keeps the index until it is disabled.
    /// </summary>
    public static int Take(Collider owner)
    {
        if (!Free.TryPop(out var place))
        {
            place = count++;
            if (place == steps.Length)
            {
                Array.Resize(ref owners, count * 2);
                Array.Resize(ref steps, count * 2);
            }
        }
        owners[place] = owner;
        steps[place] = Simulation.StepNumber;
        Stirred.Add(owner);
        return place;
    }

    /// <summary>
    /// Frees an index. It counts as changed, so that an old contact can't mistake the next collider with this index for
    /// the former one.
    /// </summary>
    public static void Return(int place)
    {
        steps[place] = Simulation.StepNumber;
        owners[place] = null;
        Free.Push(place);
    }

    public static void Report(int place)
    {
        if (steps[place] == Simulation.StepNumber)
            return;
        steps[place] = Simulation.StepNumber;
        Stirred.Add(owners[place]!);
    }

    public static bool IsStill(int place) => steps[place] != Simulation.StepNumber;

    public static void Reset()
    {
        Free.Clear();
        Stirred.Clear();
        Array.Clear(owners);
        Array.Fill(steps, -1);
        count = 0;
    }
}
