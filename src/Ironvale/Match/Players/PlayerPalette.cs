using Ironvale.Engine.Graphics;

namespace Ironvale.Match;

/// <summary>
/// The colours of tanks: those that players choose from in a lobby, and those that the game gives out. In modes without sides,
/// players who have chosen none are blue, unless another tank of the match already is, and bots have colours that can't be
/// confused with blue.
/// </summary>
public static class PlayerPalette
{
    /// <summary>The colour for players who have chosen none, unless it is taken.</summary>
    public static readonly Color Blue = Color.FromRgb(0x2F8BFF);

    /// <summary>
    /// The colours that players choose from in a lobby. The pure colour is sent; a softer one is shown, on which light and shadow
    /// are visible.
    /// </summary>
    public static readonly (Color Sent, Color Shown)[] Choices =
    [
        (new(1, 0, 1), Color.FromRgb(0xD94FB5)), (new(1, 0, 0), Color.FromRgb(0xE5483A)), (new(0, 1, 1), Color.FromRgb(0x35C3D6)),
        (new(0, 0, 1), Color.FromRgb(0x3F7BE0)), (new(0, 1, 0), Color.FromRgb(0x5DB64A)),
        (new(1, 235 / 255f, 4 / 255f), Color.FromRgb(0xF2C230)),
    ];

    private static readonly Color[] s_Others =
    [
        Color.FromRgb(0xE0523C),
        Color.FromRgb(0xF0A02E),
        Color.FromRgb(0xE8E0CC),
        Color.FromRgb(0xD9538F),
        Color.FromRgb(0xD8C534),
        Color.FromRgb(0xA9743F),
        Color.FromRgb(0xF0A890),
        Color.FromRgb(0xA8C24E),
        // The last choice, since it is hard to see on grass.
        Color.FromRgb(0x4FA84B),
    ];

    // Colours that are closer than this are hard to tell apart.
    private const float k_alike = 0.2f;

    /// <summary>Returns the colour in which menus and vehicles show a player's colour.</summary>
    public static Color Shown(Color colour)
    {
        // Colours are sent as bytes, so they are compared as bytes.
        Rgba sent = colour;
        foreach (var choice in Choices)
        {
            if (sent == (Rgba)choice.Sent)
                return choice.Shown;
        }
        return colour;
    }

    /// <summary>Returns the wanted colour for a player, or another one if a tank has a similar one.</summary>
    /// <param name="wanted">The colour that the player wants.</param>
    /// <param name="taken">The colours of all tanks in the match, without that of a tank whose place the player takes.</param>
    public static Color Free(Color wanted, IEnumerable<Color> taken) => FindRarest(s_Others.Prepend(wanted), taken);

    /// <summary>Returns a colour for a bot.</summary>
    /// <param name="taken">Colours that the bot should not have.</param>
    public static Color ForBot(IEnumerable<Color> taken) => FindRarest(s_Others, taken);

    /// <summary>Returns how different two colours look, as a distance in the cube of red, green and blue.</summary>
    public static float Difference(Color one, Color other)
    {
        var a = Shown(one);
        var b = Shown(other);
        return new Vector3(a.R - b.R, a.G - b.G, a.B - b.B).Length();
    }

    /// <summary>
    /// Returns the first colour that no tank has. When there are more tanks than colours, returns the one that the fewest have.
    /// </summary>
    private static Color FindRarest(IEnumerable<Color> colours, IEnumerable<Color> taken)
    {
        var others = taken.ToList();
        return colours.MinBy(colour => others.Count(other => AreAlike(colour, other)));
    }

    private static bool AreAlike(Color one, Color other) => Difference(one, other) < k_alike;
}
