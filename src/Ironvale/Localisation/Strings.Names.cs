using System.Text.RegularExpressions;

namespace Ironvale.Localisation;

// The default names of players and teams.
public static partial class Strings
{
    /// <summary>
    /// Translates a default name. All devices in a match use "Player", "Player 2" and "RED", and each shows them in its own
    /// language. The name must be the whole text, or stand between two markup tags such as &lt;b>.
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
