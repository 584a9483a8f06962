/*
 * Checks the maps and some campaign levels by loading them and asking the navigation mesh, physics
 * rays and the running game about them. Most tests run once for each scene in Offered. Those that
 * only examine the ground call StartEmpty, which takes the player's tank out of the way of paths,
 * while others let a battle or a train run and watch positions. Queries with radius 2 concern
 * tanks, and those without it use the mesh's default. Where bots must keep still, Peace is added
 * before the match starts, because it survives the loading of the scene.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Match;

public class MapTests : MatchTest
{
    /// <summary>The maps of the game's menu.</summary>
    public static TheoryData<string> Offered =>
    [
        .. ContentFile.ReadList<MapEntry>("Maps/multiplayer.json")
            .Where(static map => map.Enabled && map.Scene != GameConsts.K_RANDOM_SCENE).Select(static map => map.Scene),
    ];

    [Theory]
    [MemberData(nameof(Offered))]
    public void Tanks_start_on_free_ground_apart_from_each_other_and_can_reach_every_other_tank(string map)
    {
        StartEmpty(map);

        var places = Scenes.FindAll<SpawnPoint>().ConvertAll(static one => one.Object.Position);
        // Sixteen is also the number of tanks in No_bot_gets_stuck_on_a_map, which needs a point
        // for each.
        Assert.Equal(16, places.Count);
        Assert.DoesNotContain(places, FirmGround.IsLow);
        var path = new NavigationPath();
        foreach (var place in places)
        {
            // For tanks, the navigation mesh ends two metres before each obstacle, so a place outside the mesh isn't free.
            Assert.True(NavigationMesh.Current.FindNearest(place, 0.5f, out _, radius: 2), $"Something stands at {place}.");
            Assert.DoesNotContain(places, other => other != place && Vector3.Distance(other, place) < 12);
            // Paths to and from the first place are enough for all pairs, because a tank can go
            // from any place to any other by way of the first. Both directions are checked, since
            // a way down need not be a way back.
            Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(place, places[0], path, radius: 2));
            Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(places[0], place, path, radius: 2));
        }
    }

    [Theory]
    [MemberData(nameof(Offered))]
    public void No_tank_begins_beside_an_enemy(string map)
    {
        // The seed decides the course of random choices, so three seeds try three starts on each
        // map.
        for (var seed = 1; seed <= 3; seed++)
        {
            RandomSource.Shared.Seed(seed);
            StartBattle("TeamDeathmatch", map);
            // The query runs only when Assert.Empty reads it, so that must happen while the tanks
            // of this round still exist. A pair that is too close is listed twice, once from each
            // side.
            var near =
                from one in GameManager.s_Tanks
                from other in GameManager.s_Tanks
                where GameManager.AreEnemies(one.m_Instance, other.m_Instance)
                    && Vector3.Distance(one.m_Instance.Position, other.m_Instance.Position) < 25
                select $"{one.GetName()} at {one.m_Instance.Position:0} and {other.GetName()} at {other.m_Instance.Position:0}";
            Assert.Empty(near);
            GameManager.Instance!.ExiteGame(abandon: true);
            // The next round starts from the lobby, so its scene must be active again first.
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        }
    }

    /// <summary>
    /// Checks the items that lie on maps and in campaign levels, and the places where crates from the air can land.
    /// </summary>
    [Theory]
    [MemberData(nameof(Offered))]
    [MemberData(nameof(GuidanceTests.Levels), MemberType = typeof(GuidanceTests))]
    public void Every_item_lies_free_where_a_tank_can_reach_it_and_no_tank_starts_on_one(string place)
    {
        // The two data sources share one parameter. A name in the list of campaign maps is a
        // level, and any other is a map of the menu.
        if (GameSettings.Instance!.singlePlayerMapList.FindByName(place) is not null)
            StartLevel(place, seed: 1);
        else
            StartEmpty(place);
        var start = Scenes.FindAll<SpawnPoint>()[0].Object.Position;
        var path = new NavigationPath();
        var places = Scenes.FindAll<PeakupObject>().ConvertAll(static one => (one.Name, one.Position));
        Assert.NotEmpty(places);
        Assert.DoesNotContain(
            Scenes.FindAll<SpawnPoint>(),
            point => places.Exists(item => Vector3.Distance(item.Position, point.Position) < 5));
        // The wreck of a guard's vehicle could hide an item, and a player would take that item without having seen it.
        var hidden =
            from one in places
            from vehicle in Scenes.FindAll<LandVehicle>()
            where vehicle.Object.Layer == GameLayers.Vehicles && Vector3.Distance(vehicle.Position, one.Position) < 3.5f
            select $"{one.Name} at {one.Position:0}";
        Assert.True(!hidden.Any(), string.Join("; ", hidden));
        // Neither may anything else stand between an item and the camera.
        var toCamera = Vector3.Transform(-Vector3.UnitZ, Camera.Main!.Object.Rotation);
        // The ray starts 20 metres from the item towards the camera and stops one metre short of
        // it, so that whatever lies right at the item doesn't count as cover.
        var covered = places.FindAll(one => Probe.IsBlocked(
            one.Position + toCamera * 20, one.Position + toCamera, Probe.UsualLayers));
        Assert.True(covered.Count == 0, string.Join("; ", covered));
        // Players who need a repair have no time to look for the way to it.
        var hemmedIn = places.FindAll(one => one.Name.StartsWith("PeakupAmmoBox", StringComparison.Ordinal) && !CrateSpawner.IsOpen(one.Position));
        Assert.True(hemmedIn.Count == 0, string.Join("; ", hemmedIn));
        // Each call may choose another point, so 300 are drawn. They join the list only here,
        // after the checks for wrecks, cover and open ground, and are judged by IsFree alone.
        // Where there is no spawner, only the items are checked.
        if (CrateSpawner.InstanceExists)
            places.AddRange(Enumerable.Range(0, 300).Select(static _ => ("Crate", CrateSpawner.Instance!.FindDropPoint())));

        // An item passes if it is near the default mesh at about its own height, and if the tanks'
        // mesh comes within 1.5 metres of it at a point that can be reached from the first spawn
        // point.
        var wrong = places.FindAll(one => !IsFree(one.Position));

        Assert.True(wrong.Count == 0, string.Join("; ", wrong.Select(static one => $"{one.Name} at {one.Position}")));

        // Paths of soldiers keep half a metre away from obstacles, and paths of tanks two metres. A tank can take an item from
        // two metres away.
        bool IsFree(Vector3 at) =>
            NavigationMesh.Current.FindNearest(at, 0.5f, out var free) && MathF.Abs(free.Y - at.Y) < 0.5f
            && NavigationMesh.Current.FindNearest(at, 1.5f, out var near, radius: 2)
            && NavigationMesh.Current.FindPath(start, near, path, radius: 2) == PathStatus.Complete;
    }

    /// <summary>Clients can only show what is made from these templates.</summary>
    [Theory]
    [MemberData(nameof(Offered))]
    public void All_things_of_a_map_are_made_from_known_templates(string map)
    {
        StartEmpty(map);
        // The template is compared with the known ones before anything is made from it, so an
        // unknown one is found even if it hasn't been used yet.
        Assert.All(Scenes.FindAll<NetworkSpawnPrefabInChield>(), one => Assert.Contains(one.m_PreFab, GameTemplates.All));
    }

    [Theory]
    [MemberData(nameof(Offered))]
    public void There_is_a_way_out_of_every_place_that_a_tank_gets_to(string map)
    {
        StartEmpty(map);
        var start = Scenes.FindAll<SpawnPoint>()[0].Object.Position;
        var path = new NavigationPath();
        var traps = new List<Vector3>();
        // Samples the map at every metre from -59 to 59 on both axes, which makes 119 times 119
        // points.
        for (var x = -59f; x < 60; x++)
        {
            for (var z = -59f; z < 60; z++)
            {
                // The ray falls from a height of 20 to -20 and gives the ground at this point.
                // Points more than 0.3 metres from the tanks' mesh are passed over, because no
                // tank can stand there. The path leads from the place to the start and not the
                // other way, since a tank may drop into a hollow that it can't climb out of.
                if (Probe.Ray(
                    new Vector3(x, 20, z), -Vector3.UnitY, 40, 1 << GameLayers.Ground | 1 << GameLayers.Environment,
                    out var ground, triggers: false)
                    && NavigationMesh.Current.FindNearest(ground.Point, 0.3f, out var place, radius: 2)
                    && NavigationMesh.Current.FindPath(place, start, path, radius: 2) != PathStatus.Complete)
                    traps.Add(place);
            }
        }
        // The message names at most 40 places, because one closed hollow can contain hundreds of
        // sampled points.
        Assert.True(
            traps.Count == 0, $"No way out of {string.Join("; ", traps.Take(40).Select(static at => $"({at.X:0}, {at.Z:0})"))}");
    }

    [Fact]
    public void A_train_pushes_tanks_that_drive_against_it_aside_and_not_into_the_ground()
    {
        new SceneObject("Peace").Add<Peace>();
        StartBattle("FreeForAll", "Emberworks");
        // A point on the track, to which the tank is set and towards which it keeps driving.
        var rails = EmberLand.Railway.Along(0.2f).At;
        var tank = Bots.First().m_LandVehicle!;
        tank.vehicleID = "boar";
        tank.Object.Require<Health>().armor = 100;
        tank.Position = rails + Vector3.UnitY * 0.1f;
        tank.m_MoveRelative = true;
        // The inputs are relative to the screen, so this rotation undoes the camera's turn about
        // the vertical axis. A way that leads straight away from the camera then becomes turn 0
        // and movement 1.
        var screen = Rotations.FromEuler(0, -Rotations.ToEuler(Camera.Main!.Rotation).Y, 0);
        var lowest = tank.Position.Y;
        // The train has come and gone after 50 seconds.
        for (var time = 0f; time < 50; time += Clock.PhysicsStep)
        {
            // The way is found anew at every step, so a tank that was pushed aside drives back
            // against the train.
            var way = Vector3.Transform(Vector3.Normalize((rails - tank.Position) with { Y = 0 }), screen);
            (tank.m_TurnInputValue, tank.m_MovementInputValue) = (way.X, way.Z);
            GameLoop.Step(Clock.PhysicsStep);
            // The lowest height of all steps is kept, because a tank that was pressed down for a
            // moment may be up again at the end.
            lowest = MathF.Min(lowest, tank.Position.Y);
        }
        // Allows 0.2 metres below the rails for the movement of the suspension and the slope
        // beside the track.
        Assert.True(lowest > rails.Y - 0.2f, $"The tank was {rails.Y - lowest:0.00} m deep in the ground.");
    }

    [Fact]
    public void The_train_crosses_the_whole_map_and_comes_again()
    {
        new SceneObject("Peace").Add<Peace>();
        StartEmpty("Emberworks");
        var eastEnds = 0;
        var wasThere = false;
        for (var time = 0f; time < 100; time += Clock.PhysicsStep)
        {
            GameLoop.Step(Clock.PhysicsStep);
            // The pattern is also false if there is no locomotive, so its absence ends a visit.
            var isThere = Front.Locomotive is { X: > 80, Y: > 0 };
            // Counts arrivals and not steps. A train that stays beyond 80 for a hundred steps adds
            // one, and the next is counted only after it has been away.
            if (isThere && !wasThere)
                eastEnds++;
            wasThere = isThere;
        }
        Assert.Equal(2, eastEnds);
    }

    [Theory]
    [InlineData(ArtefactType.TankMine)]
    [InlineData(ArtefactType.MineMagnetic)]
    public void A_mine_stays_on_the_bridge_where_it_was_laid(ArtefactType kind)
    {
        new SceneObject("Peace").Add<Peace>();
        StartEmpty("Emberworks");
        var (bridge, _) = EmberLand.Crossings[2];
        // The crossing is a point on the plane, so its Y is the Z of the world. The tank begins
        // slightly above the bridge and has half a second to settle.
        Own.m_Instance.Position = new Vector3(bridge.X, EmberLand.Ground + 0.2f, bridge.Y);
        GameLoop.StepFor(0.5);
        var weapons = Own.m_Instance.Require<SecondaryWeapon>();
        weapons.AddSecondaryWeapon(new TankTypeDefinition(), [ArtefactLibrary.Instance!.GetDataForId(kind)]);
        Assert.True(weapons.Laucher());
        GameLoop.StepFor(1);
        // A mine that fell through the bridge would lie below Ground. Single also fails if no mine
        // was laid or more than one.
        Assert.InRange(Assert.Single(Scenes.FindAll<MineActivation>()).Position.Y, EmberLand.Ground, EmberLand.Ground + 1);
    }

    [Fact]
    public void Things_that_fall_out_of_a_map_are_removed()
    {
        StartEmpty("LanternBay");
        // Starts below the map with a body, so that it goes on falling during the three seconds.
        var loose = new SceneObject("loose") { Position = new Vector3(0, -12, 0) };
        loose.Add(new Body());
        loose.Add<BoxCollider>();
        GameLoop.StepFor(3);
        Assert.False(loose.IsAlive());
    }

    [Theory]
    [MemberData(nameof(Offered))]
    public void Gunners_stand_on_the_ground_wherever_they_aim(string map)
    {
        StartEmpty(map);
        foreach (var gun in Scenes.FindAll<mg_stand>())
        {
            var turret = gun.firePosition.Parent!;
            // Tries both ends of the turn and the middle. The fire position hangs on the turret
            // and moves along a curve as it turns, so ground that fits in the middle may not fit
            // at the ends.
            foreach (var aim in (float[])[-gun.maxRotation, 0, gun.maxRotation])
            {
                turret.LocalRotation = Rotations.FromEuler(0, aim, 0);
                var feet = gun.firePosition.Position;
                // The ray starts one metre above the feet and ends two metres below them, so it
                // finds ground that is too high as well as too low. With feet at 0.50, ground at
                // 0.60 passes and ground at 0.70 fails.
                Assert.True(
                    Probe.Ray(
                        feet + Vector3.UnitY, -Vector3.UnitY, 3, 1 << GameLayers.Ground | 1 << GameLayers.Environment,
                        out var ground, triggers: false)
                        && MathF.Abs(ground.Point.Y - feet.Y) < 0.15f,
                    $"At {feet} the ground is at {ground.Point.Y:0.00}.");
            }
        }
    }

    /// <summary>
    /// Below the ice lies the bed of the lake. Paths must lead over the ice, even where the bed is the nearest ground with room
    /// for a tank.
    /// </summary>
    [Fact]
    public void A_tank_beside_an_obstacle_on_the_ice_gets_a_way_over_the_ice()
    {
        StartEmpty("Frostmere");
        var start = Scenes.FindAll<SpawnPoint>()[0].Object.Position;
        var path = new NavigationPath();
        var lost = new List<Vector2>();
        for (var x = -28f; x < 37; x++)
        {
            for (var z = -36f; z < 26; z++)
            {
                // Takes points on the default mesh that have the tanks' mesh within one metre,
                // such as those close to an obstacle. The path starts at the point itself and not
                // at the neighbour that was found, so the path search has to choose the ground on
                // its own, and a choice of the lake bed shows as an incomplete path.
                if (NavigationMesh.Current.FindNearest(new(x, 0, z), 0.3f, out var place)
                    && NavigationMesh.Current.FindNearest(place, 1, out _, radius: 2)
                    && NavigationMesh.Current.FindPath(place, start, path, radius: 2) != PathStatus.Complete)
                    lost.Add(new(x, z));
            }
        }
        Assert.Empty(lost);
    }

    [Theory]
    [MemberData(nameof(Offered))]
    public void No_bot_gets_stuck_on_a_map(string map)
    {
        // The seconds of game time that a bot may stay within two metres of one spot.
        const double patience = 15;
        // One tank on each spawn point.
        var match = StartBattle("FreeForAll", map, tanks: 16);
        ((FreeForAll)match.rulesProcessor!).killLimit = 1000;
        // For each bot, the spot where its present rest began and the time of that.
        var resting = new Dictionary<TankManager, (Vector3 At, double Since)>();
        // The key stays down throughout, so the player's tank moves too.
        InputFeed.Press(Key.W);
        for (var second = 0; second < 120; second++)
        {
            GameLoop.StepFor(1);
            foreach (var bot in Bots)
            {
                var at = bot.m_Instance.Position;
                // A vehicle that aims with its hull stands while it fights.
                var isFighting = bot is { m_LandVehicle.AimsWithHull: true, autoFire.seekTarget: true };
                // The rest begins anew if the bot is dead, fights with its hull, is seen for the
                // first time or has moved more than two metres from the spot. A bot that circles
                // within two metres keeps its old time: if it came there at second 40, the test
                // fails at second 55.
                if (!bot.IsAlive || isFighting || !resting.TryGetValue(bot, out var rest) || Vector3.Distance(rest.At, at) > 2)
                    resting[bot] = rest = (at, Clock.GameTime);
                Assert.True(Clock.GameTime - rest.Since < patience, $"{bot.GetName()} doesn't get away from {at}.");
            }
        }
        Assert.Empty(Complaints);
    }

    [Theory]
    [MemberData(nameof(Offered))]
    public void A_battle_on_each_map_has_a_winner(string map)
    {
        // PlayToTheEnd itself fails if nobody has won after 600 seconds. Two kills win here, which
        // keeps the battle short.
        PlayToTheEnd("FreeForAll", seed: 1, target: 2, map);

        Assert.Empty(Complaints);
    }

    /// <summary>Starts a battle in which the player's tank is no obstacle for the paths of others.</summary>
    private void StartEmpty(string map)
    {
        // The bots stay in the match, and they fight unless the caller has added Peace before.
        StartBattle("FreeForAll", map);
        Own.m_Instance.Require<NavigationObstacle>().Enabled = false;
        GameLoop.StepFor(1);
    }
}
