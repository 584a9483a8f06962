/*
 * Walks navigation agents through a small yard and checks where they end up, how they turn and how
 * near they come to each other and to obstacles. The constructor bakes the yard as the current
 * navigation mesh, `Place` puts agents into it, and the tests then set destinations and step the
 * game loop. Paths, steering and carved holes change as frames pass, so most checks follow some
 * steps. Frames last a sixtieth of a second unless a test passes another length. Thresholds follow
 * from the yard's measures and an agent's clearance of about 0.4 m.
 */
using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.Tests.Navigation;

public class AgentTests : World
{
    /// <summary>
    /// The ground reaches from -20 to 20 in x and z, with its top at y = 0. The wall stands at z =
    /// 0 from x = -20 to 10 and is half a metre thick, so the way from negative to positive z leads
    /// around its end at x = 10.
    /// </summary>
    public AgentTests() => BakeYard();

    [Fact]
    public void An_agent_walks_around_a_wall_and_halts_at_its_destination()
    {
        var agent = Place(new(0, 0, -8));
        agent.Destination = new(0, 0, 8);
        // Setting a destination only asks for a path. It is there after the next step, and until
        // then the remaining distance must already be positive, so that nobody takes the agent for
        // arrived.
        Assert.True(agent.IsPathPending);
        Assert.True(agent.RemainingDistance > 0);
        GameLoop.Step();
        Assert.True(agent.HasPath);
        // The path bends around the wall's end at x = 10 plus 0.4 m of clearance. Each half is the
        // diagonal of 10.4 by 8, about 13.1 m, which makes 26.2 m in all.
        Assert.Equal(2 * new Vector2(10.4f, 8).Length(), agent.RemainingDistance, 1f);

        GameLoop.StepFor(agent.RemainingDistance / agent.Speed + 1.5);
        Assert.False(agent.HasPath);
        Assert.True(Vector3.Distance(agent.Position, new(0, 0, 8)) < 0.2f, agent.Position.ToString());
        // The agent should still face the way it came, from the corner at (10.4, 0) to (0, 8).
        // That direction is (-10.4, 8), or about (-1, 0.8).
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
        // The destination is at z = -5, and the agent comes from -15 and keeps 3 m away, so it
        // halts at -8.
        Assert.Equal(-8, agent.Position.Z, 0.2f);

        // A pool disables soldiers and enables them again for their next use. They must not stay stopped then.
        agent.Destination = new(5, 0, -15);
        GameLoop.StepFor(0.5);
        agent.IsStopped = true;
        agent.Enabled = false;
        // Disabling clears the flag at once, without a step.
        Assert.False(agent.IsStopped);
        // They must not walk on to their old destination either.
        var place = agent.Position;
        agent.Enabled = true;
        GameLoop.StepFor(1);
        Assert.Equal(place.Z, agent.Position.Z, 0.01f);
    }

    [Fact]
    public void An_agent_turns_as_fast_as_it_may()
    {
        var agent = Place(new(5, 0, -5));
        agent.AngularSpeed = 90;
        agent.Destination = new(5, 0, -15);
        GameLoop.StepFor(1);
        // The agent starts out facing +z and must turn right round. At 90 degrees per second it
        // has done about 90 after one second, and after 2.2 seconds the 180 are complete.
        Assert.InRange(Rotations.Angle(agent.Object.Forward, Vector3.UnitZ), 70, 95);
        GameLoop.StepFor(1.2);
        Assert.Equal(180, Rotations.Angle(agent.Object.Forward, Vector3.UnitZ), 1f);
        // The new destination lies to the side. An agent that may not turn its object walks there
        // and leaves the object's direction alone.
        agent.TurnsObject = false;
        agent.Destination = new(15, 0, -15);
        GameLoop.StepFor(1);
        Assert.Equal(180, Rotations.Angle(agent.Object.Forward, Vector3.UnitZ), 1f);
    }

    [Fact]
    public void An_agent_that_was_pushed_back_behind_a_wall_finds_its_way_again()
    {
        // The second wall stands at z = 6 from x = -10 to 20 and leaves its gap on the left. The
        // way to z = 12 is therefore an S, around the right end of one wall and the left end of
        // the other.
        NavigationMesh.Current.Add(NavigationShape.Box(new(5, 1, 6), new(30, 3, 0.5f)));
        var agent = Place(new(0, 0, -8));
        agent.Destination = new(0, 0, 12);
        for (var frame = 0; frame < 60 * 10 && agent.Position.Z < 2; frame++)
            GameLoop.Step();
        Assert.InRange(agent.Position.Z, 2, 5);
        // Writing NextPosition can't cross a wall, so the agent is pushed back in three moves: to
        // the right, through the gap at x = 12, and then behind the first wall. The path that it
        // had no longer starts where it stands.
        foreach (var place in new Vector3[] { new(12, 0, 3), new(12, 0, -3), new(0, 0, -3) })
            agent.NextPosition = place;
        GameLoop.StepFor(20);
        Assert.True(Vector3.Distance(agent.Position, new(0, 0, 12)) < 0.2f, agent.Position.ToString());
    }

