using System.Reflection;
using Jitter2.Collision;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The library's table of things that are near each other. It walks through all places in each step, of which it keeps 16,384 at
/// least; a battle fills some hundred. It also forgets those that have parted only after two seconds. Only code that it doesn't
/// publish can help.
/// </summary>
internal static class PairTable
{
    private const int StepsBetween = 64;
    private const int Smallest = 1024;

    private static readonly FieldInfo? Pairs = typeof(DynamicTree).GetField("potentialPairs", Hidden);
    private static readonly MethodInfo? Resize = Pairs?.FieldType.GetMethod("Resize", Hidden, [typeof(int)]);

    private static readonly Action<DynamicTree>? Prune =
        typeof(DynamicTree).GetMethod("PruneInvalidPairs", Hidden, [])?.CreateDelegate<Action<DynamicTree>>();

    private static BindingFlags Hidden => BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>Before each step.</summary>
    public static void Tidy(DynamicTree tree)
    {
        // Each call looks at one place in 128.
        for (var i = 0; i < 8; i++)
            Prune?.Invoke(tree);
        Shrink(tree);
    }

    /// <summary>Now and then makes it four to eight times as large as its content. It grows again by itself.</summary>
    private static void Shrink(DynamicTree tree)
    {
        if (Simulation.StepNumber % StepsBetween != 0 || Pairs?.GetValue(tree) is not { } pairs)
            return;
        var (size, count) = tree.HashSetInfo;
        var wanted = Math.Max(Smallest, (int)BitOperations.RoundUpToPowerOf2((uint)count * 4));
        if (wanted < size)
            Resize?.Invoke(pairs, [wanted]);
    }
}
