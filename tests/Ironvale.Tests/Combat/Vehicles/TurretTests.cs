/*
 * Sets up gun stands and missile launchers for a tank and checks whom they fire at, what stops
 * them and when they disappear. A test places the owner and the obstacles, steps the game briefly,
 * places the turret through EquipmentTest and steps again while the turret searches, turns and
 * fires by itself. Whether it fired is read from Shooting.FiredAt, from the callback OnFire or
 * from the health of the enemy. One test uses a stand without an owner, which a soldier mans on
 * the orders of the tree Obedient.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Turrets that fight for their player, and a gun stand that a soldier uses.</summary>
public class TurretTests : EquipmentTest
{
    /// <summary>
    /// A mind that does nothing of its own accord. When GoPoint is set it walks there, sets the
    /// point back to zero so that it does not walk again, and raises OnArriver; otherwise it waits
    /// 0.1 s and looks again.
    /// </summary>
    private static readonly TreeAsset Obedient = TreeAsset.Read("obedient", """
        { "variables": { "GoPoint": "vector", "Stoped": "bool", "State": "int" },
          "run": { "Repeat": [{ "Selector": [
            { "Sequence": [
              { "IsSet": "$GoPoint" }, { "KvoSeek": { "targetPosition": "$GoPoint" } },
              { "Set": { "variable": "$GoPoint", "to": [0, 0, 0] } }, { "Raise": "OnArriver" }] },
            { "Wait": 0.1 }] }] } }
        """);

    [Theory]
    [InlineData(ArtefactType.MgStand)]
    [InlineData(ArtefactType.TurretMissile)]
    [InlineData(ArtefactType.TurretMissile2)]
    public void A_turret_hits_enemies_that_come_near_its_owner_and_leaves_nothing_behind(ArtefactType kind)
    {
        var owner = PlaceTank(Vector3.Zero);
        var enemy = PlaceTank(new Vector3(16, 0, 3)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        var before = NetServer.Objects.Count;
        var turret = Place(kind, new Vector3(0, 0, 5), owner);
        GameLoop.StepFor(6);
        // The enemy must be hurt but alive, because a destroyed one could leave objects that upset
        // the count at the end.
        Assert.InRange(enemy.currentHealth, 1, enemy.startingHealth - 5);
        Assert.Equal(owner, enemy.m_LastEnemyAttack);
        Assert.Equal(owner.Require<HealthCustom>().startingHealth, owner.Require<HealthCustom>().currentHealth);

        // The enemy is moved more than 60 metres away, so that the turret has nothing left to
        // shoot at while its time runs out.
        enemy.Object.Position = new Vector3(45, 0, -45);
        GameLoop.StepFor(80);
        Assert.False(Pool.IsTaken(turret));
        Assert.Equal(before, NetServer.Objects.Count);
    }

    /// <summary>The range of the gun is 24 metres.</summary>
    [Theory]
    [InlineData("nothing", 24, true)]
    [InlineData("an item", 24, true)]
    [InlineData("a wall", 7, false)]
    [InlineData("a distant soldier", 18.7f, false)]
    public void The_laser_of_a_gun_ends_at_what_stops_shots_or_fades_away(string ahead, float length, bool fades)
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        if (ahead == "an item")
            PickupTemplates.Ammunition.Place(new Vector3(0, 0, 8));
        if (ahead == "a wall")
            PlaceWall(new Vector3(0, 0, 8), 3, 0);
        if (ahead == "a distant soldier")
            Place(new Vector3(0, 0, 20), SoldierType.Terrorist);
        GameLoop.StepFor(0.2);
        var beam = Place(ArtefactType.MgStand, Vector3.Zero, owner).GetInTree<LaserBeam>()!;
        GameLoop.StepFor(0.2);
        Assert.Equal(length, beam.Length, 0.5f);
        Assert.Equal(fades, beam.Object.Require<Line>().Fades);
    }

    [Fact]
    public void The_laser_of_a_gun_is_bright_only_while_an_enemy_whom_it_reaches_lives()
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        var near = Place(new Vector3(0, 0, 14), SoldierType.Terrorist);
        // The second soldier stands beyond the range of 24 metres and must not keep the laser
        // bright once the near one is dead.
        Place(new Vector3(0, 0, 45), SoldierType.Terrorist);
        var line = Place(ArtefactType.MgStand, Vector3.Zero, owner).GetInTree<LaserBeam>()!.Object.Require<Line>();
        GameLoop.StepFor(0.3);
        var bright = line.Colour.A;
        near.health.TakeDamage(1e6f, null, Weapon.none);
        GameLoop.StepFor(1);
        Assert.True(line.Colour.A < bright / 3);
    }

    /// <param name="height">The height of the wall. Shots only graze the top of the lower one.</param>
    /// <param name="distance">
    /// The distance of the wall. The barrel reaches through the wall at 1.1 metres, and into the one at 1.6.
    /// </param>
    [Theory]
    [InlineData(1.2f, 2.2f)]
    [InlineData(1.05f, 2.2f)]
    [InlineData(1.2f, 1.1f)]
    [InlineData(1.2f, 1.6f)]
    public void A_gun_that_sees_over_a_wall_fires_only_at_an_enemy_whom_no_wall_covers(float height, float distance)
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        PlaceWall(new Vector3(0, 0, distance), height, 0);
        var near = PlaceTank(new Vector3(0, 0, 12)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        var stand = Place(ArtefactType.MgStand, Vector3.Zero, owner);
        var shots = 0;
        // Counts the shots and answers each with true, which lets it go ahead: the shield further
        // down still has to be hit.
        stand.Require<Shooting>().OnFire = (_, answer) =>
        {
            shots++;
            answer(true);
        };
        GameLoop.StepFor(3);
        // Both are checked, since a shot that hits the wall would leave the enemy's health
        // unchanged too.
        Assert.Equal((0, near.startingHealth), (shots, near.currentHealth));

        // The enemy's own shield is no cover: each hit weakens it.
        var far = PlaceTank(new Vector3(16, 0, 0)).Require<HealthCustom>();
        far.SetShieldLevel(1000);
        GameLoop.StepFor(3);
        Assert.True(far.shieldLevel < 1000);
        Assert.Equal(near.startingHealth, near.currentHealth);
    }

    [Fact]
    public void A_gun_does_not_fire_at_an_enemy_above_it_to_whom_the_barrel_cannot_be_raised()
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        var enemy = PlaceTank(new Vector3(0, 4, 7));
        // A kinematic body does not fall, so the tank stays 4 metres up in the air.
        enemy.Require<Body>().IsKinematic = true;
        GameLoop.StepFor(0.2);
        var gun = Place(ArtefactType.MgStand, Vector3.Zero, owner).Require<Shooting>();
        GameLoop.StepFor(3);
        // FiredAt is negative infinity as long as there has been no shot.
        Assert.Equal(double.NegativeInfinity, gun.FiredAt);

        // At the same height but 19 metres away the enemy is only about 12 degrees up, instead of
        // about 30 at 7 metres, and the barrel can reach it.
        enemy.Position = new Vector3(0, 4, 19);
        GameLoop.StepFor(3);
        Assert.True(enemy.Require<HealthCustom>().currentHealth < enemy.Require<HealthCustom>().startingHealth);
    }

    [Fact]
    public void A_launcher_keeps_its_missile_when_the_enemy_takes_cover_while_it_turns()
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        PlaceTank(new Vector3(16, 0, -9));
        GameLoop.StepFor(0.2);
        var launcher = Place(ArtefactType.TurretMissile, Vector3.Zero, owner);
        // Steps just until a target has been chosen, so that the wall appears while the launcher
        // is still turning towards it.
        for (var i = 0; i < 50 && !launcher.Require<AutoFire>().seekTarget; i++)
            GameLoop.Step();
        // This is the midpoint between launcher and enemy, so the wall cuts the line of fire.
        var cover = PlaceWall(new Vector3(8, 0, -4.5f), 5, 60);
        GameLoop.StepFor(3);
        Assert.Equal(double.NegativeInfinity, launcher.Require<Shooting>().FiredAt);

        cover.Destroy();
        GameLoop.StepFor(1.5);
        Assert.True(launcher.Require<Shooting>().FiredAt > 0);
    }

    [Fact]
    public void A_gun_waits_while_a_train_drives_through_it()
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        PlaceTank(new Vector3(0, 0, 14));
        GameLoop.StepFor(0.2);
        var car = new SceneObject("car") { Layer = GameLayers.Environment };
        // The box encloses the gun, which stands at its centre, so the gun has to notice an
        // obstacle that its own barrel is inside of.
        car.Add(new BoxCollider { Size = new(5, 6, 5) });
        var gun = Place(ArtefactType.MgStand, Vector3.Zero, owner).Require<Shooting>();
        GameLoop.StepFor(3);
        Assert.Equal(double.NegativeInfinity, gun.FiredAt);

        car.Destroy();
        GameLoop.StepFor(1.5);
        Assert.True(gun.FiredAt > 0);
    }

    [Fact]
    public void The_bar_of_a_turret_shows_how_long_it_still_works()
    {
        var owner = PlaceTank(Vector3.Zero);
        var turret = Place(ArtefactType.TurretMissile, new Vector3(0, 0, 5), owner).Require<TurretLeader>();
        turret.m_TimeToSelfDestroy = 80;
        // The leader is set again because the countdown has to start anew with the changed time of
        // 80 s.
        turret.SetLeader(owner);
        for (var left = 80; left > 0; left -= 20)
        {
            Assert.Equal(left, turret.orderRemove, 1.5f);
            Assert.True(turret.Object.Active);
            GameLoop.StepFor(20);
        }
        // After four times 20 s the time is just over; one more step lets the turret remove
        // itself.
        GameLoop.Step();
        Assert.False(turret.Object.Active);
    }

    [Fact]
    public void A_player_drives_through_the_own_gun_and_not_through_that_of_somebody_else()
    {
        foreach (var isOwn in (bool[])[true, false])
        {
            var tank = PlaceTank(Vector3.Zero).Require<LandVehicle>();
            GameLoop.StepFor(0.2);
            // In the second pass the gun belongs to another tank, which is placed far from the
            // lane.
            Place(ArtefactType.MgStand, new Vector3(0, 0, 5), isOwn ? tank.Object : PlaceTank(new Vector3(30, 0, -30)));
            GameLoop.StepFor(0.2);
            tank.m_MoveRelative = true;
            tank.m_MovementInputValue = 1;
            GameLoop.StepFor(1.5);
            // The gun stands at 5 metres, so a tank beyond 8 has driven through it.
            Assert.Equal(isOwn, tank.Position.Z > 8);
            tank.Object.Destroy();
        }
    }

    [Fact]
    public void A_gun_spares_the_dead()
    {
        var owner = PlaceTank(new Vector3(0, 0, -6));
        var enemy = PlaceTank(new Vector3(0, 0, 14)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        var gun = Place(ArtefactType.MgStand, Vector3.Zero, owner).Require<Shooting>();
        GameLoop.StepFor(2);
        Assert.True(enemy.currentHealth < enemy.startingHealth);
        enemy.InternalSelfDestory();
        var death = Clock.GameTime;
        GameLoop.StepFor(2);
        // The last shot must lie close to the death: at most a second before it, which shows that
        // the gun was firing until then, and at most 0.1 s after it.
        Assert.InRange(gun.FiredAt, death - 1, death + 0.1);
    }

    [Fact]
    public void A_soldier_mans_a_gun_turns_it_as_far_as_it_goes_and_acts_by_himself_when_it_is_gone()
    {
        var stand = Pool.Take(GunStand.Template, Vector3.Zero);
        var gun = stand.Require<mg_stand>();
        NetServer.Spawn(stand);
        var soldier = Place(new Vector3(0, 0, -4), mind: Obedient);
        // Kept for the end, because the gun changes how far the soldier may turn and has to give
        // the old limit back.
        var arc = soldier.autoFire.m_maxRotation;
        var ahead = PlaceTank(new Vector3(6, 0, 14)).Require<HealthCustom>();
        var behind = PlaceTank(new Vector3(-3, 0, -16)).Require<HealthCustom>();
        GameLoop.StepFor(0.3);
        Assert.False(gun.InUse);
        Assert.True(soldier.GoToAttachedWeapon(gun));
        GameLoop.StepFor(6);
        Assert.Equal((true, soldier), (gun.InUse, gun.AttachedSoldier));
        // The enemy behind comes first: he must stay unhurt because the gun does not turn that
        // far, while the same order for the one ahead leads to hits.
        foreach (var enemy in new[] { behind, ahead })
        {
            soldier.autoFire.Fire(enemy.Object);
            GameLoop.StepFor(2);
        }
        Assert.Equal(behind.startingHealth, behind.currentHealth);
        Assert.InRange(ahead.currentHealth, 1, ahead.startingHealth - 5);
        Assert.True(Vector3.Distance(soldier.Position, gun.firePosition.Position) < 0.3f);

        stand.Require<HealthCustom>().InternalSelfDestory();
        // No step lies between the destruction and this check, so the soldier must be released
        // within the same call.
        Assert.Equal((false, false, arc), (Pool.IsTaken(stand), soldier.usingAttachedWeapon, soldier.autoFire.m_maxRotation));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The box is raised by half its height, so that "at" is the foot of the wall: a height of 1.2
    /// reaches from 0 to 1.2. It is 4 metres wide and 0.3 thick, and the heading turns it about the
    /// vertical axis in degrees.
    /// </summary>
    private static SceneObject PlaceWall(Vector3 at, float height, float heading)
    {
        var wall = new SceneObject("wall") { Layer = GameLayers.Environment };
        wall.SetPose(at, Rotations.FromEuler(0, heading, 0));
        wall.Add(new BoxCollider { Centre = new(0, height / 2, 0), Size = new(4, height, 0.3f) });
        return wall;
    }
}