    [Fact]
    public void Enabling_finds_the_ground_at_once_but_only_close_below()
    {
        // Nine metres above the ground is too far, so the agent isn't on the mesh and a
        // destination doesn't move it.
        var agent = Place(new(0, 9, -8));
        Assert.False(agent.IsOnMesh);
        agent.Destination = new(0, 0, 8);
        GameLoop.StepFor(0.2);
        Assert.Equal(new(0, 9, -8), agent.NextPosition);

        agent.Enabled = false;
        // The offset says how far the object is above the ground. With 9 the agent's feet are at y
        // = 0, and enabling finds the ground there without a step.
        agent.BaseOffset = 9;
        agent.Enabled = true;
        Assert.True(agent.IsOnMesh);
        Assert.Equal(9, agent.NextPosition.Y, 0.01f);
        agent.Enabled = false;
        agent.Position = new(7, 7, 7);
        // While the agent is disabled, NextPosition simply follows the object.
        Assert.Equal(new(7, 7, 7), agent.NextPosition);
    }

    [Fact]
    public void Writing_the_next_position_stops_at_walls_and_teleporting_does_not()
    {
        var agent = Place(new(0, 0, -3));
        // The agent now walks on its own and leaves its object behind, so NextPosition and
        // Position can differ.
        agent.MovesObject = false;
        agent.Destination = new(0, 0, 10);
        GameLoop.Step();
        agent.NextPosition = new(0, 0, 3);
        // The wall's near face is at z = -0.25, and 0.4 m of clearance puts the agent at about
        // -0.65.
        Assert.InRange(agent.NextPosition.Z, -1.1f, -0.5f);
        Assert.Equal(-3, agent.Position.Z);

        Assert.True(agent.Teleport(new(0, 0, 3)));
        GameLoop.StepFor(4);
        Assert.Equal(10, agent.NextPosition.Z, 0.2f);
        // There is no ground near a height of 30, so teleporting fails.
        Assert.False(agent.Teleport(new(0, 30, 0)));
        agent.MovesObject = true;
        Assert.True(agent.Teleport(new(0, 0, 5)));
        Assert.Equal(5, agent.Position.Z, 0.01f);
    }

    [Fact]
    public void An_agent_that_is_sent_off_the_map_goes_to_its_edge()
    {
        var agent = Place(new(5, 0, -15));
        agent.Destination = new(5, 0, -40);
        GameLoop.StepFor(4);
        // The ground ends at z = -20, and the nearest point to the destination that an agent can
        // reach is just before that edge.
        Assert.InRange(agent.Position.Z, -20, -19);
    }

    [Fact]
    public void An_agent_that_becomes_larger_gets_away_from_the_wall()
    {
        var agent = Place(new(0, 0, -1));
        agent.Radius = 2;
        // No step has run, so setting the radius moves the agent at once. From the wall's face at
        // -0.25 a radius of 2 leads to about -2.25.
        Assert.InRange(agent.NextPosition.Z, -3, -1.9f);
    }

