namespace Ironvale.Engine.Physics;

/// <summary>
/// The last step in which each running collider was moved, changed or taken away. They lie side by side, because each step asks
/// this for hundreds of contacts, most of them between things at rest.
/// </summary>
internal static class Stirs
{
    private static readonly Stack<int> Free = new();
    private static int[] steps = new int[512];
    private static int count;

    /// <summary>A place for a collider that comes, until it goes.</summary>
    public static int Take()
    {
        if (Free.TryPop(out var place))
            return place;
        if (count == steps.Length)
            Array.Resize(ref steps, count * 2);
        return count++;
    }

    /// <summary>Whoever takes the place next reports at once, so that no old contact mistakes one for the other.</summary>
    public static void Return(int place)
    {
        Report(place);
        Free.Push(place);
    }

    public static void Report(int place) => steps[place] = Simulation.StepNumber;

    public static bool IsStill(int place) => steps[place] != Simulation.StepNumber;

    public static void Reset()
    {
        Free.Clear();
        Array.Fill(steps, -1);
        count = 0;
    }
}
