/*
 * Checks reading colours from hexadecimal text and blending them.
 */
namespace Ironvale.Engine.Tests.Maths;

public class ColorTests
{
    [Theory]
    [InlineData("#FF8000", "FF8000FF")]
    [InlineData("#ff800040", "FF800040")]
    [InlineData("FF8000", null)]
    [InlineData("#FF80", null)]
    [InlineData("#FF80GG", null)]
    [InlineData(null, null)]
    public void A_colour_is_read_with_or_without_its_opacity(string? text, string? expected)
    {
        Assert.Equal(expected is not null, Color.TryParse(text, out var colour));
        // Without opacity digits the colour is opaque (FF). Text that can't be read leaves a
        // colour of all zeros.
        Assert.Equal(expected ?? "00000000", colour.ToHex());
    }

    /// <summary>
    /// Each channel is halved on its own, as in (0 + 0.5) / 2 = 0.25, and isn't weighted by
    /// opacity.
    /// </summary>
    [Fact]
    public void Colours_blend_with_their_opacity() =>
        Assert.Equal(new Color(0.25f, 0.5f, 0.75f, 0.5f), Color.Lerp(new Color(0, 1, 0.5f, 0), new Color(0.5f, 0, 1, 1), 0.5f));
}
