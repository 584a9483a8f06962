namespace Ironvale.Engine.Maths;

/// <summary>
/// Random numbers that are the same for the same seed. The game loop's seed determines that of <see cref="Shared"/>, so that a
/// whole match can be repeated. Whole numbers exclude the upper bound, fractions include it.
/// </summary>
public sealed class RandomSource(int seed)
{
    private static Random seeds = new();
    private Random random = new(seed);

    /// <summary>The source for all code that has no random source of its own.</summary>
    public static RandomSource Shared { get; } = new(0);

    public static int NewSeed() => seeds.Next();

    public void Seed(int seed) => random = new Random(seed);

    /// <summary>
    /// A whole number from <paramref name="from"/> to <paramref name="below"/> - 1; <paramref name="from"/> if the range
    /// is empty.
    /// </summary>
    public int Whole(int from, int below) => below <= from ? from : random.Next(from, below);

    public float Fraction() => (float)(random.Next(0x1000001) / (double)0x1000000);

    public float Between(float from, float to) => from + (to - from) * Fraction();

    /// <summary>A random point in the unit sphere, evenly distributed.</summary>
    public Vector3 InSphere()
    {
        while (true)
        {
            var point = new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1));
            if (point.LengthSquared() <= 1)
                return point;
        }
    }

    /// <summary>A random point in the unit disc, evenly distributed.</summary>
    public Vector2 InDisc()
    {
        while (true)
        {
            var point = new Vector2(Between(-1, 1), Between(-1, 1));
            if (point.LengthSquared() <= 1)
                return point;
        }
    }

    public T Pick<T>(IReadOnlyList<T> items) => items[Whole(0, items.Count)];

    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Whole(0, i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    internal static void Reset(int? seed)
    {
        seeds = seed is { } given ? new Random(given) : new Random();
        Shared.Seed(NewSeed());
    }
}
