using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Ironvale.Engine.Localisation;

/// <summary>A language that the texts are written in.</summary>
/// <param name="Code">Two letters, or with a region: "en", "pt-BR".</param>
/// <param name="Name">As its own speakers call it.</param>
public sealed record Language([MinLength(2)] string Code, [MinLength(1)] string Name)
{
    /// <summary>How its speakers write numbers and dates.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(Code);
}
