namespace Ironvale.Bench.Online;

/// <summary>The changed clients of <see cref="Walls"/>, and the attempts that they have left.</summary>
internal static class Besiegers
{
    public const int Count = 12;

    private static readonly List<Besieger> All = [];
    private static readonly Queue<(Wall Wall, IntrusionWay Way)> Left = [];

    public static List<IntrusionResult> Results { get; } = [];

    public static bool AreDone => Left.Count == 0 && All.TrueForAll(static one => one.IsIdle);

    public static void Begin(int places)
    {
        All.Clear();
        Left.Clear();
        Results.Clear();
        var walls = Wall.FindAll(places);
        // The clients are at different walls, so that their vehicles don't push or lift each other.
        foreach (var way in Intrusions.All)
            walls.ForEach(wall => Left.Enqueue((wall, way)));
        for (var i = 0; i < Count; i++)
            All.Add(new Besieger());
    }

    /// <summary>Lets each client report its next pose.</summary>
    public static void Play()
    {
        foreach (var one in All)
        {
            // Only one client connects at a time, so that the server's new connection is known to be its own.
            if (!one.TryJoin())
                return;
            if (one.IsIdle && Left.TryDequeue(out var next))
                one.Begin(next.Wall, next.Way);
            if (!one.IsIdle && one.Try() is { } result)
                Results.Add(result);
        }
    }
}
