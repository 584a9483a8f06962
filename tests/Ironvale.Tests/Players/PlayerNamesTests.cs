/*
 * Runs PlayerNames.Tidy on a table of names and checks only whether it returns null, which means
 * that the name is refused. The tidied text itself isn't compared.
 */
using Ironvale.Players;

namespace Ironvale.Tests.Players;

/// <summary>
/// Mixing scripts is not refused as such: Latin with Cyrillic letters fails, while Latin with Han
/// characters passes, as does a name wholly in Cyrillic.
/// </summary>
public sealed class PlayerNamesTests
{
    // Names that look like "Ben" or "Vera", and names that players of some languages have.
    [Theory]
    [InlineData("Ben\u034F", false)]
    [InlineData("Ben\uFE0F", false)]
    [InlineData("Ben\u17B4", false)]
    [InlineData("Ben\u180B", false)]
    [InlineData("Ben\U000E0100", false)]
    [InlineData("V\u0435r\u0430", false)]
    [InlineData("B\u0395n", false)]
    [InlineData("\u13F4en", false)]
    [InlineData("B\u1D07n", false)]
    [InlineData("\u092C\u0947\u0928\u034F", false)]
    [InlineData("O'Neil-2_b.", true)]
    [InlineData("Jose\u0301", true)]
    [InlineData("\u018Fli \u0259", true)]
    [InlineData("\u0412\u0435\u0440\u0430", true)]
    [InlineData("\u0905\u0928\u093F\u0924\u093E", true)]
    [InlineData("\u0645\u064F\u062D\u0645\u062F", true)]
    [InlineData("Ken\u592A\u90CE", true)]
    public void A_name_has_no_hidden_characters_and_no_letters_that_look_like_others(string name, bool isAllowed) =>
        Assert.Equal(isAllowed, PlayerNames.Tidy(name) is not null);
}
