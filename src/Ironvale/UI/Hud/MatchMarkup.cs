using System.Globalization;
using System.Text.RegularExpressions;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Adapts, for this device's player, the texts that a server sends to all players.</summary>
internal static partial class MatchMarkup
{
    /// <summary>The most characters of a text over the battlefield. A changed server could send more, to cover the screen.</summary>
    private const int k_Longest = 400;

    /// <summary>The text with which servers begin a team battle. It is the only one that they send as plain English.</summary>
    private const string k_CallToTeams = "TEAM DEATHMATCH\n\nFIGHT!!!";

    /// <summary>
    /// Returns the text with default names, such as "Player", in this device's language, and with colours that are light enough
    /// to read. The text has the size of its label, and isn't longer than there is room.
    /// </summary>
    public static string ForDisplay(string markup)
    {
        if (markup == k_CallToTeams)
            return $"{Strings.GetValue("MultiPlayerMods.TeamDeathmatchName").ToUpper(CultureInfo.CurrentCulture)}\n{Strings.GetValue("Global.fight")}";
        markup = SizeTag().Replace(Strings.NameOf(markup), "");
        return ColourTag().Replace(markup.Length > k_Longest ? markup[..k_Longest] : markup, static tag =>
            $"<color=#{ReadColour(tag.Groups[1]).ForText().ToHex()[..6]}>");
    }

    /// <summary>
    /// Returns the text with the names and colours of teams as this device's player sees them. All players see their own team as
    /// the first one.
    /// </summary>
    public static string ShowSides(string markup) => ColouredName().Replace(markup, static name =>
        GameManager.FindSideAsSeen(ReadColour(name.Groups[1]))?.ColoredName ?? name.Value);

    private static Color ReadColour(Group digits) => Color.FromRgb(int.Parse(digits.ValueSpan, NumberStyles.HexNumber));

    [GeneratedRegex("</?size[^>]*>")]
    private static partial Regex SizeTag();

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>[^<]*</color>")]
    private static partial Regex ColouredName();

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>")]
    private static partial Regex ColourTag();
}
