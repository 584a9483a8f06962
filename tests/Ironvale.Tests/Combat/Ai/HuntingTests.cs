/*
 * Runs single tasks of the behaviour trees in a small scene and checks what they find, where they
 * lead a unit, or whether they succeed. Most tests place targets with Enemy and walls with Block,
 * then let Send wrap a task in a tree and run it for a tenth of a second. A task that only answers
 * yes or no stands in a Sequence before a Wait of 9 seconds: the tree is still running afterwards
 * only if the answer was yes. Some tests do without a tree and drive a component or helper
 * directly.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat.Ai;

/// <summary>How soldiers and bots find enemies and get to them.</summary>
public class HuntingTests : BattleTest
{
    private readonly SceneObject hunter;

    /// <summary>
    /// The trees below name their tasks in JSON, so the assembly that holds the task types has to
    /// be included before a tree is read.
    /// </summary>
    static HuntingTests() => TreeTypes.Include(typeof(CanSeeEnemy).Assembly);

    public HuntingTests()
    {
        hunter = new SceneObject("hunter") { Layer = GameLayers.Military };
        Serve();
        // The ground's top is at y = 0 and reaches 50 metres from the origin along x and z. Tests
        // rely on that edge.
        NavigationMesh.Current = new NavigationMesh([NavigationShape.Box(new(0, -1, 0), new(100, 2, 100))]);
    }

    [Fact]
    public void A_preferred_enemy_is_seen_before_a_nearer_one_but_not_through_walls_or_when_dead()
    {
        // The view reaches 60 degrees to each side. The terrorist is nearest, but its layer comes
        // second in the list. Of the vehicles, the one at 8.5 metres is dead, and the one at (6,
        // 0, 10), 11.7 metres away, is behind the wall, which stands at the middle of the line to
        // it. That leaves the one at 12 metres, before two at about 17.
        Enemy(GameLayers.Terrorist, 5, aside: 1);
        Enemy(GameLayers.Vehicles, 8, aside: -3).Require<HealthCustom>().StartSelfDestory(0);
        Enemy(GameLayers.Vehicles, 16, aside: -6);
        var seen = Enemy(GameLayers.Vehicles, 12);
        Enemy(GameLayers.Vehicles, 17, aside: -2);
        Enemy(GameLayers.Vehicles, 10, aside: 6);
        Block(new Vector3(3, 0, 5), new Vector3(1, 5, 1));
        var tree = Send(
            """{ "CanSeeEnemy": { "returnedObject": "$Enemy", "fieldOfViewAngle": 120, "PrioritAtck": [["vehicles"], ["terrorist"]] } }""");
        Assert.Equal(seen, tree.Get<SceneObject>("Enemy"));
    }

    [Fact]
    public void SearchEnemy_finds_enemies_on_the_layers_of_both_its_masks()
    {
        hunter.Add<NavigationAgent>();
        var enemy = Enemy(GameLayers.Vehicles, 12);
        // Both masks hold the same layer, so they have to be united bit by bit. Their sum would be
        // the next higher bit, and the enemy would be missed.
        var tree = Send(
            """{ "SearchEnemy": { "returnedObject": "$Enemy", "objectLayerMask": ["vehicles"], "externalLayerMask": "$Mask" } }""",
            1 << GameLayers.Vehicles);
        Assert.Equal(enemy, tree.Get<SceneObject>("Enemy"));
    }

    /// <summary>Zombies look for soldiers who have just fallen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SearchEnemy_finds_the_dead_only_when_their_layer_is_asked_for(bool looks)
    {
        hunter.Add<NavigationAgent>();
        var fallen = Enemy(Layers.Number(GameConsts.DeadLayer), 8);
        fallen.Require<HealthCustom>().StartSelfDestory(0);
        GameLoop.Step();
        var tree = Send(
            """{ "SearchEnemy": { "returnedObject": "$Enemy", "externalLayerMask": "$Mask" } }""",
            looks ? Layers.Mask(GameConsts.DeadLayer) : 0);
        Assert.Equal(looks ? fallen : null, tree.Get<SceneObject>("Enemy"));
    }

    [Fact]
    public void A_pursuer_stops_at_the_surface_of_a_large_target()
    {
        var agent = hunter.Add(new NavigationAgent { StoppingDistance = 0.2f });
        var ship = Enemy(GameLayers.Vehicles, 20, size: new Vector3(4, 3, 12));
        var tree = Send("""{ "KvoPursue": { "target": "$Enemy" } }""", target: ship);
        for (var i = 0; i < 300 && tree.Status == TreeStatus.Running; i++)
            GameLoop.Step();
        // The target is 12 metres long: its middle is at z = 20, and its near end at z = 14.
        Assert.Equal(14, hunter.Position.Z, 0.3f);
        // The pursuit may stop further from the target's middle, but it must leave the agent's own
        // setting as it was.
        Assert.Equal(0.2f, agent.StoppingDistance);
    }

    [Fact]
    public void A_launcher_is_not_hidden_from_its_target_by_itself()
    {
        Arsenal.Place();
        var launcher = Pool.Take(Skirmish.Launcher, Vector3.Zero);
        // This collider spans z = 1.25 to 1.75, across the line from the launcher to the enemy at
        // z = 8. The target counts as in range only if the launcher's own colliders are ignored.
        launcher.Add(new BoxCollider { Centre = new Vector3(0, 2, 1.5f), Size = new Vector3(6, 4, 0.5f) });
        NetServer.Spawn(launcher);
        GameLoop.StepFor(0.1);
        var tree = Send(
            """{ "Sequence": [{ "TargetInRange": "$Enemy" }, { "Wait": 9 }] }""",
            target: Enemy(GameLayers.Vehicles, 8),
            unit: launcher);
        Assert.Equal(TreeStatus.Running, tree.Status);
    }

    [Theory]
    [InlineData(false, 6.9, false)]
    [InlineData(false, 7.2, true)]
    [InlineData(true, 1.4, false)]
    [InlineData(true, 1.6, true)]
    public void A_unit_that_makes_no_way_is_stuck_after_seven_seconds_or_sooner_at_a_wall(bool wall, double seconds, bool isStuck)
    {
        // The wall's near face is 0.7 metres ahead of the hunter. With it the limit lies between
        // 1.4 and 1.6 seconds, without it between 6.9 and 7.2.
        if (wall)
            NavigationMesh.Current = new NavigationMesh(
            [
                NavigationShape.Box(new(0, -1, 0), new(100, 2, 100)),
                NavigationShape.Box(new(0, 1, 1.2f), new(8, 4, 1)),
            ]);
        hunter.Add<NavigationAgent>();
        var watch = new KvoNavMesh();
        watch.OnAwake(hunter);
        watch.OnStart();
        GameLoop.StepFor(seconds);
        Assert.Equal(isStuck, watch.IsArrested());
        // One metre of movement is enough to end the arrest.
        hunter.Position += Vector3.UnitX;
        Assert.False(watch.IsArrested());
    }

    [Theory]
    [InlineData(-10, 5, true)]
    [InlineData(-10, 30, false)]
    [InlineData(-30, 0, false)]
    [InlineData(10, 0, false)]
    public void Bots_lay_mines_only_for_an_enemy_who_is_near_and_behind_them(float ahead, float aside, bool expected)
    {
        // Only the enemy at (5, 0, -10) qualifies, 11 metres away and 27 degrees off straight
        // back. The second is 72 degrees off and 32 metres away, the third is straight behind but
        // 30 metres away, and the last is in front.
        var tree = Send(
            """{ "Sequence": [{ "IsBehind": "$Enemy" }, { "Wait": 9 }] }""", target: Enemy(GameLayers.Vehicles, ahead, aside));
        Assert.Equal(expected, tree.Status == TreeStatus.Running);
    }

    [Theory]
    [InlineData(50, 80, true)]
    [InlineData(80, 50, false)]
    public void A_unit_knows_whether_it_is_weaker_than_its_enemy(float own, float other, bool expected)
    {
        var enemy = Enemy(GameLayers.Vehicles, 10);
        enemy.Require<HealthCustom>().currentHealth = other;
        // The hunter has no HealthCustom, so a unit that has one runs the tree.
        var unit = Enemy(GameLayers.Military, 0);
        unit.Require<HealthCustom>().currentHealth = own;
        var tree = Send("""{ "Sequence": [{ "HealtLessThanEnemy": "$Enemy" }, { "Wait": 9 }] }""", target: enemy, unit: unit);
        Assert.Equal(expected, tree.Status == TreeStatus.Running);
    }

    /// <summary>A gun whose maxCountAmmo is -1 never runs out of ammunition.</summary>
    [Theory]
    [InlineData("HaveAmmo", 5, 1, 10, true)]
    [InlineData("HaveAmmo", 5, 0, 100, false)]
    [InlineData("HaveAmmo", -1, 0, 10, true)]
    [InlineData("HaveHealt", 5, 0, 41, true)]
    [InlineData("HaveHealt", 5, 5, 39, false)]
    public void A_unit_knows_whether_it_can_go_on_fighting(string question, short most, short shots, float health, bool expected)
    {
        Arsenal.Place();
        var unit = Pool.Take(Skirmish.Launcher, Vector3.Zero);
        unit.Add<HealthCustom>();
        NetServer.Spawn(unit);
        GameLoop.StepFor(0.1);
        var gun = unit.Require<Shooting>();
        gun.maxCountAmmo = most;
        gun.Networkm_CurrentCountAmmo = shots;
        unit.Require<HealthCustom>().currentHealth = health;
        // A task without parameters is written as its bare name. The cases show that the two
        // questions are independent: little health doesn't spoil HaveAmmo, nor an empty gun
        // HaveHealt, whose limit lies between 39 and 41.
        var tree = Send($$"""{ "Sequence": ["{{question}}", { "Wait": 9 }] }""", unit: unit);
        Assert.Equal(expected, tree.Status == TreeStatus.Running);
    }

    [Fact]
    public void A_unit_that_takes_cover_ends_where_its_enemy_has_no_line_of_fire()
    {
        hunter.Add(new NavigationAgent { Speed = 10 });
        // The wall is centred on z = -5, with the enemy on the other side at z = 12, so a hunter
        // in cover ends below -5.
        Block(new Vector3(0, 2, -5), new Vector3(30, 4, 1));
        var tree = Send("""{ "TakeCover": { "Enemy": "$Enemy" } }""", target: Enemy(GameLayers.Vehicles, 12));
        for (var i = 0; i < 600 && tree.Status == TreeStatus.Running; i++)
            GameLoop.Step();
        Assert.InRange(hunter.Position.Z, -30, -5);
    }

    [Fact]
    public void A_unit_that_is_sent_to_a_point_goes_there_turns_to_another_and_stops()
    {
        var (way, look) = (hunter.Add<MoveTowards>(), hunter.Add<RotateTowards>());
        way.SetTarget(new Vector3(4, 0, 0), speed: 2, arriveDistance: 0.01f);
        // The point to look at lies far beyond the place to go to, so it is still ahead on
        // arrival. Turning 90 degrees at 60 a second takes 1.5 seconds and the 4 metres take 2, so
        // both are over after 3.
        look.SetTarget(new Vector3(400, 0, 0), speed: 60);
        GameLoop.StepFor(1);
        Assert.Equal(2, hunter.Position.X, 0.1f);
        Assert.Equal(60, Rotations.Angle(Quaternion.Identity, hunter.Rotation), 3f);
        GameLoop.StepFor(2);
        Assert.Equal(4, hunter.Position.X, 0.11f);
        Assert.True(hunter.Forward.X > 0.99f);
        Assert.Equal((false, false), (way.TargetIsSet, look.TargetIsSet));
    }

    [Fact]
    public void A_unit_that_eats_stops_half_a_metre_before_its_meal()
    {
        var agent = hunter.Add<NavigationAgent>();
        Send("""{ "EathePoint": { "target": "$Enemy" } }""", target: new SceneObject("meal") { Position = new Vector3(0, 0, 9) });
        Assert.Equal(8.5f, agent.Destination.Z, 0.1f);
    }

    [Theory]
    [InlineData(51, true)]
    [InlineData(80, false)]
    public void A_unit_beside_the_navigation_mesh_returns_to_it_or_dies_if_that_is_too_far(float right, bool returns)
    {
        // The mesh ends at x = 50, so the unit stands 1 or 30 metres outside it.
        var unit = Enemy(GameLayers.Military, 0, aside: right);
        var agent = unit.Add<NavigationAgent>();
        Send("""{ "SearchEnemy": { "returnedObject": "$Enemy" } }""", unit: unit);
        Assert.Equal((returns, !returns), (agent.IsOnMesh, unit.Require<HealthCustom>().IsDeath()));
    }

    private static SceneObject Enemy(int layer, float ahead, float aside = 0, Vector3? size = null) => Spawn(enemy =>
    {
        enemy.Layer = layer;
        enemy.Add(new BoxCollider { Size = size ?? Vector3.One });
        enemy.Add<HealthCustom>();
        enemy.Add<dummyEntity>();
    }, new Vector3(aside, 0, ahead));

    private static void Block(Vector3 at, Vector3 size) =>
        new SceneObject("wall") { Layer = GameLayers.Environment, Position = at }.Add(new BoxCollider { Size = size });

    /// <summary>
    /// Adds a tree with the one task to the unit, or to the hunter if none is given. The variables
    /// are set before the start, so the task can read them in its first step; without a target,
    /// Enemy starts as null and is left for the task to fill.
    /// </summary>
    private BehaviourTree Send(string task, int mask = 0, SceneObject? target = null, SceneObject? unit = null)
    {
        var tree = (unit ?? hunter).Add(new BehaviourTree
        {
            Asset = TreeAsset.Read("task", $$"""{ "variables": { "Enemy": "object", "Mask": "int" }, "run": {{task}} }"""),
        });
        tree.Set("Mask", mask);
        tree.Set("Enemy", target);
        tree.Start();
        GameLoop.StepFor(0.1);
        return tree;
    }
}
