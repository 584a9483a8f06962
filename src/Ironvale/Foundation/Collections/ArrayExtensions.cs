namespace Ironvale.Foundation;

public static class ArrayExtensions
{
    /// <summary>Replaces the array by a shorter one without the element at the index.</summary>
    public static void RemoveAt<T>(ref T[] array, int index) => array = [.. array[..index], .. array[(index + 1)..]];

    /// <summary>Shuffles the array in place.</summary>
    public static void Shuffle<T>(this RandomSource random, T[] array) => random.Shuffle(array);
}
