using System.Runtime.InteropServices;

namespace Ironvale.Foundation;

/// <summary>Removing without moving the rest, searching by identity, and sorting one list by the keys in another.</summary>
public static class ListExtensions
{
    private const int StableLength = 128;

    /// <summary>
    /// Removes an element by moving the last one into its place, so the order is not kept. Always returns true.
    /// </summary>
    public static bool FastRemoveAt<T>(this List<T> list, int index)
    {
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
        return true;
    }

    public static bool FastRemove<T>(this List<T> list, T item) =>
        list.IndexOf(item) is >= 0 and var index && list.FastRemoveAt(index);

    /// <summary>The index of this very object, or -1. Other objects that are equal to it don't count.</summary>
    public static int IndexOfReference<T>(this List<T> list, T item) where T : class
    {
        for (var i = 0; i < list.Count; i++)
        {
            if (ReferenceEquals(list[i], item))
                return i;
        }
        return -1;
    }

    public static bool ContainsReference<T>(this List<T> list, T item) where T : class => list.IndexOfReference(item) >= 0;

    public static bool FastRemoveReference<T>(this List<T> list, T item) where T : class =>
        list.IndexOfReference(item) is >= 0 and var index && list.FastRemoveAt(index);

    /// <summary>Removes this very object and keeps the order of the rest.</summary>
    public static bool RemoveReference<T>(this List<T> list, T item) where T : class
    {
        var index = list.IndexOfReference(item);
        if (index < 0)
            return false;
        list.RemoveAt(index);
        return true;
    }

    /// <summary>Sorts the keys in rising order and moves each item along with its key.</summary>
    public static void SortBy<T, TKey>(this List<T> items, List<TKey> keys) where TKey : IComparable<TKey>
    {
        if (items.Count != keys.Count)
            throw new ArgumentException("The keys array does not contain the same number of elements as the array to be sorted");
        items.SortBy(keys, 0, items.Count);
    }

    /// <summary>
    /// Sorts the same part of both lists. In parts of up to 128 elements, items with equal keys keep their order.
    /// </summary>
    public static void SortBy<T, TKey>(this List<T> items, List<TKey> keys, int start, int length) where TKey : IComparable<TKey>
    {
        if (start < 0 || length < 0 || start + length > items.Count || start + length > keys.Count)
            throw new ArgumentException("Invalid start index or number of elements");
        var sortedKeys = CollectionsMarshal.AsSpan(keys).Slice(start, length);
        var sortedItems = CollectionsMarshal.AsSpan(items).Slice(start, length);
        if (length > StableLength)
        {
            sortedKeys.Sort(sortedItems);
            return;
        }
        for (var i = 1; i < length; i++)
        {
            for (var j = i; j > 0 && sortedKeys[j - 1].CompareTo(sortedKeys[j]) > 0; j--)
            {
                (sortedKeys[j - 1], sortedKeys[j]) = (sortedKeys[j], sortedKeys[j - 1]);
                (sortedItems[j - 1], sortedItems[j]) = (sortedItems[j], sortedItems[j - 1]);
            }
        }
    }
}
