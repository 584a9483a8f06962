/*
 * Checks that curves hold their end values outside their keys and stay within them in between.
 */
namespace Ironvale.Engine.Tests.Maths;

public class CurveTests
{
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.25f, 0.5f)]
    [InlineData(1, 2)]
    [InlineData(7, 2)]
    public void Two_keys_make_a_line_that_ends_level(float time, float value) =>
        Assert.Equal(value, Curve.Line(0, 2).At(time), 5);

    [Fact]
    public void It_passes_through_its_keys_and_never_beyond_them()
    {
        // The keys are out of order on purpose; the curve has to sort them by time.
        var recoil = new Curve(new(1, 0), new(0, 0), new(0.1f, 1), new(0.2f, 0.2f));
        Assert.Equal(1, recoil.At(0.1f));
        Assert.Equal(0, new Curve().At(0.5f));
        var last = 0f;
        for (var time = 0f; time <= 1; time += 0.01f)
        {
            Assert.InRange(recoil.At(time), 0, 1);
            // The steepest part climbs 1 within ten steps, about 0.1 each, so 0.2 leaves room for
            // a smooth bend only.
            Assert.True(MathF.Abs(recoil.At(time) - last) < 0.2f); // no jumps
            last = recoil.At(time);
        }
    }
}
