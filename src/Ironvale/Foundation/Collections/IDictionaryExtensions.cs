namespace Ironvale.Foundation;

public static class IDictionaryExtensions
{
    /// <summary>Moves a value to another key and replaces what that key held.</summary>
    public static void RenameKey<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey from, TKey to)
    {
        var value = dictionary[from];
        dictionary.Remove(from);
        dictionary[to] = value;
    }
}
