using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Ironvale.Engine.Localisation;

/// <summary>A language of the game.</summary>
/// <param name="Code">The language code, with a region if needed: "en", "pt-BR".</param>
/// <param name="Name">The language's name in that language.</param>
public sealed record Language([MinLength(2)] string Code, [MinLength(1)] string Name)
{
    /// <summary>The formats of numbers and dates.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(Code);
}
