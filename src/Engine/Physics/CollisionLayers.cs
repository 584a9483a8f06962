namespace Ironvale.Engine.Physics;

/// <summary>
/// Which layers meet. Colliders of two layers that don't meet pass through each other and report nothing.
/// In a new world all do. Casts and overlaps don't ask this table.
/// </summary>
public static class CollisionLayers
{
    private static readonly int[] Masks = new int[Layers.Count];
    private static bool hasChanged;

    static CollisionLayers() => Reset();

    /// <summary>All layers that this one meets, for casts.</summary>
    public static int MaskOf(int layer) => Masks[layer];

    public static bool Meet(int layer, int other) => Layers.Contains(Masks[layer], other);

    /// <summary>All layers that meet this one.</summary>
    internal static int MeetingWith(int layer) => Masks[layer];

    /// <summary>Can be changed at any time; contacts that exist end or begin with the next physics step.</summary>
    public static void Set(int layer, int other, bool meet)
    {
        Masks[layer] = meet ? Masks[layer] | 1 << other : Masks[layer] & ~(1 << other);
        Masks[other] = meet ? Masks[other] | 1 << layer : Masks[other] & ~(1 << layer);
        hasChanged = true;
    }

    /// <summary>Before each step: true when contacts that exist must be tried anew.</summary>
    internal static bool TakeChange()
    {
        var changed = hasChanged;
        hasChanged = false;
        return changed;
    }

    internal static void Reset() => Array.Fill(Masks, Layers.Everything);
}
