namespace Ironvale.Engine.Physics;

/// <summary>
/// Defines which layers collide. Colliders on other pairs of layers pass through each other, without any report. At first all
/// layers collide. Ray casts and overlap tests don't use this table.
/// </summary>
public static class CollisionLayers
{
    private static readonly int[] Masks = new int[Layers.Count];
    private static bool hasChanged;

    static CollisionLayers() => Reset();

    /// <summary>The mask of all layers that collide with a layer. It can be used for ray casts.</summary>
    public static int MaskOf(int layer) => Masks[layer];

    public static bool Meet(int layer, int other) => Layers.Contains(Masks[layer], other);

    /// <summary>Does the same as <see cref="MaskOf"/>, for the engine's search for colliders that touch.</summary>
    internal static int MeetingWith(int layer) => Masks[layer];

    /// <summary>
    /// Sets whether two layers collide. It can be changed at any time; existing contacts follow with the next physics
    /// step.
    /// </summary>
    public static void Set(int layer, int other, bool meet)
    {
        Masks[layer] = meet ? Masks[layer] | 1 << other : Masks[layer] & ~(1 << other);
        Masks[other] = meet ? Masks[other] | 1 << layer : Masks[other] & ~(1 << layer);
        hasChanged = true;
    }

    /// <summary>
    /// Called before each step. Returns whether the table has changed, so that existing contacts must be tested again.
    /// </summary>
    internal static bool TakeChange()
    {
        var changed = hasChanged;
        hasChanged = false;
        return changed;
    }

    internal static void Reset() => Array.Fill(Masks, Layers.Everything);
}
