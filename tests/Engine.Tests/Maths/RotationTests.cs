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

    [Fact]
    public void Look_points_forward_along_the_direction_and_keeps_its_head_up()
    {
        var direction = Vector3.Normalize(new Vector3(3, 1, -2));
        var look = Rotations.Look(direction);
        Assert.True(Vector3.Distance(direction, Vector3.Transform(Vector3.UnitZ, look)) < 1e-5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, look).Y > 0.9f);
        Assert.Equal(0, Vector3.Transform(Vector3.UnitX, look).Y, 5);
    }
}
