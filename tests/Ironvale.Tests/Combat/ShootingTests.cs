/*
 * Tests the gun from the trigger to the flying shell. The constructor takes a gun from the pool,
 * spawns it and lets a frame pass. Most tests then pull the trigger through ImediateFire, or hold
 * it through Charge or HoldTrigger, and find the shells in the scene. Speeds are worked out from a
 * shell's path by SpeedOf, which moves the game forward by 0.2 seconds. Other tests cover the
 * range, the listener that may stop a shot, and missiles that are mounted on a launcher.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat;

/// <summary>
/// Tests a gun that fires twice a second. While its trigger is held, the speed of the next shot grows from 10 to 20 m/s within
/// half a second.
/// </summary>
public class ShootingTests : BattleTest
{
    /// <summary>
    /// A gun that is also a land vehicle, for the test in which the shooter moves.
    /// </summary>
    private static readonly Template DrivingGun = new("driving gun", static o =>
    {
        Gunnery.Build(o);
        o.Add<LandVehicle>();
    });

    private readonly Shooting gun;

    public ShootingTests()
    {
        Arsenal.Place();
        Serve();
        gun = Pool.Take(Gunnery.Gun).Require<Shooting>();
        NetServer.Spawn(gun.Object);
        GameLoop.Step();
    }

    /// <summary>
    /// Searches anew at each use and fails unless exactly one shell is in flight, so it suits tests
    /// with a single shot.
    /// </summary>
    private static Trajectory Shell => Assert.Single(Scenes.FindAll<Trajectory>());

    [Fact]
    public void A_held_trigger_charges_until_the_shot_goes_off_by_itself()
    {
        // Raises the highest speed by half, from 20 to 30. The charge still takes half a second,
        // so after a quarter it is halfway from 10 to 30.
        gun.addMaxLaunchForce = 0.5f;
        gun.PrepareHoldFire();
        Charge(0.25);
        Assert.Equal(20, gun.currentLaunchForce, 0.1f);
        Assert.Empty(Scenes.FindAll<Trajectory>());
        // The charge is full after half a second in total, and the shot goes off without a call to
        // Fire. The next charge starts from 10 again.
        Charge(0.3);
        Assert.Equal((true, 10), (gun.fired, gun.currentLaunchForce));
        Assert.Equal(30, SpeedOf(Shell), 0.1f);
        // The recoil pushes the gun against the direction of its muzzle, here by 12 metres a
        // second, and grows with the shell's speed of 30.
        Assert.Equal(-4 * 100 * 30 / 1000f, Vector3.Dot(gun.Object.Require<Body>().Velocity, gun.fireTransform!.Forward), 0.1f);
    }

    [Theory]
    [InlineData(0, 0.5)]
    [InlineData(0.5f, 0.3333)]
    public void A_gun_can_fire_again_after_its_interval(float addOn, double interval)
    {
        // An addition of 0.5 makes two shots a second into three, so the interval falls to a third
        // of a second.
        gun.addFiresPerSecond = addOn;
        gun.ImediateFire();
        Assert.Equal(interval, gun.TimeRemainToCanFire(), 0.001);
        GameLoop.StepFor(interval - 0.02);
        // This shot comes 0.02 seconds too early and must be refused. It must not start the
        // interval anew either, because the next one, 0.02 seconds after the interval, has to
        // succeed.
        gun.ImediateFire();
        Assert.Single(Scenes.FindAll<Trajectory>());
        GameLoop.StepFor(0.04);
        gun.ImediateFire();
        Assert.Equal(2, Scenes.FindAll<Trajectory>().Count);
    }

    [Theory]
    [InlineData(15, 30)]
    [InlineData(15, 60)]
    [InlineData(11, 30)]
    [InlineData(11, 60)]
    public void A_held_trigger_fires_as_often_at_any_frame_rate(float perSecond, int frames)
    {
        const int seconds = 10;
        gun.firesPerSecond = perSecond;
        // With equal limits there is nothing to charge, so the rate of fire alone decides when a
        // shot goes off.
        gun.minLaunchForce = gun.maxLaunchForce;
        var shots = 0;
        gun.OnFire = (_, go) =>
        {
            shots++;
            go(true);
        };
        for (var i = 0; i < seconds * frames; i++)
        {
            gun.HoldTrigger();
            GameLoop.Step(1.0 / frames);
        }
        // At 11 shots a second and 30 frames, a shot is due every 2.73 frames. A gun that waited
        // for a whole interval after each shot would fire every third frame, 100 times in ten
        // seconds instead of 110, so the rest of a frame has to be carried over.
        Assert.Equal(seconds * perSecond, shots, 1f);
    }

    [Theory]
    [InlineData(-1, 5)]
    [InlineData(2, 2)]
    public void Limited_ammunition_runs_out(short max, int shots)
    {
        gun.maxCountAmmo = max;
        // Called after the new maximum is set, so that the gun starts out with that supply. A
        // maximum of -1 means no limit.
        gun.ResetPositionShell();
        for (var i = 0; i < 5; i++)
        {
            gun.ImediateFire();
            // Longer than the interval of half a second, so that the rate of fire never holds back
            // a shot and only the supply can.
            GameLoop.StepFor(0.55);
        }
        Assert.Equal(shots, Scenes.FindAll<Trajectory>(includeInactive: true).Count);
    }

    /// <summary>The weapon's damage is 60, of which a full charge adds three tenths to the force of the explosion.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(15, 9)]
    [InlineData(20, 18)]
    public void A_charge_strengthens_the_explosion(float force, float addOn)
    {
        gun.PrepareHoldFire();
        gun.currentLaunchForce = force;
        gun.Fire();
        // The full addition is 60 * 0.3 = 18. A speed of 15 is halfway from 10 to 20 and so adds
        // 9.
        Assert.Equal(addOn, Shell.Object.Require<Explosion>().addOnExplosion, 0.01f);
    }

    /// <summary>
    /// The muzzle points ahead and up by 45 degrees, so a shot gains seven tenths of the vehicle's forward speed.
    /// </summary>
    [Theory]
    [InlineData(0, 8, 0.707f)]
    [InlineData(0, -8, -0.707f)]
    [InlineData(8, 0, 0)]
    public void A_shot_adds_the_speed_of_its_vehicle_in_its_own_direction(float right, float ahead, float share)
    {
        var vehicle = Pool.Take(DrivingGun);
        NetServer.Spawn(vehicle);
        var body = vehicle.Require<Body>();
        body.Velocity = new Vector3(right, 0, ahead);
        GameLoop.StepFor(0.5);
        // The speed is measured just before the shot, because the vehicle may have slowed down
        // since it was set. Driving backwards at 8 would leave 10 - 0.707 * 8, or about 4.3, and
        // sideways motion adds nothing.
        var driven = body.Velocity.Length();
        Assert.InRange(driven, 5, 8);
        vehicle.Require<Shooting>().ImediateFire();
        Assert.Equal(10 + share * driven, SpeedOf(Shell), 0.2f);
    }

    [Fact]
    public void A_listener_can_cancel_a_shot_or_let_it_go_later()
    {
        Action<bool>? answer = null;
        gun.OnFire = (_, goOn) => answer = goOn;
        gun.ImediateFire();
        GameLoop.StepFor(1);
        // Twice the interval has passed, but the gun stays blocked until the listener answers. A
        // refusal frees it at once.
        Assert.False(gun.canFire);
        answer!(false);
        Assert.True(gun.canFire);
        Assert.Empty(Scenes.FindAll<Trajectory>());
        // The listener runs again and stores a new answer, so the call below belongs to this
        // second shot.
        gun.ImediateFire();
        answer(true);
        Assert.Equal(10, SpeedOf(Shell), 0.1f);
    }

    /// <summary>
    /// At 45 degrees a fully charged shot carries 41.7 metres from the muzzle. The muzzle turns with the gun, and is one metre in
    /// front of its middle, so the gun reaches 42.7 metres.
    /// </summary>
    [Theory]
    [InlineData(42, 0, true)]
    [InlineData(44, 0, false)]
    [InlineData(0, -42, true)]
    [InlineData(0, -44, false)]
    public void The_reach_of_a_gun_is_the_same_all_around(float x, float z, bool isInRange) =>
        Assert.Equal(isInRange, gun.TargetInRange(new Vector3(x, 0, z)));

    [Fact]
    public void A_gun_reaches_as_far_in_a_valley_as_on_a_hill()
    {
        gun.TargetInRange(new Vector3(0, 0, 20), out var reach);
        // Gun and target go down by the same 30 metres, so their difference in height, and with it
        // the reach, stays the same.
        gun.Object.Position += Vector3.UnitY * -30;
        gun.TargetInRange(new Vector3(0, -30, 20), out var below);
        Assert.Equal(reach, below, 0.1f);
    }

    [Fact]
    public void A_gun_without_a_muzzle_has_no_reach_and_logs_that_once()
    {
        gun.fireTransform = null;
        Assert.False(gun.TargetInRange(Vector3.UnitZ));
        // Asked twice, but a single complaint is expected below, so a gun that is asked in each
        // frame doesn't flood the log.
        Assert.False(gun.TargetInRange(Vector3.UnitZ));
        Assert.Equal(["test gun(Clone) can't aim its TankShell: it has no muzzle."], Complaints);
    }

    [Fact]
    public void Mounted_missiles_fly_one_by_one_and_are_replaced_from_the_reserve()
    {
        gun.shellPosicion = [.. Enumerable.Range(0, 4)
            .Select(i => new SceneObject("post", gun.Object) { LocalPosition = new Vector3(i, 2, 0) })];
        // There is no muzzle, so the missiles must start from their posts.
        gun.fireTransform = null;
        gun.maxCountAmmo = 6;
        gun.m_ReloadTime = 1;
        gun.ResetPositionShell();
        GameLoop.Step();
        Assert.Equal([0, 1, 2, 3], Mounted());
        gun.ImediateFire();
        // The missile with the highest index goes first.
        Assert.Equal([0, 1, 2], Mounted());
        for (var i = 0; i < 3; i++)
        {
            GameLoop.StepFor(0.55);
            gun.ImediateFire();
        }
        // Four of six missiles are gone. The launcher is still empty 1.4 seconds after the last
        // shot and filled at 1.6, which fits the interval of 0.5 plus the reload time of 1. The
        // two that are left take the first posts.
        GameLoop.StepFor(1.4);
        Assert.Equal([], Mounted());
        GameLoop.StepFor(0.2);
        Assert.Equal([0, 1], Mounted());
        // A reset restores the whole supply at once, without waiting for the reload time.
        gun.ResetPositionShell();
        GameLoop.Step();
        Assert.Equal([0, 1, 2, 3], Mounted());
        gun.DespawLocalPoolShell();
        Assert.Equal([], Mounted());
    }

    private void Charge(double seconds)
    {
        // Runs one frame of a sixtieth per turn, 15 for a quarter of a second. The margin of 0.01
        // keeps rounding errors in the repeated subtraction from adding a frame.
        for (var left = seconds; left > 0.01; left -= 1.0 / 60)
        {
            GameLoop.Step();
            gun.ChargeToFire();
        }
    }

    /// <summary>Returns the indexes of the places on the launcher that hold a missile.</summary>
    private int[] Mounted() =>
        [.. Enumerable.Range(0, 4).Where(i => gun.shellPosicion[i].Get<glue>()?.rumTimeLinkedobjects.Count > 0)];

    private static float SpeedOf(Trajectory shell)
    {
        GameLoop.StepFor(0.1);
        var place = shell.Position;
        var time = shell.laucherDeltaTime;
        GameLoop.StepFor(0.1);
        // The average velocity between two moments of a throw is the starting velocity plus
        // gravity times the mean of both times. Taking that part away leaves the speed at the
        // muzzle. The shell's own clock is used, because its flight needn't have started with a
        // frame.
        var way = (shell.Position - place) / (shell.laucherDeltaTime - time);
        return (way - Simulation.Gravity * (shell.laucherDeltaTime + time) / 2).Length();
    }
}
