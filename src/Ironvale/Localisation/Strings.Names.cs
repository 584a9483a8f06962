using System.Text.RegularExpressions;

namespace Ironvale.Localisation;

// What players are called who have given themselves no name, and teams.
public static partial class Strings
{
    /// <summary>
    /// All devices of a match know them as "Player", "Player 2" and "RED"; each shows that in its own language. A whole name, or
    /// one between tags.
    /// </summary>
    public static string NameOf(string name) => Common().Replace(name, static found => found.Value switch
    {
        "RED" => GetValue("Team.Red"),
        "BLUE" => GetValue("Team.Blue"),
        _ => NaoLogado,
    });

    [GeneratedRegex("(?<=^|>)(Player(?=( [0-9]+)?($|<))|(RED|BLUE)(?=$|<))")]
    private static partial Regex Common();
}
