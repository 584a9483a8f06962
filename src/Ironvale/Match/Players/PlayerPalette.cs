namespace Ironvale.Match;

/// <summary>
/// The colours of tanks that nobody has chosen one for. Players have one that stands out from the ground of the map, bots all
/// others, so that nobody has to look for himself.
/// </summary>
public static class PlayerPalette
{
    /// <summary>Stands out from grass, sand and stone.</summary>
    public static readonly Color Blue = Color.FromRgb(0x2F8BFF);

    private static readonly Color[] s_Others =
    [
        Color.FromRgb(0xE0523C),
        Color.FromRgb(0xF0A02E),
        Color.FromRgb(0x9C5BD6),
        Color.FromRgb(0xE8E0CC),
        Color.FromRgb(0xD9538F),
        Color.FromRgb(0xD8C534),
        Color.FromRgb(0x5F6B2E),
        Color.FromRgb(0x8E2F3B),
    ];

    // Closer than this, one colour is taken for the other.
    private const float k_alike = 0.2f;

    /// <summary>The wanted colour, or one that nobody has if somebody has it.</summary>
    public static Color Free(Color wanted, IEnumerable<Color> taken)
    {
        var others = taken.ToList();
        return s_Others.Prepend(wanted).FirstOrDefault(colour => !others.Exists(other => AreAlike(colour, other)), wanted);
    }

    /// <summary>A bot's: none that is like a player's, and as few as possible twice.</summary>
    /// <param name="taken">By all others, and by the player to come.</param>
    public static Color ForBot(IEnumerable<Color> taken)
    {
        var others = taken.ToList();
        return s_Others.MinBy(colour => others.Count(other => AreAlike(colour, other)));
    }

    private static bool AreAlike(Color one, Color other) =>
        new Vector3(one.R - other.R, one.G - other.G, one.B - other.B).Length() < k_alike;
}
