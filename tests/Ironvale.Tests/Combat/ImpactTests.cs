/*
 * Drives simple cars into people and loose props and checks damage, falling and coming to rest.
 * Car gives a body a steady speed along +Z, and the time passed to StepFor is long enough for it
 * to cover the gap. Pedestrians are triggers that a car passes through, while props are solid and
 * get knocked over. A prop that has come to rest goes to the layer "dead" and its colliders stop,
 * until StandUp restores it.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Tests.Combat;

/// <summary>
/// What happens to people and scenery that vehicles run over, and to lamps near explosions. The damage by a vehicle is a
/// thousandth of its momentum, for which a mass of more than 900 kilograms counts as 900.
/// </summary>
public class ImpactTests : BattleTest
{
    public ImpactTests() => Serve();

    /// <summary>
    /// 1500 kilograms count as 900, so 900 * 10 / 1000 = 9, while 500 stays as it is and gives 5. A
    /// standing car does no harm even though it touches, and neither does a moving one on another
    /// layer.
    /// </summary>
    [Theory]
    [InlineData(1500, 10, "vehicles", 9)]
    [InlineData(500, 10, "vehicles", 5)]
    [InlineData(1500, 0, "vehicles", 0)]
    [InlineData(1500, 10, "Enemy", 0)]
    public void Damage_grows_with_the_momentum_of_a_vehicle(float mass, float speed, string layer, float damage)
    {
        var target = Pedestrian(Vector3.Zero);
        var momentum = Vector3.Zero;
        target.Object.Require<ImpactDamage>().OnTakenDamage += (by, _, _) => momentum = by;
        // A moving car has its front at z = -2 and reaches the box at -0.5 after 0.15 seconds. The
        // standing one has to overlap it from the start, with its front at -0.4.
        Car(new Vector3(0, 0, speed == 0 ? -1.4f : -3), mass, speed, layer);
        GameLoop.StepFor(0.3);
        Assert.Equal(100 - damage, target.currentHealth, 0.01f);
        Assert.Equal(damage * 1000, momentum.Z, 10f);
    }

    [Fact]
    public void The_driver_of_a_vehicle_that_runs_a_soldier_over_gets_the_kill()
    {
        var target = Pedestrian(Vector3.Zero);
        // Less than the 9 damage of this impact, so it kills.
        target.currentHealth = 5;
        var killer = NetObject.None;
        target.onDeath += (by, _) => killer = by;
        var car = Car(new Vector3(0, 0, -3), 1500, 10, "vehicles");
        GameLoop.StepFor(0.3);
        Assert.Equal(car.Require<NetObject>().NetId, killer);
    }

    /// <summary>
    /// The car hits the leg after 0.15 seconds, which protects the arm until about 1.15. It reaches
    /// the arm at about 0.95 and does nothing. The second car arrives at about 1.65, when the
    /// protection is over, and takes 9.
    /// </summary>
    [Fact]
    public void An_impact_spares_the_other_parts_for_a_while()
    {
        var leg = Pedestrian(Vector3.Zero);
        var arm = Pedestrian(new Vector3(0, 0, 8));
        var impact = leg.Object.Require<ImpactDamage>();
        impact.m_DelayImpactObjects = [arm.Object.Require<ImpactDamage>()];
        impact.M_DalayImpact = 1;
        Car(new Vector3(0, 0, -3), 900, 10, "vehicles");
        GameLoop.StepFor(1.5);
        Assert.Equal((91, 100), (leg.currentHealth, arm.currentHealth));
        Car(new Vector3(0, 0, 5), 900, 10, "vehicles");
        GameLoop.StepFor(0.3);
        Assert.Equal(91, arm.currentHealth);
    }

    [Fact]
    public void A_fence_breaks_with_one_sound_and_then_lies_still_until_it_is_put_up_again()
    {
        new SceneObject("poolScene").Add<Pool>();
        new SceneObject("ground") { Position = new Vector3(0, -0.5f, 0) }.Add(new BoxCollider
        {
            Size = new Vector3(200, 1, 200),
        });
        var fence = new LooseProp([], new Vector3(3, 2, 0.2f), 20, Substance.Wood)
            .Place(default, Quaternion.Identity, look: null);
        var (body, sound) = (fence.Require<Body>(), fence.Require<AudioSource>());
        var breaks = 0;
        fence.Require<RegMaterialEfect>().onPlayerEfect += () => breaks++;
        var layer = fence.Layer;
        // The second round shows that a fence which was put up again can be broken just like a new
        // one.
        for (var times = 1; times <= 2; times++)
        {
            GameLoop.StepFor(1.1);
            var car = Car(new Vector3(0, 0.6f, -4), 900, 6, "vehicles");
            // The car needs about half a second to reach the fence, so here it is still falling:
            // moved by the physics, audible and solid.
            GameLoop.StepFor(0.7);
            Assert.Equal((false, true), (body.IsKinematic, sound.IsPlaying));
            Assert.Contains(fence.GetAll<Collider>(), static collider => collider.IsRunning);
            GameLoop.StepFor(8);
            // The number of breaks equals the round, so a fall counts once however often the fence
            // touches car or ground.
            Assert.Equal((times, true, false), (breaks, body.IsKinematic, fence.Require<ImpactedEfect>().Enabled));
            // Vehicles drive over the fence, and bots don't steer around it.
            Assert.DoesNotContain(fence.GetAllInTree<Collider>(), static collider => collider.IsRunning);
            Assert.Equal(Layers.Number("dead"), fence.Layer);

            // Removed first, so that nothing is in the way when the fence stands up.
            car.Destroy();
            fence.Require<ImpactedEfect>().StandUp();
            Assert.Equal((Vector3.Zero, Vector3.UnitY, layer), (fence.Position, fence.Up, fence.Layer));
        }
    }

    /// <summary>
    /// Turned by 90 degrees, the stall has 2.6 metres of its base along the car's path instead of
    /// 1.5, which makes it harder to tip over.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    public void A_wide_stall_does_not_stand_where_vehicles_drive_through_it(float turn)
    {
        Spawn(static ground => ground.Add(new BoxCollider { Size = new Vector3(200, 2, 200) }), -Vector3.UnitY);
        var stall = new LooseProp([], new Vector3(2.6f, 2, 1.5f), 80, Substance.Wood)
            .Place(default, Rotations.FromEuler(0, turn, 0), look: null);
        new SceneObject("poolScene").Add<Pool>();
        GameLoop.StepFor(1.1);
        Car(new Vector3(0, 0.6f, -4), 900, 4, "vehicles");
        GameLoop.StepFor(5);
        Assert.Equal(Layers.Number("dead"), stall.Layer);
        // An up axis this flat means that the stall lies within about 12 degrees of level and
        // doesn't lean on anything.
        Assert.InRange(stall.Up.Y, -0.2f, 0.2f);
    }

    /// <summary>
    /// In the cases where the lamp stands, the explosion is about 2.5 and 2.2 metres away, both
    /// less than the 3 passed as its last argument. Being in reach is therefore not enough: it has
    /// to be both near the foot and low.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(2.5f, 0, true)]
    [InlineData(1, 2, true)]
    public void A_lamp_falls_when_a_shell_makes_a_hole_below_it(float away, float height, bool stands)
    {
        Spawn(static ground => ground.Add(new BoxCollider { Size = new Vector3(40, 2, 40) }), -Vector3.UnitY);
        var lamp = new LooseProp([], new Vector3(0.3f, 3, 0.3f), 60, Substance.Wood)
            .Place(default, Quaternion.Identity, look: null);
        GameLoop.StepFor(1.1);
        lamp.Require<ImpactedEfect>().AddExplosionForce(350, new Vector3(away, height, 0), 3);
        GameLoop.StepFor(3);
        Assert.Equal(stands, lamp.Up.Y > 0.9f);
    }

    [Fact]
    public void A_lamp_that_is_pushed_aside_lies_down_near_its_place()
    {
        new SceneObject("poolScene").Add<Pool>();
        Spawn(static ground => ground.Add(new BoxCollider { Size = new Vector3(80, 2, 80) }), -Vector3.UnitY);
        var lamp = new LooseProp([], new Vector3(0.3f, 3.5f, 0.3f), 70, Substance.Wood)
            .Place(default, Quaternion.Identity, look: null);
        GameLoop.StepFor(1.1);
        var body = lamp.Require<Body>();
        // Hands the lamp to the physics without a car or an explosion, so only the sideways speed
        // below moves it.
        body.IsKinematic = false;
        body.Velocity = new Vector3(2, 0, 0.5f);
        GameLoop.StepFor(4);
        Assert.InRange(lamp.Up.Y, -0.2f, 0.2f);
        // At its first speed of about 2.06 metres per second it would get beyond 8 metres in these
        // 4 seconds, so it has to slow down.
        Assert.InRange(lamp.Position.Length(), 0, 8);
    }

    /// <summary>
    /// Both cases move the fence by a metre, so it is the tilt and not the new place that decides
    /// whether it stays solid.
    /// </summary>
    [Theory]
    [InlineData(90, false)]
    [InlineData(0, true)]
    public void What_the_server_says_has_fallen_stops_no_vehicle(float turn, bool isSolid)
    {
        var fence = new LooseProp([], new Vector3(3, 2, 0.2f), 20, Substance.Wood)
            .Place(default, Quaternion.Identity, look: null);
        GameLoop.Step();
        fence.Require<ImpactedEfect>().RestAt(new Vector3(0, 0, 1), Rotations.FromEuler(turn, 0, 0));
        GameLoop.Step();
        Assert.Equal(isSolid, fence.Require<BoxCollider>().IsRunning);
    }

    /// <summary>
    /// There is no ground in this test, so the struck fence drops freely. Nine seconds of free fall
    /// would take it almost 400 metres down, so a height between -60 and -20 shows that the fall
    /// was stopped.
    /// </summary>
    [Fact]
    public void Scenery_that_is_pressed_through_the_ground_does_not_fall_for_ever()
    {
        var fence = new LooseProp([], new Vector3(3, 2, 0.2f), 20, Substance.Wood)
            .Place(default, Quaternion.Identity, look: null);
        GameLoop.StepFor(1.1);
        Car(new Vector3(0, 0.6f, -4), 900, 6, "vehicles");
        GameLoop.StepFor(10);
        Assert.InRange(fence.Position.Y, -60, -20);
    }

    /// <summary>
    /// The box is a trigger, so the car isn't slowed and can go on to another pedestrian. The mask
    /// lets only the vehicle layer do damage.
    /// </summary>
    private static HealthCustom Pedestrian(Vector3 at) => Spawn(
        o =>
        {
            o.Add<HealthCustom>();
            o.Add(new BoxCollider { IsTrigger = true });
            o.Add(new ImpactDamage { ApplyOnTrigger = true, m_LayerCollider = 1 << GameLayers.Vehicles });
        },
        at).Require<HealthCustom>();

    /// <summary>
    /// Without gravity the car needs no ground and keeps its height. Its collider sits on a child
    /// while body and network identity are on the root, so a hit on the hull has to be traced back
    /// to the root.
    /// </summary>
    private static SceneObject Car(Vector3 at, float mass, float speed, string layer)
    {
        var car = Spawn(
            o =>
            {
                o.Layer = Layers.Number(layer);
                o.Add(new Body { Mass = mass, UsesGravity = false });
                new SceneObject("hull", o) { Layer = o.Layer }.Add(new BoxCollider { Size = new Vector3(1, 1, 2) });
            },
            at);
        car.Require<Body>().Velocity = Vector3.UnitZ * speed;
        return car;
    }
}
