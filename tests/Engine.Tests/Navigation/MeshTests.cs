/*
 * Bakes small meshes from boxes and compares paths, nearest points and blocked lines with numbers
 * that follow from the geometry. Most tests put shapes on Field, a flat square, and the helpers at
 * the end build its walls, stairs and ramps. A mesh is baked by its constructor; shapes and
 * obstacles that are added or removed later need a call of Update before the mesh is asked again.
 * FindPath writes its result into the path that it is given, so a test has to read one result
 * before it asks for the next.
 */
using Ironvale.Engine.Navigation;

namespace Ironvale.Engine.Tests.Navigation;

public class MeshTests : World
{
    /// <summary>
    /// The top lies at y = 0 and reaches 15 m from the centre in x and z, so walls that end at -15
    /// and 15 leave no way round.
    /// </summary>
    private static readonly NavigationShape Field = NavigationShape.Box(new(0, -1, 0), new(30, 2, 30));
    private readonly NavigationPath path = new();

    [Theory]
    [InlineData(1.5f, 0.4f, PathStatus.Complete)]
    [InlineData(1.5f, 2, PathStatus.Partial)]
    // The mesh has paths for walkers with a radius of 0.4 and 2 m. For 1.5 m it uses those for 2 m, the nearest size.
    [InlineData(1.5f, 1.5f, PathStatus.Partial)]
    [InlineData(6, 2, PathStatus.Complete)]
    public void A_path_leads_through_gaps_that_are_wide_enough(float gap, float radius, PathStatus expected)
    {
        // The gap begins at x = 5. A walker needs twice its radius: 0.8 m fits through 1.5 m, 4 m
        // doesn't, but does fit through 6 m.
        var mesh = new NavigationMesh([Field, Wall(-15, 5), Wall(5 + gap, 15)]);
        Assert.Equal(expected, mesh.FindPath(new(-8, 0, -8), new(-8, 0, 8), path, radius: radius));
        // The shortest way bends at x = 5 + radius, which is 13 + radius across and 8 along from
        // either end. For a radius of 2 that is 2 * 17 = 34, and up to 36 is accepted. A partial
        // path must stop at the wall straight before the goal: its face is at z = -0.2, and 2.7 m
        // leaves room for the radius of 2 and some slack.
        if (expected == PathStatus.Complete)
            Assert.InRange(path.Length, 2 * new Vector2(13 + radius, 8).Length(), 2 * new Vector2(13 + radius, 8).Length() + 2);
        else
            Assert.True(Vector3.Distance(path.Corners[^1], new(-8, 0, -0.2f)) < 2.7f, $"It ends at {path.Corners[^1]}.");
        // The first and last corners are the ends of the path. Those between bend around the end
        // of the wall at x = 5 and may cut into the radius by at most 0.3 m.
        Assert.All(path.Corners.Skip(1).SkipLast(1), corner =>
            Assert.True(Vector3.Distance(corner, new(5, corner.Y, 0)) > radius - 0.3f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_corridor_is_as_wide_in_either_direction(bool isTurned)
    {
        const float gap = 3.6f;
        var way = isTurned ? Vector3.UnitZ : Vector3.UnitX;
        var aside = isTurned ? Vector3.UnitX : Vector3.UnitZ;
        var size = 10 * way + 12 * aside + 3 * Vector3.UnitY;
        // The blocks reach from 1.8 to 13.8 m on either side. The strip of 1.2 m that remains
        // outside is too narrow for both walkers, so only the corridor counts: 3.6 m lets a radius
        // of 1 through, but not one of 2.
        var side = (gap / 2 + 6) * aside;
        var mesh = new NavigationMesh(
            [Field, NavigationShape.Box(side + Vector3.UnitY, size), NavigationShape.Box(Vector3.UnitY - side, size)]);
        Assert.Equal(PathStatus.Complete, mesh.FindPath(-10 * way, 10 * way, path, radius: 1));
        Assert.Equal(PathStatus.Partial, mesh.FindPath(-10 * way, 10 * way, path, radius: 2));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(180)]
    [InlineData(270)]
    public void The_shortest_way_is_found_in_every_direction_and_back(float turned)
    {
        // One wall has two gaps. The right one is nearer to the straight line to the goal, but the way through it is 7 m longer.
        var turn = Rotations.FromEuler(0, turned, 0);
        // The wall at z = -4 has gaps at x from -13 to -9 and from 6 to 9, the one at z = 4 only
        // the left gap. Going right first costs about 37.6 m.
        var mesh = new NavigationMesh(
        [
            Field, Part(-15, -13, -4), Part(-9, 6, -4), Part(9, 15, -4), Part(-15, -13, 4), Part(-9, 15, 4),
        ]);
        var (from, to) = (Turned(0, -10), Turned(0, 10));
        foreach (var (start, end) in new[] { (from, to), (to, from) })
        {
            Assert.Equal(PathStatus.Complete, mesh.FindPath(start, end, path, radius: 0.4f));
            // The way bends at x = -9.4, which is 0.4 m beside the wall's end, and runs straight
            // for 8 m between the walls: 2 * 11.15 + 8 = 30.3 m.
            Assert.Equal(2 * new Vector2(9.4f, 6).Length() + 8, path.Length, 0.5f);
        }

        Vector3 Turned(float x, float z) => Vector3.Transform(new(x, 0, z), turn);

        NavigationShape Part(float left, float right, float z) =>
            NavigationShape.Box(Turned((left + right) / 2, z), new(right - left, 3, 0.4f), turn);
    }

    [Theory]
    [InlineData("a ramp", true)]
    [InlineData("stairs", true)]
    [InlineData("a steep ramp", false)]
    [InlineData("a high edge", false)]
    [InlineData("a low beam over the ramp", false)]
    [InlineData("a bridge over the ramp", true)]
    [InlineData("a carpet just above the ground", true)]
    public void A_platform_is_reached_over(string way, bool reached)
    {
        // The top is at y = 2 and begins at z = 5 over the whole width of the field, so it can be
        // entered only where a shape leads up.
        var platform = NavigationShape.Box(new(0, 1, 10), new(30, 2, 10));
        // The beam's underside is at 3.25, which leaves 1.25 m above the platform's edge, while
        // the bridge, the last case, leaves 2.75 m. The carpet spans the whole field with a slit
        // of 1 cm below it, so the walker has to cross it to get to the ramp.
        NavigationShape[] shapes = way switch
        {
            "a ramp" => [Ramp(30)],
            "stairs" => [.. Enumerable.Range(0, 8).Select(Stair)],
            "a steep ramp" => [Ramp(50)],
            "a high edge" => [],
            "a carpet just above the ground" => [Ramp(30), NavigationShape.Box(new(0, 0.06f, -3), new(30, 0.1f, 2))],
            "a low beam over the ramp" => [Ramp(30), NavigationShape.Box(new(0, 3.5f, 5), new(30, 0.5f, 1))],
            _ => [Ramp(30), NavigationShape.Box(new(0, 5, 5), new(30, 0.5f, 2))],
        };
        var mesh = new NavigationMesh([Field, platform, .. shapes]);
        Assert.Equal(reached, mesh.FindPath(new(0, 0, -10), new(0, 2, 10), path) == PathStatus.Complete);
    }

    [Fact]
    public void A_path_from_the_edge_of_a_bridge_begins_on_it_and_not_below()
    {
        // The deck's top is at y = 3 and it ends at x = 4. The start at x = 3.3 is too near the
        // edge for a radius of 2 and has to be moved about 1.3 m inwards, though there is free
        // ground right below.
        var mesh = new NavigationMesh([Field, NavigationShape.Box(new(0, 2.75f, 0), new(8, 0.5f, 30))]);
        Assert.Equal(PathStatus.Complete, mesh.FindPath(new(3.3f, 3, -8), new(0, 3, 8), path, radius: 2));
        Assert.Equal(3, path.Corners[0].Y, 0.1f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    public void Points_on_a_slope_lie_on_the_slope(float turned)
    {
        var turn = Rotations.FromEuler(0, turned, 0);
        var mesh = new NavigationMesh(
            [NavigationShape.Box(Vector3.Zero, new(30, 2, 30), turn * Rotations.FromEuler(-20, 0, 0))]);
        // The upper face is 1 m from the centre, measured at right angles, so straight above the
        // centre it is at 1 / cos 20° = 1.064. From there it rises by tan 20° = 0.364 per metre of
        // z: at z = 3.33 it is at about 2.28.
        var height = 1 / MathF.Cos(20 * Rotations.ToRadians);
        foreach (var z in new[] { -7.77f, 0, 3.33f })
        {
            var expected = Vector3.Transform(new(1.11f, height + z * MathF.Tan(20 * Rotations.ToRadians), z), turn);
            Assert.True(mesh.FindNearest(expected, 0.5f, out var nearest));
            // Over 0.3 m this slope rises 0.11 m, so heights that were rounded to steps of that
            // width would miss the 2 cm.
            Assert.True(Vector3.Distance(expected, nearest) < 0.02f, $"{nearest} instead of {expected}");
        }
    }

    /// <summary>
    /// Small areas that can't be reached from elsewhere are left out of a mesh, but ground that is
    /// all there is must stay, even at 10 by 10 m.
    /// </summary>
    [Fact]
    public void A_whole_map_is_walkable_however_small() =>
        Assert.True(new NavigationMesh([NavigationShape.Box(new(0, -1, 0), new(10, 2, 10))]).FindNearest(default, 0.1f, out _));

    [Fact]
    public void Nothing_is_found_inside_or_on_top_of_a_house()
    {
        // The house is 8 m square, so its middle is 4 m from the nearest wall and a search of 2 m
        // can't get out. Its roof at y = 4 is a small area without a way up.
        var mesh = new NavigationMesh([Field, NavigationShape.Box(new(0, 2, 0), new(8, 4, 8), Rotations.FromEuler(0, 30, 0))]);
        Assert.False(mesh.FindNearest(new(0, 0, 0), 2, out _));
        Assert.False(mesh.FindNearest(new(0, 4, 0), 2, out _));
        Assert.True(mesh.FindNearest(new(0, 0, 8), 0.1f, out _));
        Assert.True(mesh.IsBlocked(new(0, 0, 8), new(0, 0, -8)));
        // Turned by 30 degrees, the house reaches to x = 5.46, so a line at x = 8 passes it. The
        // next line starts 1.5 m below the ground and must give the same answer.
        Assert.False(mesh.IsBlocked(new(8, 0, 8), new(8, 0, -8)));
        Assert.False(mesh.IsBlocked(new(8, -1.5f, 8), new(8, 0, -8)));
        // There is no ground near the goal, which makes the path Invalid and not Partial.
        Assert.Equal(PathStatus.Invalid, mesh.FindPath(new(0, 0, 8), new(100, 0, 0), path));

        // The mesh leaves out small areas that can't be reached from elsewhere. The ground inside this house is too large for
        // that, so it is left out only because the house is solid.
        mesh = new NavigationMesh([Field, NavigationShape.Box(new(0, 2, 0), new(16, 4, 16))]);
        Assert.False(mesh.FindNearest(new(0, 0, 0), 2, out _));
    }

    [Theory]
    [InlineData("a wall")]
    [InlineData("the edge of a cliff")]
    [InlineData("a parked lorry")]
    public void A_walker_comes_as_near_as_its_radius_to(string what)
    {
        const float cell = 0.3f;
        // All three obstacles have their border at x = 0, so one check fits them. The cliff's top
        // ends there and the ground beyond it lies 8 m lower.
        var cliff = NavigationShape.Box(new(-10.5f, -1, 0), new(21, 2, 30));
        var mesh = new NavigationMesh(what switch
        {
            "a wall" => [Field, NavigationShape.Box(new(5, 1, 0), new(10, 2, 20))],
            "a parked lorry" => [Field],
            _ => [cliff, NavigationShape.Box(new(10, -9, 0), new(20, 2, 30))],
        });
        if (what == "a parked lorry")
        {
            // The lorry is turned by 90 degrees about its upright axis, and its box begins 0.4 m above the ground.
            mesh.Add(ObstacleShape.Of(new(5, 1.4f, 0), new(4, 2, 10), Rotations.FromEuler(0, 90, 0)));
            mesh.Update();
            // The turned lorry covers z from -2 to 2, so this point is free. Without the turn the
            // box would reach z = 5 and cover it.
            Assert.True(mesh.FindNearest(new(5, 0, 4), cell, out _, radius: 0.4f));
        }
        foreach (var radius in new[] { 0.4f, 2 })
        {
            // The search starts nearly at the border, so the nearest point is the one where the
            // walker just fits. It may be off by half a cell: 0.25 to 0.55 m for a radius of 0.4.
            Assert.True(mesh.FindNearest(new(-0.1f, 0, 0), 5, out var nearest, radius));
            Assert.InRange(-nearest.X, radius - cell / 2, radius + cell / 2);
        }
    }

    [Fact]
    public void A_lorry_on_a_bridge_leaves_the_road_below_free()
    {
        // The deck's top is at y = 5, where the lorry stands. Both lines run along x = 0 and
        // differ only in height, so the obstacle must block its own level alone.
        var mesh = new NavigationMesh([Field, NavigationShape.Box(new(0, 4.75f, 0), new(8, 0.5f, 30))]);
        mesh.Add(ObstacleShape.Of(new(0, 6, 0), new(4, 2, 10), Quaternion.Identity));
        mesh.Update();
        Assert.True(mesh.IsBlocked(new(0, 5, -9), new(0, 5, 9)));
        Assert.False(mesh.IsBlocked(new(0, 0, -9), new(0, 0, 9)));
    }

    [Fact]
    public void A_map_can_change_all_match_long()
    {
        var mesh = new NavigationMesh([Field], new NavigationSettings { CellSize = 1, Radii = [0] });
        var posts = Enumerable.Range(0, 100)
            .Select(i => ObstacleShape.Of(new(i % 10 * 3 - 14, 0, i / 10 * 3 - 14), Vector3.One, Quaternion.Identity)).ToList();
        // Even rounds add the 100 posts and odd ones remove them. Round 1199 is the last and
        // removes them, so whatever 600 such pairs left behind would show in the path, whose start
        // is the place of the first post.
        for (var change = 0; change < 1200; change++)
        {
            if (change % 2 == 0)
                posts.ForEach(mesh.Add);
            else
                posts.ForEach(post => mesh.Remove(post));
            mesh.Update();
        }
        Assert.Equal(PathStatus.Complete, mesh.FindPath(new(-14, 0, -14), new(14, 0, 14), path));
    }

    [Fact]
    public void Areas_that_are_left_out_are_walked_around()
    {
        // The water is flat enough to walk over, so at first the path is straight and has only its
        // two ends as corners. The mask without bit 4 forces it around the end at x = 10, which
        // takes about 28 m.
        var water = NavigationShape.Box(new(0, 0, 0), new(20, 0.1f, 4), area: 4);
        var mesh = new NavigationMesh([Field, water]);
        mesh.FindPath(new(0, 0, -8), new(0, 0, 8), path);
        Assert.Equal(2, path.Corners.Count);
        Assert.Equal(PathStatus.Complete, mesh.FindPath(new(0, 0, -8), new(0, 0, 8), path, ~(1 << 4)));
        Assert.InRange(path.Length, 25, 30);
    }

    [Fact]
    public void Baking_again_where_something_changed_gives_the_same_as_baking_all()
    {
        var random = new RandomSource(3);
        var shapes = new List<NavigationShape> { NavigationShape.Box(new(0, -1, 0), new(60, 2, 60)) };
        for (var i = 0; i < 40; i++)
            shapes.Add(NavigationShape.Box(
                Anywhere(), new(random.Between(1, 6), 3, 1), Rotations.FromEuler(0, random.Between(0, 90), 0)));
        var changed = new NavigationMesh(shapes);
        // The copy is made for a radius of 2 before anything is removed. It is never changed
        // itself, only updated, and still has to agree with the fresh mesh at the end.
        var copy = changed.WithoutObstacles(2);
        // GetRange returns a list of its own, so shapes can shrink inside the loop. The ground is
        // at index 0 and stays. Updating after each removal makes twelve small bakes instead of
        // one.
        foreach (var gone in shapes.GetRange(10, 12))
        {
            changed.Remove(gone);
            shapes.Remove(gone);
            changed.Update();
        }
        shapes.Add(NavigationShape.Column(new(5, 0, 5), 3, 4));
        changed.Add(shapes[^1]);
        changed.Update();
        copy.Update();

        var fresh = new NavigationMesh(shapes);
        var freshPath = new NavigationPath();
        foreach (var radius in new[] { 0.4f, 2 })
        {
            for (var i = 0; i < 300; i++)
            {
                var from = Anywhere();
                var to = Anywhere();
                Assert.Equal(
                    fresh.FindNearest(from, 3, out var expected, radius), changed.FindNearest(from, 3, out var found, radius));
                Assert.Equal(expected, found);
                Assert.Equal(
                    fresh.FindPath(from, to, freshPath, radius: radius), changed.FindPath(from, to, path, radius: radius));
                Assert.Equal(freshPath.Length, path.Length, 0.3f);
                // The copy is compared only for the radius that it was made for. This call
                // overwrites path, so the length from the changed mesh had to be checked before.
                if (radius < 2)
                    continue;
                Assert.Equal(freshPath.Status, copy.FindPath(from, to, path));
                Assert.Equal(freshPath.Length, path.Length, 0.3f);
            }
        }

        Vector3 Anywhere() => new(random.Between(-29, 29), 0, random.Between(-29, 29));
    }

    /// <summary>
    /// Step i has its top at 0.25 * i and is 0.5 m deep. The last, i = 7, ends at 1.75 around z =
    /// 5, one more step of 0.25 m below the platform.
    /// </summary>
    private static NavigationShape Stair(int i) =>
        NavigationShape.Box(new(0, 0.125f * i, 1.5f + 0.5f * i), new(4, 0.25f * i, 0.5f));

    private static NavigationShape Wall(float from, float to) =>
        NavigationShape.Box(new((from + to) / 2, 1, 0), new(to - from, 3, 0.4f));

    /// <summary>A ramp that reaches a height of 2 at z = 5.</summary>
    private static NavigationShape Ramp(float degrees)
    {
        // Climbing 2 m takes 2 / sine along the slope, and the other 2 m continue it below the
        // ground, so the foot has no edge. For 30 degrees the length is 6 and the ramp leaves the
        // ground at about z = 1.6.
        var (sine, cosine) = MathF.SinCos(degrees * Rotations.ToRadians);
        var length = 2 / sine + 2;
        // The centre is found from the upper end of the top face: back by half the length along
        // the slope, then down by half the thickness at right angles to it. The 5.05 pushes that
        // end 5 cm into the platform, so no slit is left between them.
        return NavigationShape.Box(
            new Vector3(0, 2, 5.05f) - new Vector3(0, sine, cosine) * length / 2 - new Vector3(0, cosine, -sine) * 0.5f,
            new(4, 1, length),
            Rotations.FromEuler(-degrees, 0, 0));
    }
}
