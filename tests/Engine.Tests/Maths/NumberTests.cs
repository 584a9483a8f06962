/*
 * Checks the scalar and vector helpers in Numbers and Vectors with hand-computed results. The
 * simple cases are single calls, while the damping test feeds each result and the speed passed by
 * reference into the next call, as a game would from frame to frame.
 */
namespace Ironvale.Engine.Tests.Maths;

public class NumberTests
{
    [Theory]
    [InlineData(0.1f + 0.2f, 0.3f, true)]
    [InlineData(100, 100.0001f, false)] // the difference is larger than a rounding error
    [InlineData(0, 1e-7f, true)]
    [InlineData(0, 0.0001f, false)]
    [InlineData(float.NegativeInfinity, float.NegativeInfinity, true)]
    [InlineData(float.NegativeInfinity, 0, false)]
    [InlineData(float.NaN, float.NaN, false)]
    public void Numbers_are_close_when_only_rounding_parts_them(float a, float b, bool expected) =>
        Assert.Equal(expected, Numbers.AreClose(a, b));

    /// <summary>
    /// The plain difference is brought into the half turn on either side of zero: 10 - 350 = -340
    /// becomes 20, and 630 - -90 = 720 is two whole turns, so 0.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(-90, 630, 0)]
    public void Angles_turn_the_shorter_way(float from, float to, float expected) =>
        Assert.Equal(expected, Numbers.AngleBetween(from, to), 3);

    [Fact]
    public void A_step_towards_a_target_ends_on_it()
    {
        Assert.Equal(-3, Numbers.MoveTowards(-1, -5, 2));
        Assert.Equal(5, Numbers.MoveTowards(4.5f, 5, 2));
        Assert.Equal(new Vector3(3, 4, 0), Vectors.MoveTowards(new Vector3(3, 4, 1), new Vector3(3, 4, -9), 1));
        // Start and target coincide here, so there is no direction to normalise; a division by the
        // zero distance would give NaN.
        Assert.Equal(new Vector3(3, 4, 0), Vectors.MoveTowards(new Vector3(3, 4, 0), new Vector3(3, 4, 0), 0));
    }

    [Fact]
    public void A_damped_movement_eases_in_without_passing_its_target_whatever_the_step()
    {
        var coarse = 0f;
        var coarseSpeed = 0f;
        for (var i = 0; i < 10; i++)
            coarse = Numbers.SmoothDamp(coarse, 10, ref coarseSpeed, 0.5f, 0.1f);
        var fine = 0f;
        var fineSpeed = 0f;
        for (var i = 0; i < 100; i++)
        {
            var next = Numbers.SmoothDamp(fine, 10, ref fineSpeed, 0.5f, 0.01f);
            Assert.InRange(next, fine, 10);
            fine = next;
        }
        Assert.Equal(10 - 50 * MathF.Exp(-4), fine, 3); // the exact value after t = 1 s: 10 - 10(1 + wt)/e^wt, where w = 2 / 0.5
        Assert.Equal(fine, coarse, 3);

        var speed = 1000f; // too fast for the rest of the way
        // At this speed the step would overshoot, so the result must be the target itself and the
        // speed must drop to zero.
        Assert.Equal(10, Numbers.SmoothDamp(9, 10, ref speed, 0.5f, 0.1f));
        Assert.Equal(0, speed);
    }

    /// <summary>
    /// The normal needn't have length 1. Here the dot product is -6 and the squared length 18, so
    /// -1/3 of the normal, (1, -1, 0), is taken off.
    /// </summary>
    [Fact]
    public void A_slope_leaves_only_the_movement_along_it() =>
        Assert.Equal(new Vector3(1, 1, 5), Vectors.ProjectOnPlane(new Vector3(2, 0, 5), new Vector3(-3, 3, 0)));
}
