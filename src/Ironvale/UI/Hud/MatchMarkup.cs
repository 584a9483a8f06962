using System.Globalization;
using System.Text.RegularExpressions;

namespace Ironvale.UI.Hud;

/// <summary>Fits what a server writes for all its players to this display.</summary>
internal static partial class MatchMarkup
{
    /// <summary>The same text with players' names as they are said here, and colours light enough to be read.</summary>
    public static string ForDisplay(string markup) => ColourTag().Replace(Strings.NameOf(markup), static tag =>
        $"<color=#{Color.FromRgb(int.Parse(tag.Groups[1].ValueSpan, NumberStyles.HexNumber)).ForText().ToHex()[..6]}>");

    [GeneratedRegex("<color=#([0-9A-Fa-f]{6})>")]
    private static partial Regex ColourTag();
}
