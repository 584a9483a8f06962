using System.Globalization;
using System.Text.RegularExpressions;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Adapts, for this device's player, the texts that a server sends to all players.</summary>
internal static partial class MatchMarkup
{
    /// <summary>
    /// Returns the text with default names, such as "Player", in this device's language, and with colours that are light enough
    /// to read.
    /// </summary>
    public static string ForDisplay(string markup) => ColourTag().Replace(Strings.NameOf(markup), static tag =>
        $"<color=#{ReadColour(tag.Groups[1]).ForText().ToHex()[..6]}>");

    /// <summary>
    /// Returns the text with the names and colours of teams as this device's player sees them. All players see their own team as
    /// the first one.
    /// </summary>
    public static string ShowSides(string markup) => ColouredName().Replace(markup, static name =>
        GameManager.FindSideAsSeen(ReadColour(name.Groups[1]))?.ColoredName ?? name.Value);

    private static Color ReadColour(Group digits) => Color.FromRgb(int.Parse(digits.ValueSpan, NumberStyles.HexNumber));

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>[^<]*</color>")]
    private static partial Regex ColouredName();

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>")]
    private static partial Regex ColourTag();
}
