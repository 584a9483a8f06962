using System.Globalization;
using System.Text.RegularExpressions;

namespace Ironvale.UI.Hud;

/// <summary>Fits what a server writes for all its players to this display.</summary>
internal static partial class MatchMarkup
{
    // Servers write small print at size 10.
    private const float k_sizeFactor = 2;

    /// <summary>The same text with sizes of this display, and with players' colours light enough to be read.</summary>
    public static string ForDisplay(string markup) => Tag().Replace(markup, static tag => tag.Groups["size"] is { Success: true } size
        ? $"<size={(float.Parse(size.ValueSpan, CultureInfo.InvariantCulture) * k_sizeFactor).ToString(CultureInfo.InvariantCulture)}>"
        : $"<color=#{Color.FromRgb(int.Parse(tag.Groups["colour"].ValueSpan, NumberStyles.HexNumber)).ForText().ToHex()[..6]}>");

    [GeneratedRegex(@"<size=(?<size>\d{1,3})>|<color=#(?<colour>[0-9A-Fa-f]{6})>")]
    private static partial Regex Tag();
}
