/*
 * Flies helicopters, drones and jets through a simulated world and checks where they are, what
 * they hit and what is left of them. A test takes or places a craft, spawns it through NetServer
 * where needed, gives an order or lets the craft act by itself, and then advances GameLoop by a
 * number of seconds or steps. Up, Down and Go only begin a movement; the steps that follow carry
 * it out, so the checks depend on the time that has been stepped. Tanks, walls and the navigation
 * mesh have to be in place before the steps in which a craft must react to them. Pool,
 * NetServer.Objects and the lists of GameManager are shared static state through which several
 * tests see whether a craft has gone.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Tests.Combat.Vehicles;

public class HelicopterTests : EquipmentTest
{
    [Fact]
    public void A_helicopter_warms_up_climbs_lands_and_lets_its_rotors_run_down()
    {
        var craft = Pool.Take(AttackHelicopter.Template, Vector3.Zero);
        NetServer.Spawn(craft);
        var flight = craft.Require<Heli>();
        GameLoop.StepFor(0.1);
        // The heights below fit one second of warming up and then a climb of 2 metres per second
        // to 5 metres. After 0.5 s the rotors have half their power and the craft still stands;
        // after 2 s it has climbed for one second and is at 2 metres; at about 3.5 s it arrives.
        Assert.True(flight.Up(2, 1, 5, 0.01f));
        GameLoop.StepFor(0.5);
        Assert.Equal(0.5f, flight.RotorPower, 0.06f);
        Assert.Equal(0, craft.Position.Y);
        GameLoop.StepFor(1.5);
        Assert.Equal(1, flight.RotorPower);
        Assert.Equal(2, craft.Position.Y, 0.2f);
        // The navigation agent is off during the climb, and is on the mesh again once inUpDown has
        // become false.
        Assert.False(craft.Require<NavigationAgent>().Enabled);
        GameLoop.StepFor(2);
        Assert.Equal((false, true), (flight.inUpDown, craft.Require<NavigationAgent>().IsOnMesh));
        Assert.Equal(5, craft.Position.Y, 0.01f);
        // A craft that is already up refuses a second order to climb, and Up reports that by
        // returning false.
        Assert.False(flight.Up(2, 1, 5, 0.01f));

        // From 5 metres at 2.5 metres per second the ground is reached after 2 s, so at 1.9 s the
        // rotors still have full power. Then they run down from 1 to 0.2 within a second: at 2.6 s
        // about 0.5 is left, and at 3.6 s the power stays at 0.2.
        Assert.True(flight.Down(2.5f, 1, 0.2f, 0.01f));
        GameLoop.StepFor(1.9);
        Assert.Equal(1, flight.RotorPower);
        GameLoop.StepFor(0.7);
        Assert.Equal(0.5f, flight.RotorPower, 0.15f);
        GameLoop.StepFor(1);
        Assert.Equal((false, 0), (flight.inUpDown, craft.Position.Y));
        Assert.Equal(0.2f, flight.RotorPower, 0.01f);
        Assert.False(craft.Require<NavigationAgent>().Enabled);
    }

    [Fact]
    public void A_helicopter_lands_only_after_the_tank_below_it_has_left()
    {
        var tank = PlaceTank(Vector3.Zero);
        GameLoop.StepFor(0.5);
        // The height at which the tank has settled is the reference for the later check that the
        // helicopter does not press it into the ground.
        var ground = tank.Position.Y;
        var craft = Pool.Take(TransportHelicopter.Template, new Vector3(0, 6, 1));
        NetServer.Spawn(craft);
        GameLoop.StepFor(0.1);
        Assert.True(craft.Require<Heli>().Down(3, 1, 0.2f, 0.01f));
        // Without an obstacle, 6 metres at 3 metres per second would take 2 s after the warm-up
        // time of the order. After 4 s a height of at least 1 metre therefore means that the tank
        // holds the craft up.
        GameLoop.StepFor(4);
        Assert.Equal(ground, tank.Position.Y, 0.02f);
        Assert.InRange(craft.Position.Y, 1, 6);

        // Down is not called again: the order given above has to outlast the wait and finish once
        // the place is free.
        tank.Position += Vector3.UnitX * 6;
        GameLoop.StepFor(4);
        Assert.Equal(0, craft.Position.Y, 0.1f);
    }

    [Fact]
    public void Aircraft_fly_around_a_house_and_land_beside_it()
    {
        // The house is centred on the origin, so its walls stand at 3 metres on both axes and its
        // roof is at 6. The drone climbs only to 4 metres, which leaves it no straight way from x
        // = -3.6 to x = 3.6.
        var house = new Vector3(6, 12, 6);
        new SceneObject("house") { Layer = GameLayers.Environment }.Add(new BoxCollider { Size = house });
        // The house is needed twice: the collider is what IsClear probes, and the second box makes
        // the house known to the mesh on which routes are found. The first box is the floor, whose
        // top lies at height 0.
        NavigationMesh.Current = new NavigationMesh(
            [NavigationShape.Box(new(0, -1, 0), new(100, 2, 100)), NavigationShape.Box(Vector3.Zero, house)]);
        var drone = Pool.Take(Drones.Battle, new Vector3(-3.6f, 0, 0));
        var transport = Pool.Take(TransportHelicopter.Template, new Vector3(0, 5, -4.5f));
        NetServer.Spawn(drone);
        NetServer.Spawn(transport);
        GameLoop.StepFor(0.1);
        Assert.True(drone.Require<Heli>().Up(4, 0.1f, 4, 0.01f));
        Assert.True(transport.Require<Heli>().Down(3, 0.1f, 0.2f, 0.01f));
        // Three seconds are enough for both orders: the drone needs about 1 s for 4 metres, and
        // the transport about 1.7 s for 5 metres.
        GameLoop.StepFor(3);
        drone.Require<Heli>().Go(new Vector3(3.6f, 0, 0), pUsingTree: false);
        while (drone.Position.X < 3)
        {
            // Probing after every single step also catches a hull that cuts a corner of the house
            // for a moment only.
            GameLoop.Step();
            Assert.True(IsClear(drone), $"{drone.Position}");
        }
        Assert.True(IsClear(transport), $"{transport.Position}");
        Assert.Equal(0, transport.Position.Y, 0.1f);

        // Probes with the box of the aircraft's own collider, turned as the aircraft is. The mask
        // holds only the environment layer, so the other aircraft does not count as an obstacle.
        static bool IsClear(SceneObject aircraft)
        {
            var hull = aircraft.Require<BoxCollider>();
            return Probe.IsFree(
                aircraft.Position + hull.Centre, hull.Size, aircraft.Rotation, 1 << GameLayers.Environment);
        }
    }

    [Fact]
    public void A_helicopter_rises_again_from_a_tank_that_drives_below_it()
    {
        var craft = Pool.Take(TransportHelicopter.Template, new Vector3(0, 4, 0));
        NetServer.Spawn(craft);
        GameLoop.StepFor(0.1);
        Assert.True(craft.Require<Heli>().Down(3, 1, 0.2f, 0.01f));
        // The tank must arrive in the middle of the landing, so the steps go on just until the
        // craft is no higher than 2 metres. A height above 2.2 at the end then proves that it rose
        // again.
        while (craft.Position.Y > 2)
            GameLoop.Step();
        var tank = PlaceTank(Vector3.Zero);
        GameLoop.StepFor(2);
        Assert.Equal(0, tank.Position.Y, 0.05f);
        Assert.True(craft.Position.Y > 2.2f);
    }

    [Fact]
    public void A_drone_takes_off_only_after_the_tank_on_it_has_left()
    {
        var tank = PlaceTank(new Vector3(0, 1, 0));
        var drone = Place(ArtefactType.DroneMissile, Vector3.Zero, tank);
        GameLoop.StepFor(4);
        // The tank rests on the drone: on the ground it would be near 0, and if the drone had
        // lifted it, it would be higher than 1.2.
        Assert.InRange(tank.Position.Y, 0.3f, 1.2f);

        tank.Position += Vector3.UnitX * 6;
        GameLoop.StepFor(2);
        // No order to climb is given here; the placed drone goes up to its 4 metres by itself as
        // soon as the tank has left.
        Assert.Equal(4, drone.Position.Y, 0.2f);
    }

    [Fact]
    public void A_helicopter_takes_off_by_itself_hunts_tanks_and_is_removed_when_it_is_shot_down()
    {
        var tank = PlaceTank(new Vector3(20, 0, 20)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        // A destroyed tank would leave coins.
        tank.startingHealth = tank.currentHealth = 1000;
        // Counted with the tank but before the helicopter, so that an equal count at the end means
        // that the craft and whatever it had spawned are gone.
        var before = NetServer.Objects.Count;
        var craft = Pool.Take(AttackHelicopter.Template, new Vector3(-5, 0, -5));
        // The flag is set before the spawn, and no Up follows: the behaviour tree has to make the
        // craft take off and hunt.
        craft.Require<Heli>().autoStartBehaviorTree = true;
        NetServer.Spawn(craft);
        GameLoop.StepFor(20);
        Assert.Equal(7, craft.Position.Y, 0.1f);
        // The open lower bound turns the range into "at most": the tank must have lost at least 10
        // points, however many more.
        Assert.InRange(tank.currentHealth, float.NegativeInfinity, tank.startingHealth - 10);
        Assert.Equal(craft, tank.m_LastEnemyAttack);

        craft.Require<HealthCustom>().TakeDamage(1000, tank.Object, Ironvale.Combat.Weapons.Weapon.TankShell);
        // The wreck is not removed at once, so the test leaves it 8 s before it looks at the pool
        // and the object count.
        GameLoop.StepFor(8);
        Assert.False(Pool.IsTaken(craft));
        Assert.Equal(before, NetServer.Objects.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_attack_leads_a_helicopter_over_its_target_and_well_beyond()
    {
        // So much health keeps the target alive during the attack; a target that died early would
        // end the run that is tested here.
        PlaceTank(Vector3.Zero).Require<HealthCustom>().currentHealth = 60_000;
        GameLoop.StepFor(0.2);
        var craft = Pool.Take(AttackHelicopter.Template, new Vector3(-30, 0, 0));
        craft.Require<Heli>().autoStartBehaviorTree = true;
        NetServer.Spawn(craft);
        // The loop ends as soon as the craft is 9 metres beyond the tank at the origin, or after
        // 1500 steps. The check below tells the two apart, and also demands that the path stayed
        // within 3 metres of the line over the target.
        for (var i = 0; i < 1500 && craft.Position.X < 9; i++)
            GameLoop.Step();
        Assert.True(craft.Position.X >= 9 && MathF.Abs(craft.Position.Z) < 3, $"It is at {craft.Position}.");
    }

    [Fact]
    public void A_helicopter_that_the_map_places_takes_off_and_flies_its_round()
    {
        var round = new SceneObject("round");
        // The spawner is handed the parent object, and the points of the round are its children.
        foreach (var x in (float[])[-20, 20])
            new SceneObject("point", round).Position = new Vector3(x, 0, 0);
        var spawner = new SceneObject("base").Add(
            new NetworkSpawnHeliAttack { m_PreFab = AttackHelicopter.Template, m_PatrolPoints = round });
        new SceneObject("place", spawner.Object);
        spawner.Spawn();
        var craft = Assert.Single(Scenes.FindAll<Heli>());
        var (least, most) = (0f, 0f);
        for (var second = 0; second < 40; second++)
        {
            GameLoop.StepFor(1);
            // The position is sampled once a second, so the extremes may miss the turning points.
            // That is why 15 metres are enough although the points lie at 20.
            least = MathF.Min(least, craft.Position.X);
            most = MathF.Max(most, craft.Position.X);
        }
        Assert.Equal(7, craft.Position.Y, 0.5f);
        Assert.True(least < -15 && most > 15, $"It flew from {least} to {most}.");
    }

    [Fact]
    public void Radar_and_camera_know_each_aircraft_and_turret_as_long_as_it_exists()
    {
        Template[] kinds =
        [
            AttackHelicopter.Template, TransportHelicopter.Template, StrikeJet.Template, RocketLauncher.Small,
        ];
        foreach (var kind in kinds)
        {
            var unit = Pool.Take(kind, Vector3.Zero);
            NetServer.Spawn(unit);
            GameLoop.Step();
            // The kind stands on both sides only so that a failure tells which template it was
            // about.
            Assert.Equal((kind, true, true), (kind, IsOnRadar(), IsInPicture()));
            unit.Destroy();
            GameLoop.Step();
            Assert.Equal((kind, false, false), (kind, IsOnRadar(), IsInPicture()));
            Assert.DoesNotContain(unit, GameManager.s_Vehicles);

            bool IsOnRadar() => GameManager.s_EntityGame.Contains(unit);
            bool IsInPicture() => CameraControl.s_Targets.Exists(one => one.Object == unit);
        }
    }

    [Fact]
    public void The_pilot_of_an_aircraft_speaks_when_it_has_destroyed_a_tank_unless_it_was_shot_down()
    {
        foreach (var template in new[] { AttackHelicopter.Template, StrikeJet.Template })
        {
            var craft = Pool.Take(template, Vector3.Zero);
            NetServer.Spawn(craft);
            // Only the source named "Radio" is the pilot's voice; Single fails if the craft has
            // none or more than one of that name.
            var pilot = craft.GetAllInTree<AudioSource>().Single(static voice => voice.Name == "Radio");
            Assert.False(pilot.IsPlaying);
            craft.Require<IHandleKiller>().HandleKiller();
            Assert.True(pilot.IsPlaying);

            // Stopped by hand, since a voice still playing from the first call would hide whether
            // the second one stayed silent.
            pilot.Stop();
            craft.Require<HealthCustom>().TakeDamage(1000, null, Ironvale.Combat.Weapons.Weapon.TankShell);
            craft.Require<PilotRadio>().HandleKiller();
            Assert.False(pilot.IsPlaying);
        }
    }

    [Theory]
    [InlineData(ArtefactType.droneInitial)]
    [InlineData(ArtefactType.Drone)]
    [InlineData(ArtefactType.droneFast)]
    [InlineData(ArtefactType.DroneMissile)]
    public void A_drone_follows_its_owner_shoots_for_the_owner_and_leaves_with_the_owner(ArtefactType kind)
    {
        var owner = PlaceTank(Vector3.Zero);
        var enemy = PlaceTank(new Vector3(8, 0, 25)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        var drone = Place(kind, new Vector3(0, 0, -3), owner);
        GameLoop.StepFor(2);
        // The owner jumps 15 metres ahead. That also brings the enemy, first about 26 metres away,
        // to within about 13 metres of the owner, so a drone that stayed behind would fail the
        // check of the distance.
        owner.Position = new Vector3(0, 0, 15);
        GameLoop.StepFor(8);
        // The height is taken out of the drone's position, because it flies above its owner.
        Assert.InRange(Vector3.Distance(drone.Position with { Y = 0 }, owner.Position), 0, 8);
        Assert.InRange(enemy.currentHealth, float.NegativeInfinity, enemy.startingHealth - 5);
        Assert.Equal(owner, enemy.m_LastEnemyAttack);

        // Losing the leader is what sends the drone away; within 4 s it must be back in the pool.
        drone.Require<IOwner>().SetLeader(null);
        GameLoop.StepFor(4);
        Assert.False(Pool.IsTaken(drone));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_drone_hits_a_tank_that_drives()
    {
        var owner = PlaceTank(Vector3.Zero);
        var enemy = PlaceTank(new Vector3(0, 0, 12));
        GameLoop.StepFor(0.2);
        Place(ArtefactType.Drone, new Vector3(0, 0, -3), owner);
        var tank = enemy.Require<LandVehicle>();
        tank.m_MoveRelative = false;
        var hits = 0;
        enemy.Require<HealthCustom>().onTakeDamage += (_, _, _) => hits++;
        // Enough health to survive all hits, so that the count measures aim and does not end with
        // the death of the tank.
        enemy.Require<HealthCustom>().currentHealth = 10_000;
        for (var i = 0; i < 1200; i++)
        {
            // Throttle and turn are set anew before each step, which keeps the enemy driving in a
            // curve for the whole test.
            tank.m_MovementInputValue = 1;
            tank.m_TurnInputValue = 0.4f;
            GameLoop.Step();
        }
        Assert.InRange(hits, 8, 1000);
    }

    [Fact]
    public void A_collector_fetches_coins_for_its_owner()
    {
        new SceneObject("players").Add<PlayerDataManager>();
        var owner = PlaceTank(new Vector3(-20, 0, 0));
        GameManager.AddTank(owner, 1, new PlayerCard(new(""), "", Color.White), enable: true, enableControls: true, false);
        GameLoop.StepFor(0.2);
        Place(ArtefactType.DroneCollector, new Vector3(-20, 0, -3), owner);
        var shower = Pool.Take(CoinShower.Template, new Vector3(-4, 0.5f, 0));
        shower.Require<CoinParty>().AvaliableCoins = 6;
        NetServer.Spawn(shower);
        GameLoop.StepFor(1.5);
        // Makes sure that coins lie there at all; otherwise the search that finds none later would
        // prove nothing.
        Assert.NotNull(CoinParty.FindCoin(shower.Position, 12));
        GameLoop.StepFor(7);
        Assert.Null(CoinParty.FindCoin(shower.Position, 12));
        // The owner stood 16 metres from the shower and has hardly moved, so it cannot have picked
        // up the coins itself.
        Assert.True(Vector3.Distance(owner.Position, new Vector3(-20, 0, 0)) < 1);
    }
}
