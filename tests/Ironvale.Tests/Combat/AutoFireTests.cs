/*
 * Tests how a gun with AutoFire turns, fires and gives up without a player. The constructor places
 * the weapons, starts a server and spawns a gun that has been given the AutoFire component. Each
 * test then calls Fire and steps the game, watching seekTarget, which stays true while the gun is
 * busy with a target, and Shots.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat;

public class AutoFireTests : BattleTest
{
    private readonly Shooting gun;
    private readonly AutoFire aim;

    public AutoFireTests()
    {
        Arsenal.Place();
        Serve();
        gun = Pool.Take(Gunnery.Gun).Require<Shooting>();
        aim = gun.Object.Add<AutoFire>();
        NetServer.Spawn(gun.Object);
        GameLoop.Step();
    }

    /// <summary>
    /// Counts shell objects, not launches. Inactive ones are included so that a shell still counts
    /// after it has hit and gone back to the pool.
    /// </summary>
    private static int Shots => Scenes.FindAll<Trajectory>(includeInactive: true).Count;

    [Fact]
    public void Automatic_fire_turns_and_charges_the_gun_as_far_as_needed_and_hits_the_place()
    {
        // The place is 27 metres away and 112 degrees to the right, so half a second is too short
        // for the gun to turn and fire.
        var place = new Vector3(25, 0, -10);
        Assert.True(aim.Fire(place));
        GameLoop.StepFor(0.5);
        Assert.Equal(0, Shots);
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < 240; i++)
        {
            GameLoop.Step();
            foreach (var shell in Scenes.FindAll<Trajectory>())
                nearest = MathF.Min(nearest, Vector3.Distance(shell.Position, place));
        }
        Assert.True(nearest < 1, $"The shell passed {nearest} metres away.");
        Assert.Equal((1, false), (Shots, aim.seekTarget));
    }

    [Fact]
    public void A_machine_gun_fires_until_its_time_is_over()
    {
        gun.weapon = Weapon.MachineGun;
        gun.retreat = 0;
        aim.Fire(new Vector3(0, 0, 20));
        GameLoop.StepFor(4.9);
        Assert.Equal((7, true), (Shots, aim.seekTarget));
        GameLoop.StepFor(0.2);
        Assert.False(aim.seekTarget);
    }

    [Fact]
    public void Automatic_fire_refuses_a_target_out_of_reach_and_gives_up_one_behind_it_after_five_seconds()
    {
        Assert.False(aim.Fire(new Vector3(0, 0, 60)));
        aim.m_maxRotation = 90;
        // This target is within reach but 177 degrees round, beyond the 90 allowed. The turret
        // must not even begin to turn towards it.
        Assert.True(aim.Fire(new Vector3(1, 0, -20)));
        GameLoop.StepFor(4.9);
        Assert.Equal((Quaternion.Identity, true), (gun.turret!.LocalRotation, aim.seekTarget));
        GameLoop.StepFor(0.2);
        Assert.False(aim.seekTarget);
    }

    [Fact]
    public void A_gun_gives_up_an_enemy_who_dies_while_it_turns()
    {
        var enemy = Spawn(static made => made.Add<HealthCustom>(), new Vector3(1, 0, -20));
        Assert.True(aim.Fire(enemy));
        GameLoop.StepFor(0.2);
        enemy.Require<HealthCustom>().InternalSelfDestory();
        GameLoop.StepFor(0.1);
        Assert.False(aim.seekTarget);
        GameLoop.StepFor(3);
        Assert.Equal(0, Shots);
    }

    [Fact]
    public void A_new_target_after_a_cancelled_one_gets_its_shot()
    {
        aim.Fire(new Vector3(0, 0, 38));
        GameLoop.StepFor(0.1);
        aim.CancelAutoFire();
        // The first target is dropped after a tenth of a second. A leftover of it would show as a
        // missing shot or a second one.
        aim.Fire(new Vector3(0, 0, 30));
        GameLoop.StepFor(1.5);
        Assert.Equal((1, false), (Shots, aim.seekTarget));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 1)]
    public void A_gun_with_some_slack_fires_at_an_enemy_who_drives_past_nearby(float slack, int shots)
    {
        aim.Slack = slack;
        aim.Fire(new Vector3(0, 0, 5));
        // The enemy circles the gun at 5 metres, 2 degrees or 17 centimetres a step, for 49 steps.
        // Without slack the gun never gets its aim close enough.
        for (var angle = 2f; angle < 100; angle += 2)
        {
            aim.Correct(Vector3.Transform(new Vector3(0, 0, 5), Rotations.FromEuler(0, angle, 0)));
            GameLoop.Step();
        }
        Assert.Equal(shots, Shots);
    }
}
