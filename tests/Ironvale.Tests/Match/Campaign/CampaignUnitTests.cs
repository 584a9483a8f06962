/*
 * Checks how enemies, crates, mines, coins and safes behave in the campaign's levels. A test
 * starts a level, often gives the player's tank a huge health so that the level goes on, places
 * the tank where something should happen, and steps the game before it reads the outcome. Enemies
 * and LandedWater are lazy queries over the live game, so they give a new answer at each use and
 * are copied where the test changes what they list. Burst and WaitForWater run the game themselves
 * and return what they saw, while IsSeen only looks through the present camera. Coins are measured
 * as differences in roundCurrency, read before and after.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>The soldiers, vehicles, items and coins of the campaign's levels.</summary>
public class CampaignUnitTests : MatchTest
{
    /// <summary>
    /// Given to searches of the navigation mesh, so that only places with enough room for a vehicle
    /// are found, not those that a soldier alone could reach.
    /// </summary>
    private const float VehicleRadius = 1.8f;

    /// <summary>
    /// Picks units by layer and keeps those that have a health and aren't dead; the health test
    /// applies to both layers. The filter runs again on each enumeration, so a unit drops out as
    /// soon as it dies.
    /// </summary>
    private static IEnumerable<SceneObject> Enemies => GameManager.s_EntityInPlay.Where(static one =>
        one.Layer is GameLayers.Vehicles or GameLayers.Terrorist && one.Get<IHealth>() is { } health && !health.IsDeath());

    /// <summary>The rings of the crates of water that the player can reach.</summary>
    private static IEnumerable<TargetZone> LandedWater =>
        Scenes.FindAll<TargetZone>().Where(static zone => zone.IsPrize && zone.Object.Require<Collider>().Enabled);

    [Fact]
    public void Five_crates_of_water_come_one_after_the_other_and_win_the_level_for_a_player_who_fetches_them()
    {
        // Without fetching, all five crates still arrive but the match isn't over after 130
        // seconds. With fetching, 95 seconds must be enough to end it.
        Assert.Equal((false, 5), WaitForWater(130, fetches: false));
        // The second run starts from the menu like the first one, so the level is left and the
        // lobby awaited before it.
        GameManager.Instance!.HandleEndGame();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal((true, 5), WaitForWater(95, fetches: true));
    }

    [Fact]
    public void A_crate_of_water_lasts_until_the_player_reaches_it_and_then_breaks()
    {
        StartLevel("DRY_WELLS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        StepUntil(static () => LandedWater.Any(), 30);
        var crate = Scenes.FindFirst<PeakupCrate>()!;
        var ring = LandedWater.First().Object;
        // A strong blast right at the crate must neither break it nor move it more than 1 unit
        // from its ring.
        crate.AddExplosionForce(1000, crate.Position, 3);
        GameLoop.StepFor(1);
        Assert.True(crate.m_Crate!.Active);
        Assert.InRange(Vector3.Distance(crate.Position, ring.Position), 0, 1);
        // Four units beside the middle of the ring already count as reaching it, so the tank
        // needn't touch the crate.
        Own.m_Instance.Position = ring.Position + Vector3.UnitX * 4;
        GameLoop.StepFor(0.3);
        Assert.False(ring.IsAlive());
        Assert.False(crate.m_Crate.Active);

        // A new attempt has none of the crates of the last one.
        StepUntil(static () => LandedWater.Any(), 30);
        // Another crate has landed by now, so the empty list at the end shows that a new attempt
        // clears it away.
        var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
        rules.ObjectiveFailed(rules.objectives[0]);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        GameManager.Instance.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        Assert.Empty(Scenes.FindAll<PeakupCrate>());
    }

    [Fact]
    public void Robbers_come_by_helicopter_to_the_crate_of_water()
    {
        StartLevel("DRY_WELLS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        StepUntil(static () => Scenes.FindFirst<TargetZone>() is not null);
        var place = Scenes.FindFirst<TargetZone>()!.Position;
        // The static list can also hold soldiers that aren't active, so only those active in the
        // scene count as having come.
        StepUntil(static () => Soldier.s_Soldiers.Exists(static one => one.Object.ActiveInTree), 20);
        var robber = Soldier.s_Soldiers.Find(static one => one.Object.ActiveInTree)!;
        Assert.InRange(Vector3.Distance(robber.Position, place), 0, 15);
    }

    [Fact]
    public void A_player_who_keeps_firing_at_a_helicopter_with_robbers_shoots_it_down()
    {
        StartLevel("DRY_WELLS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        Own.m_Instance.Position = new Vector3(36, 3, -14);
        GameLoop.StepFor(6);
        var helicopter = Scenes.FindFirst<Heli>()!.Object;
        var isDown = false;
        // The event is recorded instead of asking the helicopter later, so the result doesn't
        // depend on the object still being there.
        helicopter.Require<Health>().onDeath += (_, _) => isDown = true;
        // At most 24 half seconds, which gives the player 12 seconds to shoot the helicopter down.
        for (var half = 0; half < 24 && !isDown; half++)
        {
            GameLoop.StepFor(0.5);
            // The helicopter moves, so its place on the screen is worked out anew before each
            // click. The shot goes through the same input as a player's, and only when the gun can
            // fire.
            var pixel = Camera.Main!.WorldToScreen(GunLaying.AimPointOf(helicopter));
            if (Own.m_Shooting!.canFire)
                InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        }
        Assert.True(isDown);
    }

    /// <summary>
    /// The player waits in a later part of the level without having seen any of its enemies, and they come to the player.
    /// </summary>
    [Theory]
    [InlineData("HARVEST_ROAD", 1)]
    [InlineData("FERRYMAN", 1)]
    [InlineData("RUNAWAY_ORE", 1)]
    [InlineData("RUNAWAY_ORE", 2)]
    [InlineData("NIGHT_TRAIN", 3)]
    [InlineData("THE_WORKS", 2)]
    public void No_enemy_appears_within_the_players_sight(string level, int stage)
    {
        StartLevel(level, seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var area = GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas[stage];
        // The middle of a stage needn't be free, so the tank goes to the nearest place within 10
        // units that has room for it.
        Assert.True(NavigationMesh.Current.FindNearest(area.Position, 10, out var place, VehicleRadius));
        Own.m_Instance.Position = place;
        GameLoop.StepFor(2);
        // The enemies that exist before the stage begins. Filtering with known.Add below lets each
        // later one through just once, in the frame in which it appears, so its position is
        // checked before it can drive into the picture.
        var known = Enemies.ToHashSet();
        area.Object.Active = true;
        var came = new List<SceneObject>();
        for (var frame = 0; frame < 120; frame++)
        {
            GameLoop.Step();
            foreach (var one in Enemies.Where(known.Add))
            {
                Assert.False(IsSeen(one.Position), $"{one.Name} at {one.Position:0}");
                came.Add(one);
            }
        }
        // If nobody had come, the loop above would have passed without checking anything.
        Assert.NotEmpty(came);
        // Proves the other half: at least one newcomer finds the player and gets within 20 units.
        StepUntil(() => came.Exists(one => Vector3.Distance(one.Position, Own.m_Instance.Position) < 20), 30);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void No_guard_or_launcher_stands_in_a_house_and_nothing_covers_mines_and_boxes()
    {
        // Faults are collected over all levels and checked once at the end, so one run names each
        // bad place with its level.
        var stuck = new List<string>();
        foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList.Where(static level => level.enabled).ToArray())
        {
            StartLevel(level.itemId, seed: 1);
            // Inactive spawners are included, since later stages are still switched off at the
            // start. Each child of a spawner is a place: one for a vehicle needs room, one for a
            // launcher must have no roof.
            stuck.AddRange(Scenes.FindAll<NetworkSpawner>(includeInactive: true)
                .Where(static guard => guard is NetworkSpawnVehicle or NetworkSpawnRLaucher)
                .SelectMany(static guard => guard.Object.Children, static (guard, place) => (guard, place.Position))
                .Where(static one => one.guard is NetworkSpawnVehicle ? !HasRoom(one.Position) : HasRoof(one.Position))
                .Select(one => $"{level.itemId} {one.Position:0}"));
            // Looks only at spawners whose prefab is a mine or a usable item. A spawner without
            // children is itself the place, which DefaultIfEmpty provides.
            stuck.AddRange(Scenes.FindAll<NetworkSpawnPrefabAtPoint>(includeInactive: true)
                .Where(static things => things.m_PreFab!.Original is var one
                    && (one.Get<MineActivation>() is not null || one.Get<UsingItemBase>() is not null))
                .SelectMany(static things => things.Object.Children.DefaultIfEmpty(things.Object))
                .Where(static place => IsCovered(place.Position))
                .Select(place => $"{level.itemId} {place.Position:0.0} is covered"));
            GameManager.Instance!.HandleEndGame();
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        }
        Assert.Empty(stuck);

        // The nearest spot with room for a vehicle must lie less than 0.4 from the place, measured
        // on the map. For a place 1 unit from a wall, a radius of 1.8 moves that spot 0.8 away, so
        // the place is reported.
        static bool HasRoom(Vector3 place) => NavigationMesh.Current.FindNearest(place, 5, out var free, VehicleRadius)
            && Vector2.Distance(new(free.X, free.Z), new(place.X, place.Z)) < 0.4f;

        // The ground below a launcher isn't walkable, so the mesh can't tell whether the launcher stands in a house.
        static bool HasRoof(Vector3 place) => Probe.Ray(
            place + 20 * Vector3.UnitY, -Vector3.UnitY, 19, 1 << GameLayers.Environment, out _, triggers: false);

        // Looks from the middle and the edges of a mine towards the camera.
        static bool IsCovered(Vector3 place) =>
            new Vector3[] { default, new(0.7f, 0, 0), new(-0.7f, 0, 0), new(0, 0, 0.7f), new(0, 0, -0.7f) }.Any(aside => Probe.Ray(
                place + aside + 0.3f * Vector3.UnitY, -Camera.Main!.Object.Forward, 60, GameLayers.Obstacles, out _,
                triggers: false));
    }

    /// <summary>The second attempt uses the vehicles of the first one again.</summary>
    [Theory]
    [InlineData("FERRYMAN")]
    [InlineData("RADIO_SILENCE")]
    public void The_mines_of_a_level_go_off_below_the_player_and_by_a_click_from_afar(string level)
    {
        StartLevel(level, seed: 1);
        GameLoop.StepFor(1);
        // Copied, so that the later search still runs over the mines of the beginning, whatever
        // happens to the static list.
        var mines = MineActivation.s_List.ToList();
        var near = mines[0];
        Own.m_Instance.Position = near.Position + new Vector3(-8, 0.5f, 0);
        // The picture comes to rest.
        GameLoop.StepFor(4);
        // The tank has been 8 units away for 4 seconds. That the mine is still whole shows that
        // the click sets it off, and not the tank's presence.
        Assert.False(near.m_Explosion.exploded);
        var pixel = Camera.Main!.WorldToScreen(near.Position);
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        GameLoop.StepFor(2.5);
        Assert.True(near.m_Explosion.exploded);

        // Takes a mine that hasn't gone off, searched from the end of the list, for the second way
        // of setting one off.
        var other = mines.Last(static mine => !mine.m_Explosion.exploded);
        Own.m_Instance.Position = other.Position;
        GameLoop.StepFor(0.2);
        Assert.True(other.m_Explosion.exploded);
        Assert.True(Own.m_Health!.currentHealth < Own.m_Health.startingHealth);
    }

    [Fact]
    public void The_doctors_lorry_waits_until_its_way_is_clear_and_does_not_turn_onto_the_ice_for_a_parked_player()
    {
        StartLevel("THIN_ICE", seed: 1);
        var lorry = Scenes.FindAll<LandVehicle>().Single(static one => one.m_VehicleType == VehicleType.Transport).Object;
        var health = lorry.Require<HealthCustom>();
        // The chained assignment gives both the player and the lorry a million points, so that no
        // fight can end the level before the drive is over.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = health.startingHealth = health.currentHealth = 1e6f;
        Own.m_Instance.Position = new Vector3(8, 1, -44);
        // An armoured car stands beside the road at x = -4.
        StepUntil(() => lorry.Position.X < 10, 20);
        // The lorry drives towards smaller x. During 10 more seconds it has to stay at -3 or
        // above, short of the armoured car.
        GameLoop.StepFor(10);
        Assert.InRange(lorry.Position.X, -3, 10);

        // Clears the way. The list is copied first, because destroyed units drop out of Enemies
        // while the loop is running.
        foreach (var enemy in Enemies.ToList())
            enemy.Require<HealthCustom>().TakeDamage(1e7f, Own.m_Instance, Weapon.TankShell);
        Own.m_Instance.Position = new Vector3(-16, 1, -42);
        StepUntil(() => lorry.Position.Z > -24, 60);
        // Between the houses and the lake, the parked tank leaves little room.
        Own.m_Instance.SetPose(new Vector3(-35.5f, 1, -4), Rotations.FromEuler(0, 90, 0));
        // Ends as soon as the lorry is past the narrow place at z = 12, or after 25 seconds. Its
        // position is checked each second, so a short detour over the lake is noticed too.
        for (var second = 0; second < 25 && lorry.Position.Z < 12; second++)
        {
            GameLoop.StepFor(1);
            Assert.True(LandShape.OutsideOf(FrostLand.Lake, new(lorry.Position.X, lorry.Position.Z)) > 0);
        }
        // It needs no escort any more, and gets home even if the player waits on one of the points of its way.
        Own.m_Instance.SetPose(new Vector3(-20, 1, 38), Rotations.FromEuler(0, 20, 0));
        StepUntil(() => lorry.Position.Z > 47, 14);
        // Once the lorry is gone, others look for a way around the parked tank again.
        lorry.Active = false;
        Assert.True(Own.m_Instance.Require<NavigationObstacle>().Carves);
    }

    [Fact]
    public void The_coins_of_a_looter_fly_to_the_player_and_not_to_the_next_looter()
    {
        StartLevel("PAYDAY", seed: 1);
        StepUntil(static () => Enemies.Count(static one => one.Get<CoinCollector>() is not null) > 1, 20);
        // Fixed in an array, because the lazy query would no longer list the first looter once it
        // is destroyed.
        SceneObject[] looters = [.. Enemies.Where(static one => one.Get<CoinCollector>() is not null)];
        var before = PlayerDataManager.Instance!.roundCurrency;
        // The coins only have to fly if the player is far away, so the distance is checked before
        // the kill.
        Assert.True(Vector3.Distance(Own.m_Instance.Position, looters[0].Position) > 20);
        // The second looter stands 3 units from the coins and the player more than 20, so
        // collecting by mere nearness would give them to the looter.
        looters[1].Position = looters[0].Position + new Vector3(3, 0, 0);
        looters[0].Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(3);
        Assert.InRange(PlayerDataManager.Instance.roundCurrency - before, 30, 40);
    }

    [Fact]
    public void A_weak_guard_begins_each_attempt_with_a_full_health_bar()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var guard = Enemies.First();
            var health = guard.Require<HealthCustom>();
            var usual = TankLibrary.GetTankDataForId(guard.Require<LandVehicle>().vehicleID).health;
            // Both numbers are half the usual health, so the bar is full. With a usual health of
            // 100, each attempt gives 50 of 50. If the halving were applied again to a guard used
            // twice, the second attempt would show 25.
            Assert.Equal((usual / 2, usual / 2), (health.currentHealth, health.startingHealth));
            var rules = (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;
            rules.ObjectiveFailed(rules.objectives[0]);
            StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
            GameManager.Instance.HandlePlayAgain();
            StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        }
    }

    /// <summary>The guard sees the nearer player, but not the one farther away.</summary>
    [Theory]
    [InlineData(36, 32, 2)]
    [InlineData(38, 50, 4)]
    public void A_guard_that_is_hit_leaves_its_place_fires_back_and_returns(float x, float z, float leastWay)
    {
        StartLevel("THE_WORKS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var guard = Enemies.MinBy(static one => Vector3.Distance(one.Position, new Vector3(22, 1, 20)))!;
        var post = guard.Position;
        Own.m_Instance.Position = new Vector3(x, 1.5f, z);
        GameLoop.StepFor(3);
        // The guard must not move merely because the player is there, so that leaving its post
        // later is an answer to the hits.
        Assert.Equal(0, Vector3.Distance(guard.Position, post), 0.5f);

        // Only the shot counts, since most shots at a beginner miss.
        var start = Clock.GameTime;
        var gun = guard.Require<Shooting>();
        var way = 0f;
        // Goes on while either the answering shot or the needed distance is missing, for 30
        // seconds at most. The guard is hit for a single point every other second, which provokes
        // it without destroying it.
        for (var second = 0; second < 30 && (gun.FiredAt < start || way < leastWay); second++)
        {
            if (second % 2 == 0)
                guard.Require<HealthCustom>().TakeDamage(1, Own.m_Instance, Weapon.TankShell);
            GameLoop.StepFor(1);
            // The largest distance is kept, since the guard may already be on its way back when
            // the loop ends.
            way = MathF.Max(way, Vector3.Distance(guard.Position, post));
        }
        Assert.True(gun.FiredAt >= start);
        Assert.InRange(way, leastWay, 25);

        // With the player far away, the guard has 20 seconds to come back to within 3 units of its
        // post.
        Own.m_Instance.Position = new Vector3(54, 1.5f, 56);
        StepUntil(() => Vector3.Distance(guard.Position, post) < 3, 20);
    }

    [Theory]
    [InlineData("FIRST_LIGHT", "Badger")]
    [InlineData("HARVEST_ROAD", "Soldier")]
    [InlineData("RADIO_SILENCE", "Gun post")]
    public void A_destroyed_player_reads_what_kind_of_enemy_did_it(string level, string kind)
    {
        StartLevel(level, seed: 1);
        // The gun post is found by its launcher component, the other kinds as the first living
        // enemy.
        var killer = kind == "Gun post" ? Scenes.FindFirst<RLauncher>()!.Object : Enemies.First();
        Own.m_Health!.SetShieldLevel(0);
        // The same weapon is used in each case, so the name on the plate can only come from the
        // killer that is passed here.
        Own.m_Health.TakeDamage(1e6f, killer, Weapon.Dot30MachineGun);
        GameLoop.StepFor(1);
        var plate = Scenes.FindFirst<KillerPlate>()!;
        Assert.Equal((kind, false), (plate.m_Name.Text, plate.m_Rank.Object.Active));
    }

    [Fact]
    public void Guards_leave_boxes_to_the_player()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        var guard = Enemies.First();
        var health = guard.Require<HealthCustom>();
        var before = health.currentHealth;
        var box = PutBox(guard.Position);
        GameLoop.StepFor(0.5);
        // Both halves matter: the guard's health is unchanged, and the box is still unused
        // although it lay right at the guard.
        Assert.Equal((before, false), (health.currentHealth, box.hasUsed));
        Own.m_Health!.currentHealth = 50;
        box = PutBox(Own.m_Instance.Position);
        GameLoop.StepFor(0.5);
        // From 50 points, the box brings the player to 90, so it is worth 40.
        Assert.Equal((90, true), (Own.m_Health.currentHealth, box.hasUsed));

        // The box comes from the pool and is then announced through the server, so that it takes
        // part in the match like one placed by the level.
        static PeakupAmmoBox PutBox(Vector3 at)
        {
            var box = Pool.Require(Util.k_Pool).Take(PickupTemplates.Ammunition, at);
            NetServer.Spawn(box);
            return box.Require<PeakupAmmoBox>();
        }
    }

    [Fact]
    public void A_box_costs_the_star_for_picking_up_nothing_and_a_crate_does_not()
    {
        StartLevel("NIGHT_TRAIN", seed: 1);
        new SceneObject("Peace").Add<Peace>();
        var star = ((SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!).objectives.OfType<NoPowerUp>().Single();
        var boxes = Scenes.FindAll<PeakupObject>();
        // Shortens the time between drops before the spawner is activated.
        CrateSpawner.Instance!.m_dropInterval = 8;
        CrateSpawner.Instance.ActivateSpawner();
        var fallen = new List<PeakupCrate>();
        // The condition stores the crates it finds as well as counting them. It accepts only those
        // without a prefab to leave behind, and only below a height of 1, when they have come
        // down.
        StepUntil(() => (fallen = Scenes.FindAll<PeakupCrate>().FindAll(
            static crate => crate.m_prefabOnCrateDestroy is null && crate.Position.Y < 1)).Count > 0, 20);
        Own.m_Instance.Position = fallen[0].Position;
        GameLoop.StepFor(3);
        Assert.True(fallen[0].hasUsed);
        // The number of boxes must not change, or the star could have been lost through a box
        // picked up on the way instead of the crate.
        Assert.Equal(boxes.Count, Scenes.FindAll<PeakupObject>().Count);
        Assert.Equal(LockState.NewlyUnlocked, star.lockState);

        Own.m_Instance.Position = boxes[0].Position;
        GameLoop.StepFor(0.5);
        Assert.Equal(LockState.Locked, star.lockState);
    }

    /// <summary>In this level, each item that the player takes costs a star.</summary>
    [Fact]
    public void No_item_lies_in_a_street_where_a_player_can_hardly_drive_past_it()
    {
        const float room = 7.5f;
        StartLevel("NIGHT_TRAIN", seed: 1);
        var items = Scenes.FindAll<PeakupObject>().ConvertAll(static item => item.Position);
        Assert.NotEmpty(items);
        Assert.All(items, static item =>
        {
            // Twelve directions from 0 to 165 degrees, each tested with its opposite, cover the
            // full circle. An item fails if walls stand within 7.5 units on both sides of one
            // line, for example at 30 and 210 degrees; a wall on one side alone is allowed.
            for (var turn = 0; turn < 180; turn += 15)
                Assert.False(IsWalled(item, turn) && IsWalled(item, turn + 180), $"The item at {item:0} lies in a narrow street.");
        });

        static bool IsWalled(Vector3 item, float turn) => Probe.Ray(
            item + Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, turn, 0)), room,
            1 << GameLayers.Environment, out _, triggers: false);
    }

    [Fact]
    public void Looters_take_the_coins_that_they_reach_before_the_player()
    {
        StartLevel("PAYDAY", seed: 1);
        StepUntil(static () => Enemies.Any(IsLooter), 20);
        // The heap falls right at a looter. Burst lets 8 seconds pass and returns what still lies
        // there, so an empty list means that the coins were collected.
        var coins = Burst(CoinShower.Heap, Enemies.First(IsLooter).Position);
        Assert.Empty(coins);
        // Shows that the coins didn't simply go to the player.
        Assert.Equal(0, PlayerDataManager.Instance!.roundCurrency);

        static bool IsLooter(SceneObject unit) => unit.Get<CoinCollector>() is not null;
    }

    [Fact]
    public void Arrows_show_the_coins_of_a_safe_until_they_are_taken_and_a_full_safe_that_the_looters_leave_alone()
    {
        const float reach = 9;
        StartLevel("PAYDAY", seed: 1);
        Own.m_Health!.ScaleHealthTo(1e6f);
        // Two marks without targets are expected: one for the coins of an opened safe and one for
        // a safe that is still full.
        StepUntil(static () => MissionMark.s_List.Count(IsAtPlace) == 2);
        var coins = MissionMark.s_List.Find(static mark => IsAtPlace(mark) && !IsAtFullSafe(mark))!;
        var safe = MissionMark.s_List.Find(IsAtFullSafe)!;
        var place = coins.Position;
        // Waits for the coins to appear before waiting for them to be gone; otherwise the second
        // wait could succeed before any had fallen.
        StepUntil(() => CoinParty.FindCoin(place, reach) is not null);
        StepUntil(() => CoinParty.FindCoin(place, reach) is null, 40);
        GameLoop.StepFor(2);
        Assert.False(coins.IsAlive());
        // Once more than one safe has burst, the marked one has to be still whole, which shows
        // that it isn't among those the looters open.
        StepUntil(static () => Scenes.FindAll<SafeShell>().Count(static shell => shell.BurstAt is not null) > 1, 30);
        Assert.True(safe.IsAlive() && IsAtFullSafe(safe));

        // The other arrows mark looters.
        static bool IsAtPlace(MissionMark mark) => mark.Targets.Count == 0;

        // Mark and safe aren't linked here, so they are matched by place, within 0.1. A safe
        // without a time of bursting counts as full.
        static bool IsAtFullSafe(MissionMark mark) => Scenes.FindAll<SafeShell>().Exists(shell =>
            shell.BurstAt is null && Vector3.Distance(shell.Position, mark.Position) < 0.1f);
    }

    [Fact]
    public void A_shot_opens_a_safe_for_the_player_and_it_is_full_again_in_the_next_attempt()
    {
        StartLevel("PAYDAY", seed: 1);
        var safe = Scenes.FindAll<SafeShell>()[^1];
        for (var attempt = 0; attempt < 2; attempt++)
        {
            GameLoop.StepFor(4);
            // The two hits run from left to right: the first has to bring coins and the second
            // none, since the safe is already empty.
            Assert.Equal((true, false), (Hit(safe), Hit(safe)));
            // Starting the round again has to refill the safe, or the first hit of the next pass
            // would bring nothing.
            GameManager.Instance!.rulesProcessor!.StartRound();
        }
        // The player is far away from this safe.
        GameLoop.StepFor(4);
        // The earlier hits may have earned coins too, so only the gain from this last one is
        // measured.
        var coins = PlayerDataManager.Instance!.roundCurrency;
        Hit(safe);
        GameLoop.StepFor(3);
        Assert.Equal(coins + 20, PlayerDataManager.Instance.roundCurrency);

        // Returns whether new coins come out.
        static bool Hit(SafeShell safe)
        {
            // Inactive showers stay in the list, so only active ones are counted, before and after
            // the hit.
            var before = CoinParty.s_List.Count(static shower => shower.Object.ActiveInTree);
            var shell = Pool.Require(Util.k_Pool).Take(Projectiles.Bullet, safe.Position + Vector3.UnitY).Require<Explosion>();
            shell.ApplyHit(safe.Object.Get<Collider>(), MaterialEfect.Metal);
            GameLoop.StepFor(0.5);
            return CoinParty.s_List.Count(static shower => shower.Object.ActiveInTree) > before;
        }
    }

    [Fact]
    public void Crates_hold_coins_where_the_looters_want_them()
    {
        StartLevel("PAYDAY", seed: 1);
        GameLoop.StepFor(4);
        var coins = PlayerDataManager.Instance!.roundCurrency;
        // Chosen by the template they were made from, since other objects can drop coins at their
        // end as well.
        var crates = Scenes.FindAll<CoinsOnDead>().First(static one => one.Object.Template == Cover.CoinCrates);
        crates.Object.Require<HealthCustom>().TakeDamage(1000, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(3);
        Assert.Equal(coins + 10, PlayerDataManager.Instance.roundCurrency);
    }

    [Fact]
    public void The_advice_to_shoot_a_safe_open_disappears_once_it_is_open()
    {
        // Forgets that the advice was read in an earlier run, and does so before the level starts,
        // so that it can be shown again.
        Preferences.Delete("Read-Geral.ShootSafe");
        StartLevel("PAYDAY", seed: 1);
        GameLoop.StepFor(4);
        // A safe's own place isn't free, so the tank goes to the nearest spot within 9 units where
        // a vehicle has room.
        NavigationMesh.Current.FindNearest(Scenes.FindAll<SafeShell>()[0].Position, 9, out var near, VehicleRadius);
        Own.m_Instance.Position = near;
        StepUntil(IsAdvised, 5);
        // Opens all safes and not just the near one, so that no other closed safe can keep the
        // advice on the screen.
        Scenes.FindAll<SafeShell>().ForEach(static shell => shell.AddExplosionForce(1, shell.Position, 1));
        GameLoop.StepFor(0.5);
        Assert.False(IsAdvised());

        static bool IsAdvised() =>
            Scenes.FindAll<TankAdvice>().Exists(static advice => advice.m_Text.Text == Strings.GetValue("Geral.ShootSafe"));
    }

    /// <summary>The places are beside the canal, in the street, and at the edge of the map.</summary>
    [Theory]
    [InlineData(36, 20)]
    [InlineData(18, 26)]
    [InlineData(-57, 22)]
    public void Coins_come_to_rest_where_a_vehicle_reaches_them(float x, float z)
    {
        StartLevel("NIGHT_TRAIN", seed: 1);
        Assert.True(NavigationMesh.Current.FindNearest(new Vector3(x, 1, z), 5, out var place, VehicleRadius));
        var coins = Burst(CoinShower.Template, place);
        // Needed because the check of each coin passes on an empty list.
        Assert.NotEmpty(coins);
        Assert.All(coins, static coin => Assert.True(
            NavigationMesh.Current.FindNearest(coin, 2.4f, out _, VehicleRadius), $"Nobody gets to {coin:0.0}."));
    }

    /// <summary>Drops coins and returns the places of those that still lie there after some seconds.</summary>
    private static List<Vector3> Burst(Template what, Vector3 at)
    {
        CoinParty.Burst(what, at, Quaternion.Identity, 20);
        GameLoop.StepFor(8);
        // Flattens the particles of the active showers into positions. Particles at a height of
        // -100 or less don't count as lying there.
        return
        [
            .. CoinParty.s_List.Where(static shower => shower.Object.ActiveInTree)
                .SelectMany(static shower => shower.m_coinSystem.Particles.ToArray())
                .Select(static coin => coin.Position)
                .Where(static coin => coin.Y > -100),
        ];
    }

    /// <summary>
    /// A place is seen if two things hold: the point 1 unit above it falls inside the picture, and
    /// a ray from 2 units above it back towards the camera meets no building or ground within 60
    /// units. In a picture 1920 pixels wide, a point at x = 2000 isn't seen.
    /// </summary>
    private static bool IsSeen(Vector3 place)
    {
        var camera = Camera.Main!;
        var at = camera.WorldToScreen(place + Vector3.UnitY);
        return at.X > 0 && at.Y > 0 && at.X < camera.PixelWidth && at.Y < camera.PixelHeight
            && !Probe.Ray(
                place + Vector3.UnitY * 2, -camera.Object.Forward, 60, 1 << GameLayers.Environment | 1 << GameLayers.Ground,
                out _, triggers: false);
    }

    /// <summary>
    /// Plays up to the given number of seconds or until the match is over. Returns whether it was
    /// over by then and how many different crates landed. With fetches, the tank is put onto each
    /// new crate.
    /// </summary>
    private (bool IsWon, int Crates) WaitForWater(int seconds, bool fetches)
    {
        StartLevel("DRY_WELLS", seed: 1);
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        var crates = new HashSet<TargetZone>();
        for (var second = 0; second < seconds && !GameManager.Instance!.rulesProcessor!.MatchOver; second++)
        {
            GameLoop.StepFor(1);
            // Add returns true only for a crate not met before, so each one is counted and fetched
            // once, even if it lies there for many seconds.
            foreach (var crate in LandedWater.Where(crates.Add))
            {
                if (fetches)
                    Own.m_Instance.Position = crate.Position;
            }
        }
        return (GameManager.Instance!.rulesProcessor!.MatchOver, crates.Count);
    }
}
