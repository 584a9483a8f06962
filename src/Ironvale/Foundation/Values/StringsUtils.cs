using System.Text.RegularExpressions;

namespace Ironvale.Foundation;

/// <summary>Small functions for texts. Their results don't depend on the device's language.</summary>
public static partial class StringsUtils
{
    [GeneratedRegex(@"[a-fA-F0-9]{8}(\-[a-fA-F0-9]{4}){3}\-[a-fA-F0-9]{12}")]
    private static partial Regex Guids { get; }

    [GeneratedRegex(@"^[a-zA-Z0-9+/]*={0,3}\z")]
    private static partial Regex Base64 { get; }

    public static bool CustomStartsWith(this string a, string b) => a.StartsWith(b, StringComparison.Ordinal);

    public static bool CustomEndsWith(this string a, string b) => a.EndsWith(b, StringComparison.Ordinal);

    /// <summary>Whether the text contains a GUID.</summary>
    public static bool IsGuid(this string text) => Guids.IsMatch(text);

    public static bool IsBase64String(this string text)
    {
        var trimmed = text.Trim();
        return trimmed.Length > 0 && trimmed.Length % 4 == 0 && Base64.IsMatch(trimmed);
    }

    /// <summary>Only the digits of the text, and other numerals such as ½.</summary>
    public static string SomenteNumeros(this string text) => string.Concat(text.Where(char.IsNumber));
}
