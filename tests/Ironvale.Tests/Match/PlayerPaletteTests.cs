/*
 * Checks that a yellow sent as hex bytes is still recognised and shown as the softer F2C230, while
 * the palette's own blue stays unchanged.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class PlayerPaletteTests
{
    [Fact]
    public void Colours_that_friends_choose_are_shown_softer_also_after_they_were_sent_as_bytes()
    {
        Assert.True(Color.TryParse($"#{new Color(1, 235 / 255f, 4 / 255f).ToHex()}", out var travelled));
        Assert.Equal(Color.FromRgb(0xF2C230), PlayerPalette.Shown(travelled));
        Assert.Equal(PlayerPalette.Blue, PlayerPalette.Shown(PlayerPalette.Blue));
    }
}
