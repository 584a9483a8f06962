namespace Ironvale.Engine.Objects;

/// <summary>
/// The names and numbers of the 32 layers. Each object is on one of them, by which collisions, searches and cameras select
/// objects. The game defines the layers when it starts. A mask has one bit for each layer.
/// </summary>
public static class Layers
{
    public const int Count = 32;
    public const int Everything = -1;

    private static string[] names = new string[Count];

    /// <summary>Sets the names of the layers by their numbers. The other numbers have no name.</summary>
    public static void Define(IReadOnlyDictionary<string, int> numbers)
    {
        names = new string[Count];
        foreach (var (name, number) in numbers)
        {
            if (names[number] is { } taken)
                throw new ArgumentException($"Layers {taken} and {name} share the number {number}.");
            names[number] = name;
        }
    }

    public static string? NameOf(int number) => names[number];

    /// <summary>The layer's number, or -1 if no layer has this name.</summary>
    public static int Number(string name) => Array.IndexOf(names, name);

    /// <summary>The mask of the named layers. Unknown names are ignored.</summary>
    public static int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var layer in layers)
        {
            if (Number(layer) is >= 0 and var number)
                mask |= 1 << number;
        }
        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask >> layer & 1) != 0;
}
