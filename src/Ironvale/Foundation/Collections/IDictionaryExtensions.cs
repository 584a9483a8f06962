namespace Ironvale.Foundation;

public static class IDictionaryExtensions
{
    /// <summary>Keeps a value under another key, in place of what stood there.</summary>
    public static void RenameKey<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey from, TKey to)
    {
        var value = dictionary[from];
        dictionary.Remove(from);
        dictionary[to] = value;
    }
}
