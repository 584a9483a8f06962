using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Guns hit a target in front of them, near or far, higher or lower.</summary>
public class GunneryTests : FleetTest
{
    // How far the target is from the hull of the tank that fires, and how much higher it stands, in metres.
    private static readonly float[] Distances = [0.1f, 1, 3, 6, 10, 20, 45];
    private static readonly float[] Heights = [0, 1, -1];

    private readonly List<SceneObject> ground = [];

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void A_held_trigger_hits_the_target_before_the_gun(string id)
    {
        // There are two targets, a tank and a man. While the gun fires at one, the other waits on this ground behind the gun.
        Lay(new Vector3(0, 0, -60), 10, 0);
        Lay(Vector3.Zero, 20, 0);
        var waiting = new Vector3(0, 0, -60);
        var shooter = Place(id, Vector3.UnitY * 0.1f);
        var tank = Place("armorcar", new Vector3(0, 0.1f, 9)).Object;
        var man = Spawn(static man =>
        {
            man.Layer = GameLayers.Terrorist;
            man.Add(new BoxCollider { Centre = Vector3.UnitY * 0.9f, Size = new Vector3(0.5f, 1.8f, 0.4f) });
            man.Add<HealthCustom>();
            man.Add<dummyEntity>();
        }, waiting);
        GameLoop.StepFor(0.3);
        var missed = new List<string>();
        foreach (var target in (SceneObject[])[tank, man])
        {
            (target == tank ? man : tank).Position = waiting;
            foreach (var height in Heights)
            {
                foreach (var distance in Distances)
                {
                    if (!IsHit(shooter, target, distance, height))
                        missed.Add($"{(target == tank ? "tank" : "man")} at {distance} m, {height:+0;-0;0} m");
                }
            }
        }
        Assert.True(missed.Count == 0, $"It missed a {string.Join(", a ", missed)}.");
        Assert.Empty(Complaints);
    }

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void A_shot_hits_the_board_that_the_barrel_reaches_into(string id)
    {
        Lay(Vector3.Zero, 20, 0);
        var shooter = Place(id, Vector3.UnitY * 0.1f);
        var board = Spawn(static o =>
        {
            o.Layer = Layers.Number("Destructible");
            o.Add(new BoxCollider { Size = new Vector3(3, 8, 0.1f) });
        }, new Vector3(0, 0, -10));
        GameLoop.StepFor(0.3);
        var gun = shooter.Object.Require<Shooting>();
        var (hull, muzzle) = (shooter.bounds.Max.Z, gun.GetFireTransform()!.Position.Z);
        var missed = new List<float>();
        for (var place = hull + 0.1f; place < MathF.Max(muzzle, hull) + 0.4f; place += 0.15f)
        {
            board.Position = new Vector3(0, 3, place);
            shooter.Object.SetPose(Vector3.Zero, Quaternion.Identity);
            shooter.Object.Require<Body>().Sleep();
            gun.SetDefaults();
            gun.ResetPositionShell();
            GameLoop.StepFor(0.05);
            gun.ImediateFire();
            GameLoop.StepFor(0.3);
            if (!Scenes.FindAll<Explosion>().Exists(shot => shot.exploded && shot.Position.Z < place + 0.1f))
                missed.Add(place - muzzle);
            foreach (var shot in Scenes.FindAll<Trajectory>())
                shot.Object.Position = new Vector3(0, -500, 0);
            GameLoop.StepFor(1);
        }
        Assert.True(missed.Count == 0, $"The shot flew through a board at {string.Join(", ", missed)} m from the muzzle.");
    }

    /// <summary>The speed of the tank adds to that of its shells, so the gun has to aim lower or higher.</summary>
    [Theory]
    [InlineData(1, -10)]
    [InlineData(-1, 30)]
    public void A_tank_that_drives_hits_the_target_before_it_with_the_first_shot(float throttle, float start)
    {
        Lay(Vector3.Zero, 80, 0);
        var shooter = Place("armorcar", new Vector3(0, 0.1f, start));
        var target = Place("armorcar", new Vector3(0, 0.1f, 35)).Object.Require<HealthCustom>();
        GameLoop.StepFor(0.3);
        shooter.m_MovementInputValue = throttle;
        GameLoop.StepFor(1);
        var gun = shooter.Object.Require<Shooting>();
        gun.PullTrigger();
        while (Scenes.FindAll<Trajectory>().Count == 0)
        {
            gun.HoldTrigger();
            GameLoop.Step();
        }
        Assert.InRange(MathF.Abs(shooter.currentSpeed.Z), 5, 30);
        GameLoop.StepFor(2);
        Assert.True(target.currentHealth < target.startingHealth);
    }

