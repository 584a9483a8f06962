/*
 * Checks that places and rotations in the world agree with the ones stored relative to a parent,
 * through turns, scales, moves and changes of parent. The tests hang objects below the shared
 * tank, which is turned and doubled in size, so that a forgotten rotation or scale shows up as a
 * wrong place. AssertPose and AssertNear allow small differences, because the values come from
 * rounded floating-point work.
 */
namespace Ironvale.Engine.Tests.Objects;

public class PoseTests : World
{
    private static readonly Quaternion Tilted = Rotations.FromEuler(0, 30, 50);

    private readonly SceneObject tank = new("tank")
    {
        Position = new(10, 0, 0),
        Rotation = Rotations.FromEuler(20, 90, 0),
        LocalScale = new(2, 2, 2),
    };

    [Fact]
    public void A_place_in_the_world_can_be_set_below_a_turned_and_scaled_parent()
    {
        var gun = new SceneObject("gun", tank);
        gun.SetPose(new Vector3(1, 2, 3), Tilted);
        AssertPose(new Vector3(1, 2, 3), Tilted, gun);
        AssertNear(new Vector3(1, 2, 3), tank.ToWorld(gun.LocalPosition));
        AssertNear(gun.LocalPosition, tank.ToLocal(gun.Position));
        AssertNear(gun.ToWorld(new Vector3(1, 2, 3)), Vector3.Transform(new Vector3(1, 2, 3), gun.WorldMatrix));
    }

    [Fact]
    public void A_child_follows_all_above_it()
    {
        var muzzle = new SceneObject("muzzle", new SceneObject("turret", tank)) { LocalPosition = new(0, 0, 1) };
        // A yaw of 90 degrees turns +Z into +X and the scale doubles the local (0, 0, 1), so the
        // muzzle stands at 10 + 2 = 12.
        tank.SetPose(new Vector3(10, 0, 0), Rotations.FromEuler(0, 90, 0));
        AssertPose(new Vector3(12, 0, 0), Rotations.FromEuler(0, 90, 0), muzzle);
        muzzle.Parent!.LocalRotation = Rotations.FromEuler(0, 90, 0);
        AssertPose(new Vector3(10, 0, -2), Rotations.FromEuler(0, 180, 0), muzzle);
        tank.LocalScale = Vector3.One;
        AssertNear(new Vector3(10, 0, -1), muzzle.Position);
    }

    [Fact]
    public void A_part_has_moved_whenever_something_above_it_has()
    {
        var muzzle = new SceneObject("muzzle", new SceneObject("turret", tank));
        // The position is read before the version is taken but not after the move, so the version
        // alone must tell, two levels down, that the tank has moved.
        _ = muzzle.Position;
        var before = muzzle.PoseVersion;
        tank.Position += Vector3.UnitX;
        Assert.NotEqual(before, muzzle.PoseVersion);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_one_below_it(bool keepsWorld)
    {
        var crate = new SceneObject("crate") { Position = new(1, 2, 3), Rotation = Tilted };
        AssertPose(new Vector3(1, 2, 3), Tilted, crate);
        // Without keepsWorld the crate's local values stay (1, 2, 3) and Tilted but now count from
        // the tank, which moves the crate in the world.
        crate.SetParent(tank, keepsWorld);
        if (keepsWorld)
            AssertPose(new Vector3(1, 2, 3), Tilted, crate);
        else
            AssertPose(tank.ToWorld(new Vector3(1, 2, 3)), tank.Rotation * Tilted, crate);
        var before = (crate.Position, crate.Rotation);
        crate.SetParent(null);
        AssertPose(before.Position, before.Rotation, crate);
    }

    private static void AssertPose(Vector3 position, Quaternion rotation, SceneObject of)
    {
        AssertNear(position, of.Position);
        Assert.Equal(0, Rotations.Angle(rotation, of.Rotation), 0.1f);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{expected} was expected, but it is {actual}");
}
