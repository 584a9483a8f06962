/*
 * Checks when mines arm, whom they notice, how magnetic ones hold on, and what blasts and shells
 * do to them. The constructor sets up weapon data, ground, a server and the owner's rover at the
 * origin; Lay then puts a live mine behind that rover. A test moves rovers by setting their
 * positions and steps the game loop, so the times between the steps are the limits that it checks.
 * A mine with an owner sleeps until the owner has left its zone, while a mine of nobody is armed
 * at once; many tests use the latter to skip the waiting.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Mines;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Tests.Combat.Items;

/// <summary>
/// Tests mines that lie where vehicles lay them: behind a rover, a simple vehicle, whose tail still reaches into the mine's zone.
/// </summary>
public class MineTests : BattleTest
{
    /// <summary>
    /// The rover's hull ends two metres behind its middle, so 1.6 metres lie between the tail and
    /// the mine. That is less than the smallest zone, 2.4 metres, and so the owner starts inside
    /// it.
    /// </summary>
    private static readonly Vector3 Behind = new(0, 0, -3.6f);
    private static readonly Vector3 BehindIt = Behind - Vector3.UnitZ;
    /// <summary>
    /// Far outside the zones and blasts, but still on the ground, which reaches 100 metres from the
    /// origin each way.
    /// </summary>
    private static readonly Vector3 Away = new(0, 0, 60);

    private readonly SceneObject owner;

    public MineTests()
    {
        // The kinds share one set of values, so differences between mines in these tests come from
        // their templates. The shell is listed too, because some tests burst one beside a mine.
        new SceneObject("inventory").Add(new InventoryManager
        {
            m_DefaultInventory = new(
            [
                .. new[]
                {
                    Weapon.TankMine,
                    Weapon.MineMagnetic,
                    Weapon.MineSeek,
                    Weapon.MineProximity,
                    Weapon.TankShell,
                }.Select(static kind => new WeaponDefItem
                {
                    m_WeaponType = kind,
                    m_MaxDamage = 50,
                    m_ExplosionForce = 2500,
                    m_ExplosionRadius = 4,
                    m_Efects = [new WeaponEfects { m_TimeEfect = 1 }],
                }),
            ]),
        });
        new SceneObject("ground") { Layer = GameLayers.Ground, Position = new(0, -0.5f, 0) }.Add(new BoxCollider
        {
            Size = new(200, 1, 200),
        });
        Serve();
        owner = Rover.Place(Vector3.Zero);
    }

    [Fact]
    public void A_mine_sleeps_beneath_its_owner_and_is_armed_when_the_owner_has_left_it()
    {
        var mine = Lay(MineTemplates.TankMine);
        // Another rover comes close and leaves while the owner stays, which must not arm the mine.
        var other = Rover.Place(Behind + new Vector3(3, 0, 0));
        GameLoop.StepFor(1);
        other.Position = Away;
        GameLoop.StepFor(1);
        Assert.Equal((false, false), (mine.mineActivation, IsLit(mine)));

        // The owner goes the other way, because the other rover already stands at Away.
        owner.Position = -Away;
        GameLoop.StepFor(0.3);
        Assert.Equal((true, true), (mine.mineActivation, IsLit(mine)));
        Assert.False(mine.m_Explosion.exploded);
        other.Position = Behind;
        GameLoop.StepFor(0.1);
        Assert.True(mine.m_Explosion.exploded);
        Assert.False(IsLit(mine));
        Assert.True(other.Require<HealthCustom>().currentHealth < 100);
    }

    [Fact]
    public void A_mine_stays_asleep_while_its_owner_backs_onto_it_and_a_little_forward_again()
    {
        var mine = Lay(MineTemplates.TankMine);
        // In the second place the rover's middle is at z = -2.6 and its tail at -4.6, beyond the
        // mine at -3.6. At the origin the tail is still in the zone, so the owner has never left
        // it.
        foreach (var place in (Vector3[])[default, Behind + Vector3.UnitZ, default])
        {
            owner.Position = place;
            GameLoop.StepFor(0.5);
        }
        Assert.False(mine.mineActivation);
    }

    [Fact]
    public void A_vehicle_that_stood_there_before_the_mine_was_armed_sets_it_off()
    {
        var mine = Lay(MineTemplates.TankMine);
        // This rover enters the zone while the mine sleeps and does not move again. The mine must
        // therefore find it on arming, without a new entry into the zone.
        Rover.Place(BehindIt);
        GameLoop.StepFor(1);
        Assert.False(mine.m_Explosion.exploded);
        owner.Position = Away;
        // Arming takes a moment after the owner has left: 0.1 seconds are too few, 0.3 are enough.
        GameLoop.StepFor(0.1);
        Assert.False(mine.m_Explosion.exploded);
        GameLoop.StepFor(0.2);
        Assert.True(mine.m_Explosion.exploded);
    }

    [Fact]
    public void A_mine_that_a_map_places_is_armed_at_once_and_warns_the_vehicles_that_it_notices()
    {
        var mine = Lay(MineTemplates.MineProximity, of: null);
        GameLoop.StepFor(0.1);
        Assert.True(IsLit(mine));
        Rover.Place(Behind + new Vector3(4, 0, 0));
        // The mine first beeps for a while. The blast comes between 0.5 and 1.1 seconds after the
        // rover appeared.
        GameLoop.StepFor(0.5);
        Assert.True(mine.m_Explosion.inDelayExplosion);
        Assert.True(mine.m_BeepActivation!.IsPlaying);
        Assert.False(mine.m_Explosion.exploded);
        GameLoop.StepFor(0.6);
        Assert.True(mine.m_Explosion.exploded);
        Assert.False(mine.m_BeepActivation!.IsPlaying);
    }

    [Fact]
    public void An_upgrade_lets_mines_notice_enemies_from_farther_away()
    {
        foreach (var kind in (Template[])[MineTemplates.MineProximity, MineTemplates.MineSeek, MineTemplates.MineMagnetic])
        {
            var mine = Lay(kind).Object;
            var sights = mine.GetAll<IRangeView>();
            var zones = mine.GetAllInTree<SphereCollider>(includeInactive: true);
            // The array keeps the radii from before the upgrade. Without ToArray they would be
            // read only in the comparison below, when they have already grown.
            var usual = zones.Select(static zone => zone.Radius).ToArray();
            foreach (var sight in sights)
                sight.addOnRangeView = 0.5f;
            // Each sight must widen one zone to 1.5 times its radius, so the number of such zones
            // equals the number of sights. The kind is in both tuples only to name the template
            // when the test fails.
            Assert.Equal(
                (kind, sights.Count),
                (kind, zones.Zip(usual).Count(static pair => MathF.Abs(pair.First.Radius / pair.Second - 1.5f) < 0.001f)));
            Util.RemoveNetworkInstance(mine);
        }
    }

    [Theory]
    [InlineData(Weapon.MineSeek)]
    [InlineData(Weapon.MineMagnetic)]
    public void A_mine_that_goes_off_on_its_way_stays_where_its_blast_is_heard(Weapon kind)
    {
        owner.Position = Away;
        var mine = Lay(kind == Weapon.MineSeek ? MineTemplates.MineSeek : MineTemplates.MineMagnetic, of: null);
        GameLoop.StepFor(0.3);
        // A hit sets the mine off without a vehicle near it. Afterwards it may lie at most one
        // metre from where it was laid.
        mine.m_Explosion.ApplyHit(null, MaterialEfect.defaultMat);
        GameLoop.StepFor(0.4);
        Assert.InRange(Vector3.Distance(mine.Position, Behind), 0, 1);
    }

    [Fact]
    public void A_magnetic_mine_jumps_at_the_nearest_metal_and_rides_along_until_it_goes_off()
    {
        var mine = Lay(MineTemplates.MineMagnetic);
        var magnet = mine.Object.Require<MagneticForce>();
        var stuckTo = new List<SceneObject?>();
        magnet.onStickOn += stuckTo.Add;
        var far = Rover.Place(Behind + new Vector3(7, 0, 0));
        var wood = Rover.Place(Behind + new Vector3(0, 0, -4));
        // The wooden rover is 4 metres from the mine, the near one 5 and the far one 7. Without
        // this material the wooden one would be the nearest metal.
        wood.Require<RegMaterialEfect>().material = MaterialEfect.defaultMat;
        var near = Rover.Place(Behind + new Vector3(-5, 0, 0));
        GameLoop.StepFor(0.2);
        owner.Position = Away;
        // The loop ends at the first hold, so the times below count from there. The limit of 120
        // steps lets the test fail, not hang, if the mine never sticks.
        for (var i = 0; i < 120 && stuckTo.Count == 0; i++)
            GameLoop.Step();
        Assert.Equal([near], stuckTo);

        // The mine keeps its place on a target that drives and turns.
        var place = near.ToLocal(mine.Position);
        near.SetPose(new(20, 0, 20), Rotations.FromEuler(0, 90, 0));
        GameLoop.StepFor(0.5);
        Assert.True(Vector3.Distance(place, near.ToLocal(mine.Position)) < 0.05f, $"{place} {near.ToLocal(mine.Position)}");
        Assert.False(mine.m_Explosion.exploded);
        GameLoop.StepFor(3);
        Assert.True(mine.m_Explosion.exploded);
        // The target took the mine to (20, 0, 20), so these two are far outside the blast radius
        // of 4 metres.
        Assert.Equal((100, 100), (far.Require<HealthCustom>().currentHealth, wood.Require<HealthCustom>().currentHealth));
        Assert.True(near.Require<HealthCustom>().currentHealth < 100);
    }

    [Fact]
    public void A_magnetic_mine_sticks_to_a_vehicle_that_it_bumps_into_on_its_way()
    {
        owner.Position = Away;
        var target = Rover.Place(Behind + new Vector3(-6, 0, 0));
        // The bystander's middle is farther away than the target, but its tail lies between the mine and the target.
        var bystander = Rover.Place(Behind + new Vector3(-3, 0, 9));
        var hull = bystander.Require<BoxCollider>();
        // Along z the hull reaches from 13 metres behind the bystander's middle to 1 metre before
        // it. Seen from the mine, that is -4 to 10, so it crosses the straight way to the target,
        // while its middle is about 9.5 metres off and the target's only 6.
        hull.Centre = new(0, 0.75f, -6);
        hull.Size = new(1, 1.5f, 14);
        var magnet = Lay(MineTemplates.MineMagnetic, of: null).Object.Require<MagneticForce>();
        var stuckTo = new List<SceneObject?>();
        magnet.onStickOn += stuckTo.Add;
        GameLoop.StepFor(2);
        Assert.Equal([bystander], stuckTo);
        // The two go opposite ways, so the mine's place tells which one carries it. The limit of
        // 15 metres allows for the long tail.
        target.Position = -Away;
        bystander.Position = Away;
        GameLoop.Step();
        Assert.True(Vector3.Distance(magnet.Position, Away) < 15);
    }

    [Fact]
    public void A_magnetic_mine_whose_target_dies_looks_for_another_one_but_its_time_runs_on()
    {
        owner.Position = Away;
        var mine = Lay(MineTemplates.MineMagnetic, of: null);
        var stuckTo = new List<SceneObject?>();
        mine.Object.Require<MagneticForce>().onStickOn += stuckTo.Add;
        var first = Rover.Place(Behind + new Vector3(-3, 0, 0));
        for (var i = 0; i < 120 && stuckTo.Count == 0; i++)
            GameLoop.Step();
        // The second rover comes only after the first hold, so that the mine cannot choose it
        // first.
        var second = Rover.Place(Behind + new Vector3(3, 0, 0));
        first.Require<HealthCustom>().StartSelfDestory(0);
        first.Position = -Away;
        GameLoop.StepFor(2.5);
        Assert.Equal([first, second], stuckTo);
        Assert.False(mine.m_Explosion.exploded);
        // The mine goes off between 2.5 and 3.1 seconds after it first took hold, although it
        // changed its target in between.
        GameLoop.StepFor(0.6);
        Assert.True(mine.m_Explosion.exploded);
    }

    [Fact]
    public void A_magnetic_mine_on_an_aircraft_that_is_shot_down_falls_to_the_ground()
    {
        owner.Position = Away;
        var mine = Lay(MineTemplates.MineMagnetic, of: null);
        var isStuck = false;
        mine.Object.Require<MagneticForce>().onStickOn += _ => isStuck = true;
        var aircraft = Rover.Place(Behind + new Vector3(-3, 0, 0));
        for (var i = 0; i < 120 && !isStuck; i++)
            GameLoop.Step();
        // A rover lifted by 5 metres serves as the aircraft. One step is enough for the mine to
        // follow it.
        aircraft.Position += Vector3.UnitY * 5;
        GameLoop.Step();
        Assert.InRange(mine.Position.Y, 4, 8);
        aircraft.Require<HealthCustom>().StartSelfDestory(0);
        aircraft.Position = -Away;
        // A fall from 5 metres takes about one second under the earth's gravity, and the mine's
        // time has not run out after 1.5.
        GameLoop.StepFor(1.5);
        Assert.False(mine.m_Explosion.exploded);
        Assert.InRange(mine.Position.Y, -0.1f, 0.5f);
    }

    [Fact]
    public void Shots_fly_through_the_zone_of_a_mine_but_burst_on_its_body_and_set_it_off()
    {
        var mine = Lay(MineTemplates.MineProximity, of: null);
        // The shell appears 3 metres beside the mine, and is later moved onto the body by hand, so
        // the test does not depend on its flight.
        var shell = Pool.Take(Arsenal.Shell, Behind + new Vector3(-3, 0.2f, 0)).Require<Explosion>();
        shell.ActivateWeapon();
        NetServer.Spawn(shell.Object);
        GameLoop.StepFor(0.2);
        Assert.Equal((false, false), (shell.exploded, mine.m_Explosion.exploded));
        shell.Position = Behind + new Vector3(0, 0.2f, 0);
        GameLoop.StepFor(0.1);
        Assert.Equal((true, true), (shell.exploded, mine.m_Explosion.exploded));
    }

    [Theory]
    [InlineData(Weapon.TankMine)]
    [InlineData(Weapon.MineMagnetic)]
    [InlineData(Weapon.MineSeek)]
    [InlineData(Weapon.MineProximity)]
    public void A_mine_spares_its_owner_until_the_owner_drives_over_it(Weapon kind)
    {
        var mine = Lay(kind switch
        {
            Weapon.TankMine => MineTemplates.TankMine,
            Weapon.MineMagnetic => MineTemplates.MineMagnetic,
            Weapon.MineSeek => MineTemplates.MineSeek,
            _ => MineTemplates.MineProximity,
        });
        GameLoop.StepFor(0.2);
        // The mine's zone ends 2.4 to 3.2 metres from it, and the hull two metres behind the rover's middle, so the rover leaves
        // the zone between z = 0.8 and z = 1.6. After the loop it is put back into the zone, but not onto the mine.
        for (var z = 0f; z < 4; z += 0.1f)
        {
            owner.Position = new(0, 0, z);
            GameLoop.StepFor(0.1);
        }
        // The tail is now at z = -1.8, which is 1.8 metres from the mine and inside even the
        // smallest zone.
        owner.Position = new(0, 0, 0.2f);
        GameLoop.StepFor(3);
        // The mine is armed, yet it must not even have begun its delay for the owner. Its
        // unchanged place below shows that it does not chase the owner either.
        Assert.Equal((true, false), (mine.mineActivation, mine.m_Explosion.exploded || mine.m_Explosion.inDelayExplosion));
        Assert.InRange(Vector3.Distance(mine.Position, Behind), 0, 0.1f);

        // The hull touches the edge of the ring around the mine. Only a magnetic mine must be touched itself, to hold on.
        var edge = kind == Weapon.MineMagnetic ? 0.5f : Explosion.k_OwnMineRadius;
        // The tail ends edge - 0.1 metres from the mine, so it reaches 0.1 metres into the ring.
        // The 4 seconds below leave time for a magnetic mine, which goes off only some seconds
        // after it takes hold.
        owner.Position = Behind + new Vector3(0, 0, 2 + edge - 0.1f);
        GameLoop.StepFor(4);
        Assert.True(mine.m_Explosion.exploded);
        Assert.True(owner.Require<HealthCustom>().currentHealth < 100);
    }

    [Fact]
    public void A_blast_beside_a_mine_on_which_its_owner_still_stands_does_not_set_it_off()
    {
        var mine = Lay(MineTemplates.TankMine);
        GameLoop.StepFor(0.2);
        // The same blast, 2 metres from the mine, comes twice. Only the owner's absence makes the
        // second one set the mine off.
        Burst();
        Assert.False(mine.m_Explosion.exploded);
        owner.Position = Away;
        GameLoop.StepFor(0.5);
        Burst();
        Assert.True(mine.m_Explosion.exploded);

        void Burst()
        {
            var shell = Pool.Take(Arsenal.Shell, Behind + new Vector3(-2, 0.2f, 0)).Require<Explosion>();
            shell.ActivateWeapon();
            NetServer.Spawn(shell.Object);
            // The hit makes the shell burst where it is, before it can fly on.
            shell.ApplyHit(null, MaterialEfect.defaultMat);
        }
    }

    [Fact]
    public void A_blast_throws_a_mine_that_it_does_not_set_off_no_farther_than_a_few_metres()
    {
        var mine = Lay(MineTemplates.MineMagnetic);
        GameLoop.StepFor(0.2);
        owner.Position = Away;
        // Blasts can throw the mine only after its owner has left it.
        GameLoop.StepFor(0.3);
        // This keeps the mine from going off in the blast, so that its flight can be measured.
        mine.m_Explosion.isHarmless = true;
        // The shell bursts just below the mine, so that the blast drives it upwards.
        var shell = Pool.Take(Arsenal.Shell, mine.Position - Vector3.UnitY * 0.2f).Require<Explosion>();
        shell.ActivateWeapon();
        NetServer.Spawn(shell.Object);
        shell.ApplyHit(null, MaterialEfect.defaultMat);
        var highest = 0f;
        for (var i = 0; i < 180; i++)
        {
            GameLoop.Step();
            // The greatest height is kept at each step, because the mine may be back on the ground
            // when the loop ends.
            highest = MathF.Max(highest, mine.Position.Y);
        }
        Assert.InRange(highest, 1, 5);
        Assert.InRange(Vector3.Distance(mine.Position, Behind), 0, 8);
    }

    [Fact]
    public void A_magnetic_mine_that_is_pressed_into_the_ground_comes_out_at_once()
    {
        owner.Position = Away;
        var mine = Lay(MineTemplates.MineMagnetic, of: null);
        GameLoop.StepFor(0.5);
        mine.Position -= Vector3.UnitY * 0.35f;
        GameLoop.StepFor(0.1);
        Assert.InRange(mine.Position.Y, -0.1f, 0.1f);
    }

    private static bool IsLit(MineActivation mine) => mine.m_MineLight!.Object.Active;

    private MineActivation Lay(Template template) => Lay(template, owner);

    /// <summary>Lays a mine that belongs to a vehicle, or to nobody if none is given.</summary>
    private MineActivation Lay(Template template, SceneObject? of)
    {
        var mine = Pool.Take(template, Behind);
        var explosion = mine.Require<Explosion>();
        // A mine of nobody arms at once, so the owner has to be set before the mine is activated
        // and spawned.
        explosion.owner = explosion.computerKills = of;
        explosion.ActivateWeapon();
        NetServer.Spawn(mine);
        return mine.Require<MineActivation>();
    }
}
