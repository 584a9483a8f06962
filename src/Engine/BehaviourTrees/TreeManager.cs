namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Ticks all running behaviour trees once per frame, in the order in which they were started. Paused trees aren't ticked, and
/// while game time stands still, none is.
/// </summary>
public static class TreeManager
{
    private static readonly List<BehaviourTree> Listed = [];
    private static readonly List<BehaviourTree> Round = [];

    /// <summary>The running and paused trees. Stopping one removes it from the list, so loop from the end.</summary>
    public static IReadOnlyList<BehaviourTree> Trees => Listed;

    internal static void AttachToLoop()
    {
        Listed.Clear();
        GameLoop.Attach(LoopPhase.Think, TickAll);
    }

    internal static void Add(BehaviourTree tree) => Listed.Add(tree);

    internal static void Remove(BehaviourTree tree) => Listed.Remove(tree);

    private static void TickAll()
    {
        if (Clock.FrameTime <= 0)
            return;
        Round.Clear();
        Round.AddRange(Listed);
        foreach (var tree in Round)
            tree.Tick();
    }
}
