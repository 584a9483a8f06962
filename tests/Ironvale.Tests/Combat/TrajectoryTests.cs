/*
 * Checks the flight of shells and missiles on a server: their path, their turning and the end of
 * their life. Each test gets its projectile from Launch, steps the game loop and compares the pose
 * or asks the pool whether the object is still in use.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat;

public class TrajectoryTests : BattleTest
{
    public TrajectoryTests()
    {
        Arsenal.Place();
        Serve();
    }

    [Theory]
    [InlineData(1, 10, 5.095f)]
    [InlineData(2, 20, 0.38f)]
    public void A_shell_falls_along_a_parabola_nose_first(float speedFactor, float z, float y)
    {
        // The speed factor stretches time: the height is 10t - 4.905t², where t is the factor
        // after one second. A factor of 2 gives 20 - 19.62 = 0.38.
        var shell = Launch(Arsenal.Shell, new Vector3(0, 10, 10), speedFactor: speedFactor);
        // These 51 physics steps are one second of flight, because the first only puts the shell at its start.
        GameLoop.StepFor(1.03);
        Assert.Equal(z, shell.Position.Z, 0.01f);
        Assert.Equal(y, shell.Position.Y, 0.01f);
        // The nose follows the last step, whose mean speed is that of half a step, 0.01 seconds,
        // before its end.
        var way = new Vector3(0, 10 - 9.81f * (speedFactor - 0.01f * speedFactor), 10);
        Assert.Equal(0, Rotations.Angle(way, shell.Object.Forward), 0.5f);
    }

    [Fact]
    public void A_missile_turns_to_its_moving_target_with_a_limited_speed()
    {
        var target = Spawn(_ => { }, new Vector3(30, 0, 0));
        var missile = Launch(Arsenal.Missile, new Vector3(0, 0, 10), target.Require<NetObject>().NetId);
        GameLoop.StepFor(1.01);
        // The target is 90 degrees to the side at the start, so 40 degrees after a second show the
        // limit.
        Assert.Equal(40, Rotations.Angle(Vector3.UnitZ, missile.Object.Forward), 1f);
        target.Position = new Vector3(0, 0, 40);
        GameLoop.StepFor(3);
        Assert.Equal(0, Rotations.Angle(target.Position - missile.Position, missile.Object.Forward), 1f);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_shell_that_hits_nothing_is_removed_after_its_life(float lifeTime, bool stillFlies)
    {
        // The shell goes straight up and meets nothing. A life of 0 means no limit, while a life
        // of 1 ends between the two checks, at 0.95 and 1.05 seconds.
        var shell = Launch(Arsenal.Shell, Vector3.UnitY * 50, lifeTime: lifeTime);
        GameLoop.StepFor(0.95);
        Assert.True(Pool.IsTaken(shell.Object));
        GameLoop.StepFor(0.1);
        Assert.Equal(stillFlies, Pool.IsTaken(shell.Object));
    }

    private Trajectory Launch(
        Template template, Vector3 velocity, uint target = NetObject.Invalid, float speedFactor = 1, float lifeTime = 0)
    {
        // The shell is turned along its velocity and launched before it is spawned on the network.
        var shell = Pool.Take(template, turned: Rotations.Look(velocity)).Require<Trajectory>();
        shell.Object.Require<Explosion>().IgnoreTrigger = true;
        shell.Laucher(velocity, false, lifeTime, speedFactor, true, true, false, default, target, NetObject.Invalid);
        NetServer.Spawn(shell.Object);
        return shell;
    }
}
