namespace Ironvale.Foundation;

/// <summary>Choices by chance, shuffled and deep copies.</summary>
public static class IListExtensions
{
    /// <summary>Draws an element as often as its weight says; one of weight 0 never.</summary>
    /// <param name="elements">What to choose from.</param>
    /// <param name="weightSum">The sum of all weights, known to the caller.</param>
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

    /// <summary>The same elements in random order; the list itself stays as it is.</summary>
    public static T[] Shuffle<T>(this IList<T> list)
    {
        var shuffled = list.ToArray();
        RandomSource.Shared.Shuffle(shuffled);
        return shuffled;
    }

    /// <summary>A list of copies.</summary>
    public static List<T> Clone<T>(this IList<T> list) where T : ICloneable => [.. list.Select(element => (T)element.Clone())];
}
