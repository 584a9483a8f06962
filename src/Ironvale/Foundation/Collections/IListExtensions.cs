namespace Ironvale.Foundation;

/// <summary>Random choices by weight, shuffled copies and deep copies.</summary>
public static class IListExtensions
{
    /// <summary>
    /// The index of a random element. An element's chance is its weight's share of the sum; one of weight 0 is never chosen.
    /// </summary>
    /// <param name="elements">The elements to choose from.</param>
    /// <param name="weightSum">The sum of all weights.</param>
    /// <param name="weight">The weight of one element.</param>
    public static int WeightedSelectionIndex<T>(this IList<T> elements, int weightSum, Func<T, int> weight)
    {
        if (weightSum <= 0)
            throw new ArgumentException("WeightSum should be a positive value", nameof(weightSum));
        var drawn = RandomSource.Shared.Whole(0, weightSum);
        if (elements.Count == 0)
            throw new InvalidOperationException("Cannot perform selection on an empty collection");
        for (var i = 0; i < elements.Count; i++)
        {
            var own = weight(elements[i]);
            if (drawn < own)
                return i;
            drawn -= own;
        }
        throw new ArgumentException("Weighted selection exceeded indexable range. Is your weightSum correct?", nameof(weightSum));
    }

    public static T WeightedSelection<T>(this IList<T> elements, int weightSum, Func<T, int> weight) =>
        elements[elements.WeightedSelectionIndex(weightSum, weight)];

    /// <summary>A copy of the list in random order.</summary>
    public static T[] Shuffle<T>(this IList<T> list)
    {
        var shuffled = list.ToArray();
        RandomSource.Shared.Shuffle(shuffled);
        return shuffled;
    }

    /// <summary>A list of the elements' clones.</summary>
    public static List<T> Clone<T>(this IList<T> list) where T : ICloneable => [.. list.Select(element => (T)element.Clone())];
}
