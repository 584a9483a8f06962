using System.Text.RegularExpressions;

namespace Ironvale.Localisation;

// What players are called who have given themselves no name.
public static partial class Strings
{
    /// <summary>
    /// All devices of a match know them as "Player" and "Player 2"; each shows that in its own language. A whole name, or one
    /// between tags.
    /// </summary>
    public static string NameOf(string name) => Nameless().Replace(name, NaoLogado);

    [GeneratedRegex("(?<=^|>)Player(?=( [0-9]+)?($|<))")]
    private static partial Regex Nameless();
}
