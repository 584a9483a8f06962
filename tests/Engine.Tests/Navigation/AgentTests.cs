using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.Tests.Navigation;

public class AgentTests : World
{
    public AgentTests() => BakeYard();

    [Fact]
    public void An_agent_walks_around_a_wall_and_halts_at_its_destination()
    {
        var agent = Place(new(0, 0, -8));
        agent.Destination = new(0, 0, 8);
        Assert.True(agent.IsPathPending);
        Assert.True(agent.RemainingDistance > 0);
        GameLoop.Step();
        Assert.True(agent.HasPath);
        Assert.Equal(2 * new Vector2(10.4f, 8).Length(), agent.RemainingDistance, 1f);

        GameLoop.StepFor(agent.RemainingDistance / agent.Speed + 1.5);
        Assert.False(agent.HasPath);
        Assert.True(Vector3.Distance(agent.Position, new(0, 0, 8)) < 0.2f, agent.Position.ToString());
        Assert.True(Rotations.Angle(agent.Object.Forward, new(-1, 0, 0.8f)) < 25);
        Assert.Equal(Vector3.Zero, agent.Velocity);
    }

    [Fact]
    public void A_stopped_agent_keeps_its_path_and_a_stopping_distance_is_kept()
    {
        var agent = Place(new(5, 0, -15));
        agent.StoppingDistance = 3;
        agent.Destination = new(5, 0, -5);
        GameLoop.StepFor(0.5);
        agent.IsStopped = true;
        GameLoop.StepFor(1);
        Assert.True(agent.HasPath);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        agent.IsStopped = false;
        GameLoop.StepFor(5);
        Assert.Equal(-8, agent.Position.Z, 0.2f);

        // Soldiers from a pool must not stand still because of their last use.
        agent.IsStopped = true;
        agent.Enabled = false;
        Assert.False(agent.IsStopped);
    }

    [Fact]
    public void Enabling_finds_the_ground_at_once_but_only_close_below()
    {
        var agent = Place(new(0, 9, -8));
        Assert.False(agent.IsOnMesh);
        agent.Destination = new(0, 0, 8);
        GameLoop.StepFor(0.2);
        Assert.Equal(new(0, 9, -8), agent.NextPosition);

        agent.Enabled = false;
        agent.BaseOffset = 9;
        agent.Enabled = true;
        Assert.True(agent.IsOnMesh);
        Assert.Equal(9, agent.NextPosition.Y, 0.01f);
        agent.Enabled = false;
        agent.Position = new(7, 7, 7);
        Assert.Equal(new(7, 7, 7), agent.NextPosition);
    }

    [Fact]
    public void Writing_the_next_position_stops_at_walls_and_teleporting_does_not()
    {
        var agent = Place(new(0, 0, -3));
        agent.MovesObject = false;
        agent.Destination = new(0, 0, 10);
        GameLoop.Step();
        agent.NextPosition = new(0, 0, 3);
        Assert.InRange(agent.NextPosition.Z, -1.1f, -0.5f);
        Assert.Equal(-3, agent.Position.Z);

        Assert.True(agent.Teleport(new(0, 0, 3)));
        GameLoop.StepFor(4);
        Assert.Equal(10, agent.NextPosition.Z, 0.2f);
        Assert.False(agent.Teleport(new(0, 30, 0)));
    }

    [Fact]
    public void A_destination_that_moves_is_followed()
    {
        var agent = Place(new(0, 0, -8));
        for (var t = 0f; t < 12; t += 1 / 60f)
        {
            agent.Destination = new(5 + 5 * MathF.Sin(t), 0, 8);
            GameLoop.Step();
        }
        Assert.True(Vector3.Distance(agent.Position, agent.Destination) < 2.5f, agent.Position.ToString());
    }

    [Fact]
    public void Agents_that_meet_pass_each_other()
    {
        var agents = new List<NavigationAgent>();
        for (var i = 0; i < 8; i++)
        {
            var (x, z) = MathF.SinCos(i * MathF.PI / 4);
            agents.Add(Place(new Vector3(x, 0, z) * 6 + new Vector3(0, 0, -10)));
            agents[i].Destination = new Vector3(-x, 0, -z) * 6 + new Vector3(0, 0, -10);
        }
        var nearest = float.PositiveInfinity;
        for (var frame = 0; frame < 60 * 8; frame++)
        {
            GameLoop.Step();
            for (var i = 1; i < agents.Count; i++)
                nearest = MathF.Min(nearest, agents.Take(i).Min(other => Vector3.Distance(other.Position, agents[i].Position)));
        }
        Assert.All(agents, agent => Assert.False(agent.HasPath));
        Assert.True(nearest > 0.55f, $"two came as near as {nearest}");
    }

    [Fact]
    public void A_parked_tank_is_cut_out_of_the_ground_and_a_moving_one_steered_around()
    {
        var tank = new SceneObject("tank") { Position = new(5, 0, -10) }.Add(new NavigationObstacle { Size = new(3, 2, 5) });
        var path = new NavigationPath();
        GameLoop.StepFor(0.6);
        Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(new(0, 0, -10), new(10, 0, -10), path));
        Assert.True(path.Length > 10.5f);
        Assert.False(NavigationMesh.Current.FindNearest(new(5, 0, -10), 1, out _));

        var agent = Place(new(10, 0, -18));
        agent.Destination = new(10, 0, -4);
        var nearest = float.PositiveInfinity;
        for (var frame = 0; frame < 60 * 5; frame++)
        {
            // The tank comes from the side and crosses the agent's path.
            tank.Position = new(5 + frame / 60f * 1.5f, 0, -10);
            GameLoop.Step();
            nearest = MathF.Min(nearest, Vector3.Distance(tank.Position, agent.Position));
        }
        Assert.True(nearest > 1.5f, $"came as near as {nearest}");
        Assert.False(agent.HasPath);
        // Agents can walk again where the tank was parked.
        Assert.True(NavigationMesh.Current.FindNearest(new(5, 0, -10), 0.1f, out _));
        tank.Enabled = false;
        GameLoop.Step();
        Assert.True(NavigationMesh.Current.FindNearest(tank.Position, 0.1f, out _));
    }

    [Fact]
    public void Walking_agents_repeat_exactly_and_allocate_nothing()
    {
        var first = Run();
        GameLoop.Begin(seed: 1);
        BakeYard();
        Assert.Equal(first, Run());

        static List<Vector3> Run()
        {
            var agents = Enumerable.Range(0, 30).Select(i => Place(new(i - 15, 0, i % 5 - 12))).ToList();
            foreach (var agent in agents)
                agent.Destination = new(-agent.Position.X, 0, 12);
            GameLoop.StepFor(2);
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.StepFor(3);
            Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
            return [.. agents.Select(agent => agent.Position)];
        }
    }

    /// <summary>A yard with a wall across it that leaves ten metres free on the right.</summary>
    private static void BakeYard() => NavigationMesh.Current = new NavigationMesh(
        [NavigationShape.Box(new(0, -1, 0), new(40, 2, 40)), NavigationShape.Box(new(-5, 1, 0), new(30, 3, 0.5f))]);

    private static NavigationAgent Place(Vector3 at) => new SceneObject("agent") { Position = at }.Add<NavigationAgent>();
}
