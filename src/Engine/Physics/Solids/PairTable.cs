using System.Reflection;
using Jitter2.Collision;

namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps the physics library's table of neighbouring shapes small. Each step goes through all its entries. The library alone
/// would keep at least 16,384, while a battle needs a few hundred, and would keep pairs for two seconds after they have
/// separated. It has no public method to change that, so reflection is used.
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

    /// <summary>Removes outdated pairs. Called before each step.</summary>
    public static void Tidy(DynamicTree tree)
    {
        // Each call checks one entry in 128.
        for (var i = 0; i < 8; i++)
            Prune?.Invoke(tree);
        Shrink(tree);
    }

    /// <summary>
    /// From time to time, reduces the table to four to eight times its content, but not below 1,024 entries. The library enlarges
    /// it when necessary.
    /// </summary>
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
