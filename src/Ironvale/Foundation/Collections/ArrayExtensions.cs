namespace Ironvale.Foundation;

public static class ArrayExtensions
{
    /// <summary>Replaces the array by one that lacks the element.</summary>
    public static void RemoveAt<T>(ref T[] array, int index) => array = [.. array[..index], .. array[(index + 1)..]];

    /// <summary>In place, with random numbers of the caller's.</summary>
    public static void Shuffle<T>(this RandomSource random, T[] array) => random.Shuffle(array);
}
