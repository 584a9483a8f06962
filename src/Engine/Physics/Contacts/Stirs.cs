namespace Ironvale.Engine.Physics;

/// <summary>
/// The last step in which each running collider was moved, changed or taken away. They lie side by side, because each step asks
/// this for hundreds of contacts, most of them between things at rest.
/// </summary>
internal static class Stirs
{
    private static readonly Stack<int> Free = new();
    private static Collider?[] owners = new Collider?[512];
    private static int[] steps = new int[512];
    private static int count;

    /// <summary>Those that the coming step finds moved or changed. One that was switched off and on may be there twice.</summary>
    public static List<Collider> Stirred { get; } = [];

    /// <summary>A place for a collider that comes, until it goes.</summary>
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

    /// <summary>Whoever takes the place next counts as stirred, so that no old contact mistakes one for the other.</summary>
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
