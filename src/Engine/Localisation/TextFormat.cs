using System.Globalization;

namespace Ironvale.Engine.Localisation;

/// <summary>
/// Fills the placeholders of texts. Numbers are written as usual in the language. A word beside a number has two forms,
/// the one for 1 first: "{0:n0} {0:coin|coins}".
/// </summary>
public sealed class TextFormat(CultureInfo culture) : IFormatProvider, ICustomFormatter
{
    public string Fill(string format, params object?[] arguments) => string.Format(this, format, arguments);

    object? IFormatProvider.GetFormat(Type? type) => type == typeof(ICustomFormatter) ? this : culture.GetFormat(type);

    string ICustomFormatter.Format(string? format, object? argument, IFormatProvider? provider)
    {
        if (format?.IndexOf('|') is > 0 and var end)
            return IsOne(argument) ? format[..end] : format[(end + 1)..];
        return argument is IFormattable number ? number.ToString(format, culture) : argument?.ToString() ?? "";
    }

    // In messages from a match's server, numbers are texts.
    private static bool IsOne(object? argument) => argument switch
    {
        string text => text.Trim() is "1" or "-1",
        IConvertible number => Math.Abs(number.ToDouble(CultureInfo.InvariantCulture)) == 1,
        _ => false,
    };
}
