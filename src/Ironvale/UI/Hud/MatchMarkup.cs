using System.Globalization;
using System.Text.RegularExpressions;

namespace Ironvale.UI.Hud;

/// <summary>Adapts texts that a server sends to all players to this display.</summary>
internal static partial class MatchMarkup
{
    /// <summary>
    /// Returns the text with players' names in this device's language, and with colours that are light enough to read.
    /// </summary>
    public static string ForDisplay(string markup) => ColourTag().Replace(Strings.NameOf(markup), static tag =>
        $"<color=#{Color.FromRgb(int.Parse(tag.Groups[1].ValueSpan, NumberStyles.HexNumber)).ForText().ToHex()[..6]}>");

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>")]
    private static partial Regex ColourTag();
}
