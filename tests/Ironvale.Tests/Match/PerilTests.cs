/*
 * Plays short battles and checks what the dangers of the maps do to tanks and things: thin ice,
 * crates, mines, a canal, a helicopter's visit and a train. A test starts a battle, moves tanks or
 * pooled objects straight to the dangerous place, steps the game loop by a fixed time or until
 * something happens, and then reads health, score, position or shown text. Where behaviour trees
 * would disturb the scene, a Calm object is made before StartBattle and keeps stopping them.
 * Positions are set by hand, so the order of placing, damaging and stepping matters in each test.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Mines;
using Ironvale.Content.Models;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class PerilTests : MatchTest
{
    [Fact]
    public void Ice_that_is_shot_to_pieces_destroys_the_tank_on_it_for_the_shooter_and_the_hole_freezes_over()
    {
        // Seeding comes before the battle starts, so that what is drawn from the shared source
        // during the start is repeatable too.
        RandomSource.Shared.Seed(3);
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Frostmere");
        // Takes the sheet of ice nearest to a fixed point, so the test doesn't depend on the order
        // in which the scene lists them.
        var ice = Scenes.FindAll<ThinIce>().MinBy(static ice => Vector3.Distance(ice.Position, new Vector3(2, 0, -5)))!;
        var victim = Bots.First();
        victim.m_Instance.Position = ice.Position + Vector3.UnitY * 0.3f;
        // The tank has to stand on the whole ice for two seconds first. Otherwise its later loss
        // could come from the place and not from the broken ice.
        GameLoop.StepFor(2);
        Assert.True(victim.IsAlive);
        Assert.InRange(victim.m_Instance.Position.Y, -0.2f, 0.5f);

        // Three hits of 34 make 102 damage. The tank itself is never hit, so the point for its
        // loss can only come from whoever broke the ice.
        for (var shell = 0; shell < 3; shell++)
            ice.Object.Require<HealthCustom>().TakeDamage(34, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(1.5);
        Assert.False(victim.IsAlive);
        Assert.Equal(1, Own.m_Score);

        // A crate dropped over the open hole must go back to the pool within two seconds, which
        // shows that the hole swallows more than tanks.
        var pool = Pool.Require(GameConsts.PoolName);
        var crate = pool.Take(SupplyCrate.Template, ice.Position + Vector3.UnitY);
        NetServer.Spawn(crate);
        GameLoop.StepFor(2);
        Assert.False(pool.IsTaken(crate));

        InputFeed.Press(Key.Left);
        // With the 1.5 and 2 seconds before, the next tank arrives about 44.5 seconds after the
        // last hit. It survives only if the ice carries again.
        GameLoop.StepFor(41);
        InputFeed.Release(Key.Left);
        var late = Bots.First(static bot => bot.IsAlive);
        late.m_Instance.Position = ice.Position + Vector3.UnitY * 0.3f;
        GameLoop.StepFor(2);
        Assert.True(late.IsAlive);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_crate_breaks_when_a_tank_stands_against_it()
    {
        StartBattle("FreeForAll", tanks: 1);
        var crate = SupplyCrate.Template.Place(Own.m_Instance.Position + Own.m_Instance.Right * 4.5f);
        // A kinematic body isn't moved by forces, so the distance to the tank stays as the test
        // sets it.
        crate.Require<Body>().IsKinematic = true;
        NetServer.Spawn(crate);
        GameLoop.StepFor(0.5);
        Assert.False(crate.Require<PeakupCrate>().hasUsed);
        // At 4.5 to the side the crate stayed whole for half a second. At 2.9 it must break within
        // a tenth of a second.
        crate.Position = Own.m_Instance.Position + Own.m_Instance.Right * 2.9f;
        GameLoop.StepFor(0.1);
        Assert.True(crate.Require<PeakupCrate>().hasUsed);
    }

    [Fact]
    public void A_tank_comes_back_where_no_mine_lies()
    {
        StartBattle("FreeForAll", tanks: 1);
        var points = Scenes.FindAll<SpawnPoint>();
        Assert.True(points.Count > 5);
        // Mines lie one unit beside each spawn point but the first, which leaves points[0] as the
        // only acceptable choice.
        foreach (var point in points.Skip(1))
            MineTemplates.TankMine.Place(point.Position + Vector3.UnitX);
        // Lifts the tank 50 units, so that it can't pass the distance check below by simply
        // staying where it began.
        Own.m_Instance.Position += Vector3.UnitY * 50;
        GameLoop.StepFor(0.1);
        GameManager.Instance!.RespawnTank(Own, enableTank: true, respawnTime: 0);
        GameLoop.StepFor(0.1);
        Assert.InRange(Vector3.Distance(Own.m_Instance.Position, points[0].Position), 0, 3);
    }

    [Fact]
    public void A_tank_is_lost_in_the_lake_even_if_an_ally_broke_the_ice()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("TeamDeathmatch", "Frostmere");
        var ice = Scenes.FindAll<ThinIce>().MinBy(static ice => Vector3.Distance(ice.Position, new Vector3(2, 0, -5)))!;
        var ally = Bots.First(bot => !GameManager.AreEnemies(bot.m_Instance, Own.m_Instance));
        ally.m_Instance.Position = ice.Position + Vector3.UnitY * 0.3f;
        // One blow of 1000 breaks the ice under an ally. The score must stay at 0, although the
        // player's own tank did the damage.
        ice.Object.Require<HealthCustom>().TakeDamage(1000, Own.m_Instance, Weapon.TankShell);
        StepUntil(() => !ally.IsAlive, 3);
        Assert.Equal(0, Own.m_Score);
        Assert.True(Wreck.IsSinking(ally.m_Instance.Position));
        // Only a player who fell through the ice reads the message about it.
        var news = Strings.GetValue("Match.FellThroughIce");
        Assert.False(WindowsManager.ExistToast(news));
        // The hole is still open, so the player's tank falls in as well. Only now may the message
        // exist, which is why its absence was checked before.
        Own.m_Instance.Position = ice.Position + Vector3.UnitY * 0.3f;
        StepUntil(() => !Own.IsAlive, 3);
        Assert.True(WindowsManager.ExistToast(news));
    }

    [Fact]
    public void A_player_below_whose_tank_an_enemy_breaks_the_ice_reads_who_that_was()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Frostmere");
        var ice = Scenes.FindAll<ThinIce>().MinBy(static ice => Vector3.Distance(ice.Position, new Vector3(2, 0, -5)))!;
        var enemy = Bots.First();
        Own.m_Instance.Position = ice.Position + Vector3.UnitY * 0.3f;
        ice.Object.Require<HealthCustom>().TakeDamage(1000, enemy.m_Instance, Weapon.TankShell);
        // Here the one who broke the ice is an enemy, so the message with the enemy's name must
        // appear in place of the general one.
        StepUntil(static () => !Own.IsAlive, 3);
        Assert.True(WindowsManager.ExistToast(Strings.GetValue("Match.IceBrokenBy", enemy.m_PlayerIdentity!.ShownName)));
        Assert.False(WindowsManager.ExistToast(Strings.GetValue("Match.FellThroughIce")));
    }

    [Fact]
    public void A_felled_tree_a_gun_stand_and_a_mine_sink_when_the_ice_breaks_on_which_they_are()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Frostmere");
        var ice = Scenes.FindAll<ThinIce>().MinBy(static ice => Vector3.Distance(ice.Position, new Vector3(2, 0, -5)))!;
        // The height of the collider, more than 2, tells a tree from the smaller things that share
        // this component.
        var tree = Scenes.FindAll<ImpactedEfect>().First(static one => one.Object.Require<BoxCollider>().Size.Y > 2);
        tree.RestAt(ice.Position + Vector3.UnitY, Rotations.FromEuler(90, 0, 0));
        var stand = Pool.Require(GameConsts.PoolName).Take(GunStand.Template, ice.Position + Vector3.UnitX);
        NetServer.Spawn(stand);
        var mine = Pool.Require(GameConsts.PoolName).Take(MineTemplates.TankMine, ice.Position - Vector3.UnitX);
        NetServer.Spawn(mine);
        // Six seconds on whole ice show that the tree, the stand and the mine don't sink or vanish
        // by themselves.
        GameLoop.StepFor(6);
        Assert.InRange(tree.Position.Y, -0.5f, 2);
        Assert.True(stand.ActiveInTree && mine.ActiveInTree);
        var drone = Pool.Require(GameConsts.PoolName).Take(Drones.Scout, ice.Position + Vector3.UnitY * 2);
        NetServer.Spawn(drone);
        ice.Object.Require<HealthCustom>().TakeDamage(1000, Own.m_Instance, Weapon.TankShell);
        // A single step after the break, the drone two units above must still be alive: breaking
        // ice takes only what rests on it.
        GameLoop.Step();
        Assert.True(drone.ActiveInTree && !drone.Require<HealthCustom>().IsDeath());
        GameLoop.StepFor(4);
        Assert.True(tree.Position.Y < -0.7f, $"{tree.Position}");
        // Being destroyed and being switched off both count as gone, since a pooled object may
        // merely be inactive after its removal.
        Assert.False(stand.IsAlive() && stand.ActiveInTree);
        Assert.False(mine.IsAlive() && mine.ActiveInTree);
    }

    [Fact]
    public void An_attack_helicopter_visits_the_map_far_from_all_tanks()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "CopperGulch");
        // With all tanks at -20, -20, a helicopter beyond 5 on either axis is at least 25 units
        // away from them along that axis.
        foreach (var tank in GameManager.s_Tanks)
            tank.m_Instance.Position = new Vector3(-20, tank.m_Instance.Position.Y, -20);
        var visitor = Scenes.FindFirst<Visitor>()!;
        SceneObject? helicopter = null;
        visitor.Spawner.onSpawn.Add(spawned => helicopter = spawned);
        GameLoop.StepFor(1);
        // Nothing may appear in the first second, so the helicopter seen later is the one that
        // Hurry brought forward.
        Assert.Null(helicopter);
        visitor.Hurry();
        StepUntil(() => helicopter is not null, 2);
        Assert.True(helicopter!.Position.X > 5 || helicopter.Position.Z > 5, $"{helicopter.Position}");
        Assert.InRange(helicopter.Require<Heli>().behaviorTree!.Get<float>("Stay"), 55, 60);
    }

    [Fact]
    public void Arrows_lead_a_player_in_the_gorge_up_the_nearest_ramp()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "CopperGulch");
        // Each pair holds a place in the gorge and the top of the ramp expected for it. Heights
        // are 0 because the end of the path is flattened before it is compared, with 3 units of
        // tolerance.
        foreach (var (foot, top) in (ReadOnlySpan<(Vector3, Vector3)>)
            [(new(-31, 0, -51), new(-44, 0, -50)), (new(-19, 0, -17), new(-36, 0, -26)), (new(-6, 0, 9), new(12, 0, 14))])
        {
            Own.m_Instance.Position = GulchLand.Land.On(foot.X, foot.Z) + Vector3.UnitY;
            GameLoop.StepFor(5);
            var end = MissionMark.Approach.Corners[^1];
            Assert.True(Vector3.Distance(end with { Y = 0 }, top) < 3, $"From {foot} to {end}");
        }
        // They don't call the player away from an enemy in the gorge.
        Bots.First().m_Instance.Position = Own.m_Instance.Position + new Vector3(-2, 0, -5);
        GameLoop.StepFor(0.5);
        Assert.Null(Scenes.FindFirst<WayTrail>());
    }

    [Fact]
    public void No_tank_stays_in_a_canal_without_a_way_out()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Emberworks");
        var victim = Bots.First();
        victim.m_Instance.Position = new Vector3(34, 0, 5);
        StepUntil(() => !victim.IsAlive, 3);
        GameLoop.StepFor(3);
        // Exactly one bot may be dead: the victim hasn't come back yet, and no other bot was lost
        // meanwhile.
        Assert.Single(Bots, static bot => !bot.IsAlive);
    }

    [Fact]
    public void The_night_train_stops_for_nothing_and_bursts_a_crate_on_the_rails()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Emberworks");
        var obstacles = new List<Collider>();
        var rails = EmberLand.Railway.Points.Where(static at => MathF.Abs(at.X) < 66);
        foreach (var at in rails)
            Probe.Overlap(at + Vector3.UnitY * 1.2f, 1, 1 << GameLayers.Environment, obstacles, triggers: false);
        Assert.Empty(obstacles);

        var crate = Pool.Require(GameConsts.PoolName).Take(SupplyCrate.Template, EmberLand.Railway.Along(0.5f).At);
        NetServer.Spawn(crate);
        InputFeed.Press(Key.Left);
        // The pattern also holds when m_Crate is null, so a crate whose model is gone counts as
        // burst too.
        StepUntil(() => crate.Require<PeakupCrate>().m_Crate is not { Active: true }, 60);
    }

    [Fact]
    public void Bots_wait_for_the_night_train_and_leave_its_rails_and_whom_it_destroys_reads_its_name()
    {
        new SceneObject("Peace").Add<Calm>();
        StartBattle("FreeForAll", "Emberworks");
        InputFeed.Press(Key.Left);
        var (crossing, heading) = EmberLand.Railway.Along(0.5f);
        // A horizontal direction across the rails. Distances along it are positive on the side
        // where the waiting bot begins and negative beyond the rails.
        var aside = Vector3.Transform(Vector3.UnitX, Rotations.FromEuler(0, heading, 0));
        var bots = Bots.ToList();
        var (waiting, leaving) = (bots[0], bots[1]);
        // The tanks are placed only once a train is about to pass the crossing. Earlier, the
        // waiting bot would have had no reason to stop.
        StepUntil(() => ITraffic.s_All.Exists(train => train.ComesOver(crossing, out _)), 60);
        InputFeed.Release(Key.Left);
        waiting.m_Instance.Position = crossing + aside * 7;
        leaving.m_Instance.Position = EmberLand.Railway.Along(0.55f).At;
        Own.m_Instance.Position = EmberLand.Railway.Along(0.6f).At;
        // With so little health the player is lost at the train's touch, and the leaving bot can
        // survive only by getting off the rails.
        Own.m_Health!.currentHealth = leaving.m_Health!.currentHealth = 10;
        var agent = waiting.m_Instance.Require<NavigationAgent>();
        // The agent has to learn the new position before it gets a destination, or its path would
        // begin at the old place.
        agent.Teleport(waiting.m_Instance.Position);
        agent.Destination = crossing - aside * 7;
        agent.IsStopped = false;

        var nearest = float.PositiveInfinity;
        StepUntil(
            () =>
            {
                // Keeps the closest approach up to the moment the player is run over. It must end
                // between 5 and 8, so a bot that starts at 7 may creep forward but not enter the
                // rails.
                nearest = MathF.Min(nearest, Vector3.Dot(waiting.m_Instance.Position - crossing, aside));
                return !Own.IsAlive;
            },
            10);
        Assert.InRange(nearest, 5, 8);
        GameLoop.StepFor(1);
        Assert.Contains(
            Windows.m_NotificationPanel!.Object.GetAllInTree<Label>(),
            label => label.Text.Contains($"{Own.GetName()} was run over by the slag train"));
        Assert.Equal("Slag train", Scenes.FindFirst<KillerPlate>()?.m_Name.Text);
        // Once the train has passed, the same bot must drive on to the other side, so waiting
        // can't turn into standing still for good.
        StepUntil(() => Vector3.Dot(waiting.m_Instance.Position - crossing, aside) < -2, 20);
        Assert.True(waiting.IsAlive);
        Assert.True(leaving.IsAlive);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Stops the listed behaviour trees in each frame, not just once, so that trees started later
    /// in the battle are stopped as well.
    /// </summary>
    private sealed class Calm : Component
    {
        /// <summary>
        /// The object is made before the battle loads its map and would otherwise be lost with the
        /// old scene.
        /// </summary>
        protected override void OnCreated() => Object.SurviveSceneLoads();

        protected override void OnFrame()
        {
            // Counting down keeps the index valid even if stopping a tree takes it out of the
            // list.
            for (var i = Engine.BehaviourTrees.TreeManager.Trees.Count - 1; i >= 0; i--)
                Engine.BehaviourTrees.TreeManager.Trees[i].Stop();
        }
    }
}
