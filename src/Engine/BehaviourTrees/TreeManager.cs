namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Ticks all started trees once per frame, in the order in which they were started, but not while game time stands still.
/// </summary>
public static class TreeManager
{
    private static readonly List<BehaviourTree> Listed = [];
    private static readonly List<BehaviourTree> Round = [];

    /// <summary>Running and paused ones. Walk it from the end when stopping some of them.</summary>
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
