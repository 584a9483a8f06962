/*
 * Checks the conversions between Euler angles in degrees and quaternions, and the rotations built
 * from a direction or by a limited turn. Most tests rotate an axis and compare where it ends,
 * because two quaternions of opposite sign stand for the same rotation. Comparisons allow a small
 * distance for rounding.
 */
namespace Ironvale.Engine.Tests.Maths;

public class RotationTests
{
    [Theory]
    [InlineData(0, 90, 0, 0, 0, 1, 1, 0, 0)] // forward turns to the right: left-handed
    [InlineData(90, 0, 0, 0, 0, 1, 0, -1, 0)] // nose down
    [InlineData(0, 0, 90, 1, 0, 0, 0, 1, 0)]
    [InlineData(90, 90, 0, 0, 1, 0, 1, 0, 0)] // x before y
    [InlineData(90, 0, 90, 1, 0, 0, 0, 0, 1)] // z before x
    public void Euler_angles_turn_about_z_then_x_then_y(
        float x, float y, float z, float vx, float vy, float vz, float ex, float ey, float ez)
    {
        var turned = Vector3.Transform(new Vector3(vx, vy, vz), Rotations.FromEuler(x, y, z));
        Assert.True(Vector3.Distance(new Vector3(ex, ey, ez), turned) < 1e-5f, turned.ToString());
    }

    /// <summary>
    /// With x at 90 or 270, y and z turn about the same axis and only their combination can be
    /// recovered. The last two cases therefore expect the whole turn in y and 0 in z.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(300, 200, 100)]
    [InlineData(90, 45, 0)]
    [InlineData(270, 45, 0)]
    public void Euler_angles_come_back_as_they_went_in(float x, float y, float z)
    {
        var back = Rotations.ToEuler(Rotations.FromEuler(x, y, z));
        Assert.True(Vector3.Distance(new Vector3(x, y, z), back) < 0.05f, back.ToString());
    }

    /// <summary>
    /// These directions are parallel to the usual up vector or opposite to forward, where a cross
    /// product or a shortest arc degenerates. The length of 2 shows that the direction needn't be
    /// normalised.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0, -2, 0)]
    [InlineData(0, 0, -1)]
    public void Look_points_straight_up_down_and_back_too(float x, float y, float z)
    {
        var direction = new Vector3(x, y, z);
        var ahead = Vector3.Transform(Vector3.UnitZ, Rotations.Look(direction));
        Assert.True(Vector3.Distance(Vector3.Normalize(direction), ahead) < 1e-5f, ahead.ToString());
    }

    /// <summary>
    /// From 350 to 10 is 20 degrees, so a step of 5 ends at 355. From 100 to 102 is less than a
    /// step, so the turn stops at 102.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 355)]
    [InlineData(10, 350, 5)]
    [InlineData(100, 102, 102)]
    public void A_turn_takes_the_shorter_way_and_ends_at_its_target(float from, float to, float expected)
    {
        var turned = Rotations.RotateTowards(Rotations.FromEuler(0, from, 0), Rotations.FromEuler(0, to, 0), 5);
        Assert.Equal(expected, Rotations.ToEuler(turned).Y, 0.01f);
    }

    [Fact]
    public void Look_points_forward_along_the_direction_and_keeps_its_head_up()
    {
        var direction = Vector3.Normalize(new Vector3(3, 1, -2));
        var look = Rotations.Look(direction);
        Assert.True(Vector3.Distance(direction, Vector3.Transform(Vector3.UnitZ, look)) < 1e-5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, look).Y > 0.9f);
        // A level x axis means that the view doesn't roll to the side.
        Assert.Equal(0, Vector3.Transform(Vector3.UnitX, look).Y, 5);
        // When looking straight down, the given direction is at the top of the picture.
        Assert.True(Vector3.Distance(
            Vector3.UnitX, Vector3.Transform(Vector3.UnitY, Rotations.Look(-Vector3.UnitY, Vector3.UnitX))) < 1e-5f);
    }
}
