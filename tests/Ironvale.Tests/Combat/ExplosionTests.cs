/*
 * Checks when explosives go off and what their blast does to health, bodies, the ground and other
 * explosives. Tests place cubes with Target and explosives with Shell or Mine, let the game loop
 * run, and then either call ApplyHit themselves or wait for a contact to do it. Targets start with
 * 100 health, so an expected health of 70 means 30 damage. Distances count to the near face of a
 * cube, half a metre before its centre.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Tests.Combat;

/// <summary>Shells with a damage of 60 and a radius of 4 metres go off near cubes of one metre.</summary>
public class ExplosionTests : BattleTest
{
    /// <summary>
    /// Carries a GroundMark so that the crater test can find the crater in the scene by that
    /// component.
    /// </summary>
    private static readonly Template Crater = new("test crater", o => o.Add<GroundMark>());

    /// <summary>
    /// xUnit makes a new instance for each test case, so this runs before each one. Shell takes its
    /// explosives from the arsenal and spawns them on the server, so both have to exist first.
    /// </summary>
    public ExplosionTests()
    {
        Arsenal.Place();
        Serve();
    }

    /// <summary>
    /// Damage is 60 * (1 - distance / reach), and the reach is 4 * (1 + addOnRange). At 3 metres
    /// with an add-on of 0.5 that gives 60 * (1 - 3 / 6) = 30. Armour then takes off its
    /// percentage, raised by its own add-on: 50 with 0.5 counts as 75, which leaves 7.5 of 30.
    /// Armour above 100 leaves no damage and doesn't heal.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 60)]
    [InlineData(2, 0, 0, 30)]
    [InlineData(3, 0.5f, 0, 30)]
    [InlineData(5, 0.5f, 0, 10)]
    [InlineData(4.5f, 0, 0, 0)]
    [InlineData(2, 0, 50, 15)]
    [InlineData(2, 0, 150, 0)]
    [InlineData(2, 0, 50, 7.5f, 0.5f)]
    public void Damage_falls_with_the_distance_the_armour_and_its_upgrades(
        float distance, float addOnRange, float armor, float damage, float addOnArmor = 0)
    {
        // The half metre puts the near face of the cube, not its centre, at the given distance.
        var target = Target(new Vector3(distance + 0.5f, 0, 0), armor: armor);
        target.addOnArmor = addOnArmor;
        var shell = Shell(Vector3.Zero);
        shell.addOnRange = addOnRange;
        GameLoop.Step();
        shell.ApplyHit(null, MaterialEfect.defaultMat);
        Assert.Equal(100 - damage, target.currentHealth, 0.01f);
    }

    /// <summary>
    /// The near face of the second cube is 2 metres away, half the radius, where the curve gives
    /// 0.1 and so 6 damage. The cube that was hit directly takes the full 60 although its face is
    /// 2.5 metres from the shell.
    /// </summary>
    [Fact]
    public void A_curve_shapes_the_damage_but_for_direct_hits()
    {
        var hit = Target(new Vector3(3, 0, 0));
        var near = Target(new Vector3(-2.5f, 0, 0));
        var shell = Shell(Vector3.Zero);
        shell.m_DamageCalc = Curve.Line(0, 0.2f);
        GameLoop.Step();
        shell.ApplyHit(hit.Object.Get<Collider>(), MaterialEfect.defaultMat);
        Assert.Equal((40, 94), (hit.currentHealth, near.currentHealth));
    }

    /// <summary>
    /// The hull begins at 3 metres, the turret at 2 and the bubble at 1, which alone would cost 15,
    /// 30 and 45. Only the 45 of the nearest is taken, though the hull's collider is the one passed
    /// as hit. The bubble counts as part of the tank through its HealthProxy.
    /// </summary>
    [Fact]
    public void A_target_with_several_parts_is_hit_once_at_the_nearest()
    {
        var tank = Target(new Vector3(3.5f, 0, 0));
        new SceneObject("turret", tank.Object) { LocalPosition = new Vector3(-1, 0, 0) }.Add<BoxCollider>();
        var bubble = new SceneObject("bubble") { Position = tank.Position, Layer = GameLayers.Vehicles };
        bubble.Add(new HealthProxy { m_HealthRef = tank });
        bubble.Add(new SphereCollider { Radius = 2.5f, IsTrigger = true });
        GameLoop.Step();
        Shell(Vector3.Zero).ApplyHit(tank.Object.Get<Collider>(), MaterialEfect.defaultMat);
        Assert.Equal(55, tank.currentHealth, 0.01f);
    }

    [Fact]
    public void For_half_a_second_a_shell_spares_its_owner()
    {
        var tank = Target(Vector3.Zero);
        var early = Shell(Vector3.Zero, tank.Object);
        GameLoop.StepFor(0.3);
        Assert.False(early.exploded);
        // Waits 20 metres up, out of contact and beyond the radius of the first shell, until its
        // time of sparing the owner is over. Only then is it moved into the tank.
        var late = Shell(new Vector3(0, 20, 0), tank.Object);
        GameLoop.StepFor(0.6);
        late.Position = Vector3.Zero;
        GameLoop.StepFor(0.1);
        Assert.True(late.exploded);
    }

    /// <summary>
    /// Shell and obstacle start at the same point, so they touch from the first step and only the
    /// kind and the layer decide. Mines that seek ignore the ground they lie on, and an explosive
    /// of kind none or Pistol doesn't react even to a vehicle.
    /// </summary>
    [Theory]
    [InlineData(Weapon.TankShell, "Ground", true)]
    [InlineData(Weapon.TankShell, "vehicles", true)]
    [InlineData(Weapon.TankShell, "weapon", false)]
    [InlineData(Weapon.TankShell, "dead", false)]
    [InlineData(Weapon.MineSeek, "Ground", false)]
    [InlineData(Weapon.MineSeek, "Environment", false)]
    [InlineData(Weapon.MineSeek, "vehicles", true)]
    [InlineData(Weapon.none, "vehicles", false)]
    [InlineData(Weapon.Pistol, "vehicles", false)]
    public void Some_kinds_of_explosives_ignore_some_contacts(Weapon kind, string layer, bool goesOff)
    {
        var shell = Shell(Vector3.Zero, kind: kind);
        new SceneObject("obstacle") { Layer = Layers.Number(layer) }.Add<BoxCollider>();
        GameLoop.StepFor(0.1);
        Assert.Equal(goesOff, shell.exploded);
    }

    [Fact]
    public void The_zone_of_a_mine_counts_down_before_the_mine_goes_off()
    {
        var events = new List<string>();
        var mine = Mine(Weapon.MineMagnetic, delay: 0.5f);
        mine.onStartDelayExplosion += () => events.Add("beep");
        mine.onExplosion += () => events.Add("bang");
        // Stands inside the zone for a whole second without starting the countdown, because its
        // layer isn't in the mask of the zone.
        var stranger = Target(new Vector3(1, 0, 0), layer: "Enemy");
        GameLoop.StepFor(1);
        Assert.False(mine.inDelayExplosion);

        // A second vehicle in the zone doesn't start another countdown.
        var victims = new[] { Target(new Vector3(0, 0, 2)), Target(new Vector3(0, 0, -2)) };
        GameLoop.StepFor(0.4);
        Assert.Equal(["beep"], events);
        GameLoop.StepFor(0.2);
        Assert.Equal(["beep", "bang"], events);
        // The mask decides who starts the countdown, not who gets hurt. The stranger's face is
        // half a metre from the mine and it loses 5, while the faces of the vehicles that set it
        // off are 1.5 metres away, out of reach of this blast.
        Assert.Equal(95, stranger.currentHealth, 0.01f);
        Assert.Equal([100, 100], victims.Select(one => one.currentHealth));
    }

    /// <summary>
    /// With a delay of zero there is no countdown to wait for, so the kind of mine alone makes the
    /// difference here.
    /// </summary>
    [Theory]
    [InlineData(Weapon.MineSeek, true)]
    [InlineData(Weapon.MineMagnetic, false)]
    public void A_zone_without_delay_sets_off_all_but_magnetic_mines(Weapon kind, bool goesOff)
    {
        var mine = Mine(kind, delay: 0);
        Target(new Vector3(1, 0, 0));
        GameLoop.StepFor(0.1);
        Assert.Equal(goesOff, mine.exploded);
    }

    /// <summary>
    /// The first blast reaches 4 metres, enough for the second shell at 3.5 but not for the victim,
    /// whose face is at 6.5. The second shell is 3 metres from that face and deals 15; going off
    /// twice, it would leave 70 instead of 85. The killer of the first shell is handed on to the
    /// second.
    /// </summary>
    [Fact]
    public void Explosives_set_each_other_off_once_for_the_same_killer()
    {
        var killer = Target(new Vector3(50, 0, 0), layer: "Players");
        var victim = Target(new Vector3(7, 0, 0));
        var first = Shell(Vector3.Zero);
        first.computerKills = killer.Object;
        var second = Shell(new Vector3(3.5f, 0, 0));
        // Lies within the first blast too, so only its being deactivated keeps it from going off.
        var unarmed = Shell(new Vector3(0, 0, 3));
        unarmed.DeactivateWeapon();
        GameLoop.Step();
        first.ApplyHit(null, MaterialEfect.defaultMat);
        Assert.Equal((true, false), (second.exploded, unarmed.exploded));
        Assert.Equal(killer.Object, victim.m_LastEnemyAttack);
        Assert.Equal(85, victim.currentHealth, 0.01f);
    }

    [Fact]
    public void A_death_in_an_explosion_doesnt_set_the_explosion_off_again()
    {
        var bomb = Shell(Vector3.Zero);
        var driver = Target(new Vector3(0.5f, 0, 0));
        var other = Target(new Vector3(-2.5f, 0, 0));
        driver.currentHealth = 10;
        // Calls back into the explosion while it is still dealing damage. If the shell accepted
        // that second hit, the other cube would lose 30 twice and end at 40.
        driver.onDeath += (_, _) => bomb.ApplyHit(null, MaterialEfect.defaultMat);
        GameLoop.Step();
        bomb.ApplyHit(null, MaterialEfect.defaultMat);
        Assert.Equal(70, other.currentHealth, 0.01f);
    }

    /// <summary>
    /// The crater's scale is twice the radius at ground level and falls in a straight line with the
    /// height: 8 * (1 - 2 / 4) = 4. Above 4 metres no crater is made, and the missing GroundMark
    /// counts as 0.
    /// </summary>
    [Theory]
    [InlineData(0, 8)]
    [InlineData(2, 4)]
    [InlineData(4.5f, 0)]
    public void The_crater_of_an_explosion_shrinks_with_its_height(float height, float scale)
    {
        new SceneObject("poolScene").Add<Pool>();
        var ground = new SceneObject("ground") { Layer = GameLayers.Ground, Position = new Vector3(0, -0.5f, 0) };
        ground.Add(new BoxCollider { Size = new Vector3(20, 1, 20) });
        ground.Add(new RegMaterialEfect { craterPrefab = Crater });
        // Left unarmed because at height 0 it touches the ground, and an armed tank shell would go
        // off during the step. ApplyHit works on it all the same.
        var shell = Shell(new Vector3(0, height, 0), armed: false);
        GameLoop.Step();
        shell.ApplyHit(null, MaterialEfect.Ground);
        Assert.Equal(scale, Scenes.FindFirst<GroundMark>()?.Object.LocalScale.X ?? 0, 0.01f);
    }

    [Fact]
    public void An_explosion_pushes_only_what_the_server_moves_and_returns_to_its_pool()
    {
        // The body that the explosion must not push is made first, to show that the explosion still pushes the one after it.
        var foreign = Target(new Vector3(-2.5f, 0, 0));
        var loose = Target(new Vector3(2.5f, 0, 0));
        foreach (var one in new[] { loose, foreign })
            one.Object.Add(new Body { Mass = 50, UsesGravity = false });
        // Takes the body out of the server's care but leaves it in the scene, within the blast and
        // as near to it as the other one.
        NetServer.Remove(foreign.Object);
        var shell = Shell(Vector3.Zero);
        shell.addOnExplosion = 1;
        GameLoop.Step();
        shell.ApplyHit(null, MaterialEfect.defaultMat);
        Assert.Equal(2, loose.Object.Require<Body>().Velocity.X, 0.1f);
        Assert.Equal(Vector3.Zero, foreign.Object.Require<Body>().Velocity);
        // The shell stays taken for about a second after the blast, so the two checks lie just
        // before and just after that moment.
        GameLoop.StepFor(0.9);
        Assert.True(Pool.IsTaken(shell.Object));
        GameLoop.StepFor(0.2);
        Assert.False(Pool.IsTaken(shell.Object));
    }

    private static HealthCustom Target(Vector3 at, float armor = 0, string layer = "vehicles") => Spawn(
        o =>
        {
            o.Layer = Layers.Number(layer);
            o.Add(new HealthCustom { armor = armor });
            o.Add<BoxCollider>();
        },
        at).Require<HealthCustom>();

    /// <summary>
    /// The shell comes from a pool, so owner and kind are set on each call, also to null. They are
    /// in place before the shell is armed and spawned.
    /// </summary>
    private Explosion Shell(Vector3 at, SceneObject? owner = null, Weapon kind = Weapon.TankShell, bool armed = true)
    {
        var shell = Pool.Take(Arsenal.Shell, at).Require<Explosion>();
        shell.owner = owner;
        shell.weaponType = kind;
        if (armed)
            shell.ActivateWeapon();
        NetServer.Spawn(shell.Object);
        return shell;
    }

    /// <summary>Places an explosive whose zone of three metres notices vehicles.</summary>
    private static Explosion Mine(Weapon kind, float delay) => Spawn(o =>
    {
        o.Add<AudioSource>();
        // The body is kinematic, so the mine stays where it is placed while its zone still notices
        // others.
        o.Add(new Body { IsKinematic = true });
        var zone = new SceneObject("zone", o).Add(new SphereCollider { Radius = 3, IsTrigger = true });
        // Sets canHit directly and doesn't call ActivateWeapon. Damage and radius keep the
        // component's own defaults, not the 60 and 4 of the shells.
        o.Add(new Explosion
        {
            weaponType = kind,
            canHit = true,
            detectAreas = [new DetectAreas(zone, delay, 1 << GameLayers.Vehicles)],
        });
    }).Require<Explosion>();
}