    [Fact]
    public void A_destination_that_moves_is_followed()
    {
        var agent = Place(new(0, 0, -8));
        for (var t = 0f; t < 12; t += 1 / 60f)
        {
            // The destination swings between x = 0 and 10 behind the wall and changes in each
            // frame. The agent must get on with its walk all the same and not begin anew each
            // time.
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
            // The eight stand on a circle with a radius of 6 around (0, -10), and each walks to
            // the opposite point, so all would meet in the middle. The first goes from z = -4 to
            // -16.
            var (x, z) = MathF.SinCos(i * MathF.PI / 4);
            agents.Add(Place(new Vector3(x, 0, z) * 6 + new Vector3(0, 0, -10)));
            agents[i].Destination = new Vector3(-x, 0, -z) * 6 + new Vector3(0, 0, -10);
        }
        var nearest = float.PositiveInfinity;
        for (var frame = 0; frame < 60 * 8; frame++)
        {
            GameLoop.Step();
            // Each pair is measured once per frame, since every agent is compared with those
            // before it in the list.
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
        // An obstacle cuts its hole only after it has stood still for a while, so the mesh needs
        // these steps before it is asked.
        GameLoop.StepFor(0.6);
        Assert.Equal(PathStatus.Complete, NavigationMesh.Current.FindPath(new(0, 0, -10), new(10, 0, -10), path));
        // The straight way is 10 m long and leads through the tank, so a longer path shows the
        // detour around the hole.
        Assert.True(path.Length > 10.5f);
        // The hole reaches at least 1.5 m from the tank's middle, so there is no ground within 1
        // m.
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

        // When the tank turns on the spot, the hole that it cuts into the ground turns too.
        var beside = tank.Position + new Vector3(2.2f, 0, 0);
        // The tank is 3 m wide and 5 m long. The point 2.2 m beside it is free at first, as 1.5 +
        // 0.4 = 1.9. After the turn by 90 degrees the half length of 2.5 m covers it.
        GameLoop.StepFor(0.6);
        Assert.True(NavigationMesh.Current.FindNearest(beside, 0.1f, out _));
        tank.Rotation = Rotations.FromEuler(0, 90, 0);
        GameLoop.StepFor(0.6);
        Assert.False(NavigationMesh.Current.FindNearest(beside, 0.1f, out _));
        tank.Enabled = false;
        // A disabled obstacle gives its ground back within one step, without the wait that carving
        // needs.
        GameLoop.Step();
        Assert.True(NavigationMesh.Current.FindNearest(tank.Position, 0.1f, out _));
    }

    /// <summary>
    /// The drone is above the agent and the pipe below it, so neither is in the way. The last two
    /// rows differ in the agent's radius alone: one with a radius of 2 ignores a box of 0.8, while
    /// one with 0.4 walks around it.
    /// </summary>
    [Theory]
    [InlineData("a hovering drone", 0.4f, 6, 2, false)]
    [InlineData("a buried pipe", 0.4f, -3, 2, false)]
    [InlineData("a soldier before a tank", 2, 0.9f, 0.8f, false)]
    [InlineData("a soldier before a soldier", 0.4f, 0.9f, 0.8f, true)]
    public void An_agent_only_steers_around_what_is_in_its_way(string what, float radius, float height, float size, bool isInWay)
    {
        // Without carving the path stays straight, so any step aside comes from steering. `aside`
        // is the farthest that the agent got from the line z = -10.
        new SceneObject(what) { Position = new(0, height, -10) }.Add(new NavigationObstacle { Size = new(size), Carves = false });
        var agent = Place(new(-6, 0, -10));
        agent.Radius = radius;
        agent.Destination = new(6, 0, -10);
        var aside = 0f;
        for (var frame = 0; frame < 60 * 5; frame++)
        {
            GameLoop.Step();
            aside = MathF.Max(aside, MathF.Abs(agent.Position.Z + 10));
        }
        Assert.Equal(6, agent.Position.X, 0.2f);
        Assert.True(aside > 0.3f == isInWay, $"It went {aside} m aside.");
    }

    [Fact]
    public void An_agent_gets_out_of_the_way_of_a_tank_that_comes_from_behind()
    {
        var tank = new SceneObject("tank") { Position = new(-12, 0, -10) }
            .Add(new NavigationObstacle { Size = new(2), Carves = false });
        var agent = Place(new(-5, 0, -10));
        agent.Destination = new(15, 0, -10);
        var nearest = float.PositiveInfinity;
        for (var frame = 0; frame < 60 * 3; frame++)
        {
            // The tank drives 8 m per second, 24 m in the three seconds, along the agent's own
            // line and from 7 m behind it.
            tank.Position += new Vector3(8 / 60f, 0, 0);
            GameLoop.Step();
            nearest = MathF.Min(nearest, Vector3.Distance(tank.Position, agent.Position));
        }
        // Half the tank's width and the agent's clearance make 1 + 0.4 = 1.4, so anything less
        // would be a collision.
        Assert.True(nearest > 1.4f, $"It came as near as {nearest}.");
    }

    [Fact]
    public void An_agent_that_was_there_before_its_ground_stands_on_it_as_soon_as_it_can()
    {
        // The agent is enabled while there is no ground at all. It must look for some again in a
        // later step, without being enabled anew.
        NavigationMesh.Current = NavigationMesh.Empty;
        var agent = Place(new(5, 0, -15));
        GameLoop.Step();
        Assert.False(agent.IsOnMesh);
        BakeYard();
        GameLoop.Step();
        Assert.True(agent.IsOnMesh);
    }

    [Fact]
    public void Agents_that_appear_within_each_other_step_apart()
    {
        // The integer division gives x = 0, 0 and 0.2. The first two stand on exactly the same
        // spot, where their positions give no direction in which to part.
        var agents = Enumerable.Range(0, 3).Select(i => Place(new(i / 2 * 0.2f, 0, -10))).ToList();
        GameLoop.StepFor(3);
        for (var i = 0; i < 3; i++)
            Assert.InRange(Vector3.Distance(agents[i].Position, agents[(i + 1) % 3].Position), 0.75f, 2);
    }

    [Fact]
    public void An_agent_stands_still_in_a_pause_and_walks_on_after_it()
    {
        new SceneObject("tank") { Position = new(5, 0, -5) }.Add(new NavigationObstacle { Carves = false });
        var agent = Place(new(5, 0, -15));
        agent.Destination = new(5, 0, 8);
        GameLoop.StepFor(0.5);
        var before = agent.Position;
        // The frames go on but last no game time. The velocity must stay finite, although a
        // distance divided by that time would not.
        Clock.TimeScale = 0;
        GameLoop.StepFor(0.5);
        Assert.Equal(before, agent.Position);
        Assert.True(float.IsFinite(agent.Velocity.Length()), $"It moves at {agent.Velocity}.");
        Clock.TimeScale = 1;
        GameLoop.StepFor(10);
        Assert.True(Vector3.Distance(agent.Position, new(5, 0, 8)) < 0.2f, agent.Position.ToString());
    }

    [Fact]
    public void Every_agent_of_a_crowd_finds_its_way_though_all_change_their_minds_all_the_time()
    {
        // Two rows of twenty stand at z = -8 and z = -10, with x from -10 to 9.
        var agents = Enumerable.Range(0, 40).Select(i => Place(new(i % 20 - 10, 0, -8 - i / 20 * 2))).ToList();
        var served = new HashSet<NavigationAgent>();
        for (var frame = 0; frame < 20; frame++)
        {
            // The wall is between the two destinations, so a path to one can't be adjusted to lead to the other.
            foreach (var agent in agents)
                agent.Destination = new(-10, 0, frame % 2 == 0 ? 8 : -15);
            // A slow machine has such long frames.
            GameLoop.Step(0.2);
            served.UnionWith(agents.Where(static agent => agent.HasPath));
        }
        Assert.Equal(agents.Count, served.Count);
    }

    [Fact]
    public void Walking_agents_repeat_exactly_and_allocate_nothing()
    {
        var first = Run();
        // The second run needs a fresh world and a new mesh, since agents left over from the first
        // would stand in the way of the new ones.
        GameLoop.Begin(seed: 1);
        BakeYard();
        Assert.Equal(first, Run());

        static List<Vector3> Run()
        {
            var agents = Enumerable.Range(0, 30).Select(i => Place(new(i - 15, 0, i % 5 - 12))).ToList();
            foreach (var agent in agents)
                agent.Destination = new(-agent.Position.X, 0, 12);
            // The paths are found in these two seconds, before allocations are measured. What is
            // measured afterwards is plain walking.
            GameLoop.StepFor(2);
            // Something left over from another test may run in one of the seconds.
            Assert.Contains(0, Enumerable.Range(0, 3).Select(static _ => AllocateForASecond()).ToList());
            // ToList above makes all three measured seconds run, so both runs walk 2 + 3 = 5
            // seconds. Without it, Contains would stop at the first zero, and the two runs could
            // end at different times and places.
            return [.. agents.Select(agent => agent.Position)];
        }
    }

    private static long AllocateForASecond()
    {
        // The counter covers the current thread alone, so work on other threads doesn't disturb
        // the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.StepFor(1);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>A yard with a wall across it that leaves ten metres free on the right, where x is positive.</summary>
    private static void BakeYard() => NavigationMesh.Current = new NavigationMesh(
        [NavigationShape.Box(new(0, -1, 0), new(40, 2, 40)), NavigationShape.Box(new(-5, 1, 0), new(30, 3, 0.5f))]);

    /// <summary>
    /// The position is set before the agent is added, because an agent looks for its ground when it
    /// is enabled.
    /// </summary>
    private static NavigationAgent Place(Vector3 at) => new SceneObject("agent") { Position = at }.Add<NavigationAgent>();
}
