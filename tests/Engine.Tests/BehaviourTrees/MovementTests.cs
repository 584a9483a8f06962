/*
 * Runs movement tasks of behaviour trees on flat ground and checks where the unit's navigation
 * agent ends up. A test calls Send, which plants a tree with a single movement task, places the
 * unit, starts the tree and hands back the tree and its agent. The test then steps the game loop,
 * may move the enemy or set variables meanwhile, and reads position, destination or status. The
 * constructor builds the enemy and the mesh anew for each test case, because xUnit creates a new
 * instance of the class for it.
 */
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.Tests.BehaviourTrees;

public class MovementTests : TreeWorld
{
    private readonly SceneObject enemy;

    /// <summary>
    /// The ground reaches from -25 to 25 along X and Z, with its surface at height 0, where the
    /// units stand.
    /// </summary>
    public MovementTests()
    {
        enemy = new SceneObject("enemy") { Position = new(10, 0, 0) };
        NavigationMesh.Current = new NavigationMesh([NavigationShape.Box(new(0, -1, 0), new(50, 2, 50))]);
    }

    [Fact]
    public void Seeking_sets_the_agents_speeds_and_ends_with_it_halted_at_the_target()
    {
        var (tree, agent) = Send("""{ "Seek": "$Enemy" }""");
        GameLoop.Step();
        // The JSON gives no speeds, so these are the task's own defaults, written to the agent by
        // its first frame.
        Assert.Equal((10, 120), (agent.Speed, agent.AngularSpeed));
        GameLoop.StepFor(1);
        // The target moves while the agent is under way, so a destination chosen once at the start
        // would end in the wrong place.
        enemy.Position = new(10, 0, 10);
        GameLoop.StepFor(3);
        Assert.Equal((TreeStatus.Inactive, true, false), (tree.Status, agent.IsStopped, agent.HasPath));
        Assert.True(Vector3.Distance(agent.Position, enemy.Position) < 0.5f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void A_pursuer_heads_for_where_the_target_will_be(int framesPerSecond)
    {
        var (_, agent) = Send("""{ "Pursue": { "target": "$Enemy", "speed": 4 } }""");
        for (var frame = 0; frame < framesPerSecond / 2; frame++)
        {
            // The step shrinks as the frame rate grows, so the target moves at 4 units a second in
            // both cases.
            enemy.Position += new Vector3(0, 0, 4f / framesPerSecond);
            GameLoop.Step(1.0 / framesPerSecond);
        }
        // A lead of 2.8 to 3.3 units is 0.7 to 0.8 seconds of the target's motion. A velocity
        // measured per frame instead of per second would give different leads at 30 and 60 frames.
        Assert.InRange(agent.Destination.Z - enemy.Position.Z, 2.8f, 3.3f);
    }

    [Fact]
    public void A_fleeing_agent_finds_the_way_out_of_a_corner()
    {
        // Running straight away from the enemy ends in the corner at (25, 0, 25), about 7 units
        // from it. To get 15 units away, the agent must turn and pass the enemy.
        enemy.Position = new(20, 0, 20);
        var (tree, agent) = Send("""{ "Flee": { "target": "$Enemy", "fledDistance": 15 } }""", new(23, 0, 23));
        GameLoop.StepFor(10);
        Assert.Equal(TreeStatus.Inactive, tree.Status);
        Assert.True(Vector3.Distance(agent.Position, enemy.Position) > 14.5f);
    }

    [Fact]
    public void A_fleeing_agent_runs_one_stretch_before_it_chooses_the_next()
    {
        var (_, agent) = Send("""{ "Flee": { "target": "$Enemy", "fledDistance": 18, "lookAhead": 5 } }""");
        GameLoop.Step();
        // The first stretch leads 5 units away from the enemy at X = 10, to (-5, 0, 0). The
        // enemy's jump must not change that destination under way; the next stretch then leads
        // away from the new place, towards positive Z.
        enemy.Position = new(0, 0, -10);
        GameLoop.StepFor(0.3);
        Assert.InRange(Vector3.Distance(new(-5, 0, 0), agent.Destination), 0, 0.1f);
        GameLoop.StepFor(1);
        Assert.True(agent.Destination.Z > 3, $"It runs on to {agent.Destination}.");
    }

    [Fact]
    public void A_patrol_begins_at_the_nearest_waypoint_rests_at_each_and_comes_round()
    {
        var (tree, agent) = Send("""{ "Patrol": { "waypoints": "$Points", "rest": 2 } }""", new(0, 0, -9));
        GameLoop.Step();
        // Without waypoints the patrol ends in its first frame, so the tree has to be started
        // again once the points are set.
        Assert.Equal(TreeStatus.Inactive, tree.Status);

        Vector3[] points = [new(0, 0, 10), new(10, 0, 0), new(0, 0, -10)];
        tree.Set("Points", points.Select(point => new SceneObject("point") { Position = point }).ToList());
        tree.Start();
        var visited = new List<Vector3>();
        var rested = new float[points.Length];
        for (var frame = 0; frame < 60 * 14; frame++)
        {
            GameLoop.Step();
            foreach (var point in points)
            {
                // A point is noted when it differs from the last one noted, so resting there for
                // many frames counts as one visit.
                if (Vector3.Distance(agent.Position, point) < 0.4f && (visited.Count == 0 || visited[^1] != point))
                    visited.Add(point);
            }
            // The lookup needs a visit, so the agent must not stand still before it reaches its
            // first waypoint.
            if (agent.Velocity == Vector3.Zero)
                rested[points.IndexOf(visited[^1])] += Clock.FrameTime;
        }
        Assert.Equal([points[2], points[0], points[1], points[2]], visited.Take(4));
        Assert.All(rested, static seconds => Assert.True(seconds > 1.5f, $"rested for {seconds} s"));
    }

    [Fact]
    public void A_patrol_in_random_order_rests_once_at_each_waypoint_and_anew_when_it_starts_again()
    {
        var (tree, agent) = Send("""{ "Patrol": { "waypoints": "$Points", "rest": 2, "inRandomOrder": true } }""");
        tree.Set("Points", new List<SceneObject> { new("here"), new("there") { Position = new(4, 0, 0) } });
        tree.Start();
        GameLoop.StepFor(1.5);
        tree.Stop();
        tree.Start();
        // Both halves together last 3 seconds, longer than the rest of 2. The agent is still at
        // the first point because the second start begins the rest anew.
        GameLoop.StepFor(1.5);
        Assert.Equal(0, agent.Position.X, 0.5f);
        var standing = 0f;
        for (var frame = 0; frame < 60 * 20; frame++)
        {
            GameLoop.Step();
            // Any movement sets the count back to 0. Choosing the same waypoint twice in a row
            // would give about 4 seconds of standing and break the limit of 2.2.
            standing = agent.Velocity == Vector3.Zero ? standing + Clock.FrameTime : 0;
            Assert.InRange(standing, 0, 2.2f);
        }
    }

    [Fact]
    public void Wandering_without_turns_leads_straight_on()
    {
        var (_, agent) = Send("""{ "Wander": { "wanderRate": 0 } }""", new(0, 0, -20));
        GameLoop.StepFor(3);
        Assert.InRange(agent.Position.Z, -10, 20);
        Assert.Equal(0, agent.Position.X, 0.1f);
    }

    [Fact]
    public void Wandering_goes_on_at_the_edge_of_the_map()
    {
        // The unit starts 3 units from the edge, so wandering 6 units ahead soon points off the
        // mesh.
        var (tree, agent) = Send("""{ "Wander": { "wanderDistance": 6 } }""", new(0, 0, 22));
        var places = new HashSet<Vector2>();
        for (var second = 0; second < 40; second++)
        {
            GameLoop.StepFor(1);
            // Positions are rounded to cells of 3 by 3 units, so trembling on the spot adds hardly
            // any places.
            places.Add(new(MathF.Round(agent.Position.X / 3), MathF.Round(agent.Position.Z / 3)));
        }
        Assert.Equal(TreeStatus.Running, tree.Status);
        Assert.True(places.Count > 12, $"only {places.Count} places");
    }

    [Fact]
    public void Arrival_and_target_can_be_replaced()
    {
        var (tree, agent) = Send("""{ "Halfway": "$Enemy" }""");
        GameLoop.StepFor(4);
        Assert.Equal(TreeStatus.Inactive, tree.Status);
        Assert.Equal(5, agent.Position.X, 2f);
    }

    private (BehaviourTree Tree, NavigationAgent Agent) Send(string task, Vector3 from = default)
    {
        var tree = Plant($$"""{ "variables": { "Enemy": "object", "Points": "objects" }, "run": {{task}} }""");
        tree.Position = from;
        tree.Set("Enemy", enemy);
        // Starting runs no hook before the next step of the game loop, so the agent added below is
        // there when the task wakes.
        tree.Start();
        return (tree, tree.Object.Add<NavigationAgent>());
    }

    /// <summary>
    /// Trees find this task by its class name, as TreeWorld includes the test assembly. With the
    /// enemy at X = 10 the target is X = 5, and the agent may stop up to 2 units short of it.
    /// </summary>
    public sealed class Halfway : Seek
    {
        protected override Vector3 FindTarget() => base.FindTarget() / 2;

        protected override bool HasArrived() => Agent!.RemainingDistance < 2;
    }
}