    /// <summary>
    /// The distances are in metres. A heavy gun pushes the tank back, and the tank stands still again before the next shot.
    /// </summary>
    [Theory]
    [InlineData("stork", 0.05f, 0.12f)]
    [InlineData("boar", 0.03f, 0.06f)]
    [InlineData("porcupine", 0, 0.02f)]
    public void A_shot_throws_a_tank_back_as_far_as_its_gun_is_heavy(string id, float least, float most)
    {
        Lay(Vector3.Zero, 20, 0);
        var tank = Place(id, Vector3.UnitY * 0.1f);
        GameLoop.StepFor(1);
        var place = tank.Position;
        var heading = tank.Object.Forward;
        var gun = tank.Object.Require<Shooting>();
        gun.PrepareHoldFire();
        while (!gun.fired)
        {
            gun.ChargeToFire();
            GameLoop.Step();
        }
        GameLoop.StepFor(1 / gun.firesPerSecond);
        Assert.InRange(place.Z - tank.Position.Z, least, most);
        Assert.True(Vector3.Dot(heading, tank.Object.Forward) > 0.9995f, "It no longer aims there.");
        Assert.InRange(tank.currentSpeed.Length(), 0, 0.1f);
    }

    private bool IsHit(LandVehicle shooter, SceneObject target, float distance, float height)
    {
        var size = target.Get<LandVehicle>()?.bounds ?? Bounds.Around(default, new Vector3(0.4f));
        var front = shooter.bounds.Max.Z;
        var near = front + distance;
        foreach (var old in ground.Skip(1))
            old.Destroy();
        ground.RemoveRange(1, ground.Count - 1);
        Lay(new Vector3(0, 0, front + 0.05f - 10), 10, 0);
        Lay(new Vector3(0, 0, near - 0.05f + 10), 10, height);
        if (near - front > 0.2f)
            Lay(new Vector3(0, 0, (near + front) / 2), (near - front) / 2, MathF.Min(height, 0));
        shooter.Object.SetPose(Vector3.Zero, Quaternion.Identity);
        shooter.Object.Require<Body>().Sleep();
        target.SetPose(new Vector3(0, height, near - size.Min.Z), Quaternion.Identity);
        target.Get<Body>()?.Sleep();
        var health = target.Require<HealthCustom>();
        health.SetDefaults();
        var gun = shooter.Object.Require<Shooting>();
        gun.SetDefaults();
        gun.ResetPositionShell();
        // The middle of a very near target is behind the muzzle of a long barrel. The shot must leave forwards all the same.
        Vector3? place = gun.laying.FindTarget(out var met) is null ? null : met;
        Assert.True(gun.laying.Lay(gun.GetFireTransform()!, gun.minLaunchForce, place).Forward.Z > 0, "It fires at itself.");
        gun.PullTrigger();
        for (var time = 0.0; time < 5 && health.currentHealth == health.startingHealth; time += 1.0 / 60)
        {
            gun.HoldTrigger();
            GameLoop.Step();
        }
        foreach (var shot in Scenes.FindAll<Trajectory>())
            shot.Object.Position = new Vector3(0, -500, 0);
        return health.currentHealth < health.startingHealth;
    }

    /// <summary>
    /// Lays a block of ground that is 20 metres wide. The arguments are its middle, half its length, and the height of its top.
    /// </summary>
    private void Lay(Vector3 at, float half, float height)
    {
        var block = new SceneObject("ground") { Layer = GameLayers.Ground, Position = at with { Y = height - 2 } };
        block.Add(new BoxCollider { Size = new Vector3(20, 4, 2 * half) });
        ground.Add(block);
    }
}
