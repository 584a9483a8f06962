/*
 * Tests the queries of Probe, and the bounds and nearest points of colliders, against positions
 * worked out by hand. The constructor places a row of four things along z before each test. Tests
 * that need other shapes put them far to the side or on layer 9 and mask by that layer, so that
 * the row cannot answer for them. The lists hits and found are shared buffers: each query replaces
 * what the last one left, so results must be read before the next call.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class ProbeTests : PhysicsTest
{
    private readonly List<Hit> hits = [];
    private readonly List<Collider> found = [];

    public ProbeTests()
    {
        // The colliders stand in a row along z: a soldier's limb, a trigger zone, a wall, and a tank on a layer that the
        // usual mask leaves out.
        Block("limb", new Vector3(0, 1, 10), new Vector3(2, 2, 2)).Layer = 16;
        Block("zone", new Vector3(0, 1, 20), new Vector3(2, 2, 2));
        Block("wall", new Vector3(0, 1, 30), new Vector3(2, 2, 2)).Layer = 8;
        // The body is kinematic because there is no floor here, and the tank would fall out of the
        // row in tests that step the world.
        Crate(new Vector3(0, 1, 40), body => body.IsKinematic = true, name: "tank").Object.Layer = 2;
        Find("limb").IsTrigger = true;
        Find("limb").IsLimb = true;
        Find("zone").IsTrigger = true;
    }

    [Theory]
    [InlineData(Layers.Everything, true, "limb zone wall tank")]
    [InlineData(Layers.Everything, false, "wall tank")]
    [InlineData(Probe.UsualLayers, true, "limb zone wall")]
    [InlineData(1 << 8 | 1 << 16, true, "limb wall")]
    [InlineData(1 << 2, false, "tank")]
    [InlineData(1 << 9, true, "")]
    public void Casts_and_overlaps_see_the_layers_of_their_mask_and_triggers_unless_told_otherwise(
        int layers, bool triggers, string seen)
    {
        var nearest = seen.Split(' ')[0];
        // A radius of 0 makes the sphere a plain ray. The direction is three units long on
        // purpose, so the queries must cope with one that is not normalized.
        foreach (var radius in new[] { 0, 0.4f })
        {
            Assert.Equal(nearest.Length > 0, Probe.Sphere(Up, radius, Vector3.UnitZ * 3, 100, layers, out var hit, triggers));
            Assert.Equal(nearest, hit.Collider?.Name ?? "");
            Probe.SphereAll(Up, radius, Vector3.UnitZ * 3, 100, layers, hits, triggers);
            // The names are joined in the order of the list, so this also checks that SphereAll
            // sorts its hits from near to far. The overlap below promises no order, and both sides
            // are sorted there.
            Assert.Equal(seen, string.Join(' ', hits.Select(h => h.Collider.Name)));
        }
        // The sphere reaches from z = 10 to z = 40, just far enough to touch both the limb and the
        // tank at the ends of the row.
        Probe.Overlap(new Vector3(0, 1, 25), 15, layers, found, triggers);
        Assert.Equal(seen.Split(' ').Order(), found.Select(c => c.Name).DefaultIfEmpty("").Order());
    }

    [Theory]
    [InlineData(0, "limb", 9)]
    [InlineData(0.5f, "limb", 8.5f)]
    public void A_hit_tells_point_normal_and_distance(float radius, string name, float distance)
    {
        foreach (var target in new[] { name, "wall" })
        {
            // The near face lies 9 m ahead, since each block is 2 m deep. For the wall the start
            // is z = 20, inside the zone, which the cast must ignore because it begins there.
            var start = new Vector3(0.5f, 1, Find(target).Position.Z - 10);
            Assert.True(Probe.Sphere(start, radius, Vector3.UnitZ, 100, Layers.Everything, out var hit));
            Assert.Equal(target, hit.Collider.Name);
            AssertNear(-Vector3.UnitZ, hit.Normal);
            AssertNear(start + Vector3.UnitZ * 9, hit.Point);
            // Distance is how far the sphere's centre travels, not how far the point is: with a
            // radius of 0.5 it stops at 8.5 while the point stays at 9. A cast 0.1 m shorter must
            // miss.
            Assert.Equal(distance, hit.Distance, 0.01f);
            Assert.False(Probe.Sphere(start, radius, Vector3.UnitZ, distance - 0.1f, Layers.Everything, out _));
        }
    }

    [Theory]
    [InlineData(1.3f, 0.5f, true)]
    [InlineData(-1.3f, 0.5f, true)]
    [InlineData(1.3f, 0.2f, false)]
    [InlineData(-1.3f, 0.2f, false)]
    public void A_thick_ray_meets_what_it_grazes_on_either_side(float x, float radius, bool isHit)
    {
        // The blocks reach 1 m to each side, so the line passes them at 0.3 m: a radius of 0.5
        // touches, 0.2 does not. The tank is only 1 m wide and stays out of reach at 0.8 m.
        Probe.SphereAll(new(x, 1, 0), radius, Vector3.UnitZ, 100, Layers.Everything, hits);
        Assert.Equal(isHit ? "limb zone wall" : "", string.Join(' ', hits.Select(static hit => hit.Collider.Name).Take(3)));
    }

    [Fact]
    public void A_ray_passes_beside_a_triangle()
    {
        var roof = new SceneObject("roof") { Position = new(300, 0, 0), Layer = 9 };
        roof.Add(new MeshCollider { Vertices = [Vector3.Zero, new(0, 0, 4), new(4, 0, 0)], Indices = [0, 1, 2] });
        Steps(1);
        // The triangle covers the points where x + z is at most 4. (3, 3) lies within its bounding
        // square but beyond the slanted edge, so a test of the bounds alone would wrongly hit.
        foreach (var (x, z, isHit) in new[] { (1, 1, true), (3, 3, false), (-1, 1, false), (1, -1, false) })
            Assert.Equal(isHit, Probe.Ray(new(300 + x, 5, z), -Up, 10, 1 << 9, out _));
    }

    [Fact]
    public void A_cast_does_not_see_what_it_starts_in()
    {
        foreach (var start in new[] { "limb", "zone", "wall" })
        {
            Assert.True(Probe.Ray(Find(start).Position, Vector3.UnitZ, 100, Layers.Everything, out var hit));
            // The next thing in the row begins at least 9 m from each start, so a distance of 5 or
            // less would mean the ray met the far face of its own collider.
            Assert.True(
                hit.Distance > 5 && hit.Collider.Name != start, $"From inside the {start} it saw the {hit.Collider.Name}.");
        }
    }

    [Fact]
    public void A_meshed_ground_is_hit_once_from_above_on_its_edges_and_corners_too_and_never_from_below()
    {
        var ground = Ground.Make(100, 5, (x, _) => x / 10);
        ground.Layer = 9;
        // In turn these lie inside a triangle, on an edge between cells, on a corner shared by
        // several triangles, and on the diagonal of a cell. A gap or a double hit would show at
        // the last three.
        foreach (var (x, z) in new[] { (21, 1), (20, 1), (20, 5), (22.5f, 2.5f) })
        {
            Assert.True(
                Probe.Ray(new Vector3(x, 30, z), -Up, float.PositiveInfinity, 1 << 9, out var hit), $"Nothing below {x}, {z}");
            AssertNear(new Vector3(x, x / 10f, z), hit.Point);
            AssertNear(Vector3.Normalize(new Vector3(-0.1f, 1, 0)), hit.Normal);
        }
        // The ground rises 1 in 10 and reaches the ray's height of 1 at x = 10, which is 50 m from
        // the start and again on an edge between cells.
        Probe.SphereAll(new Vector3(-40, 1, 3), 0, Vector3.UnitX, 100, 1 << 9, hits);
        Assert.Equal(50, Assert.Single(hits).Distance, 0.01f);
        Assert.False(Probe.Ray(new Vector3(20, -30, 1), Up, 100, 1 << 9, out _));
        // The foot of the perpendicular is sought, not the point straight below: from (19.9, 3)
        // one goes 0.1 along x and 1 down to (20, 2).
        AssertNear(new Vector3(20, 2, 1), ground.Require<MeshCollider>().NearestPoint(new Vector3(19.9f, 3, 1)));
    }

    [Fact]
    public void A_collider_knows_its_box_and_its_nearest_point_where_its_object_stands_now()
    {
        var thing = new SceneObject("thing")
        {
            Position = new Vector3(5, 0, 0),
            Rotation = Rotations.FromEuler(0, 90, 0),
            LocalScale = new Vector3(2, 1, 1),
        };
        var box = thing.Add(new BoxCollider { Size = new Vector3(3, 2, 1) });
        var capsule = thing.Add(new CapsuleCollider { Axis = Vector3.UnitX, Length = 3, Radius = 0.5f });
        // Scaling makes the box 6 m long in x, and the quarter turn lays that length along z. The
        // capsule's length doubles likewise, but its radius stays 0.5 as y and z are not scaled.
        AssertNear(new Vector3(1, 2, 6), box.Bounds.Size);
        AssertNear(new Vector3(1, 1, 6), capsule.Bounds.Size);
        AssertNear(new Vector3(4.5f, 1, 3), box.NearestPoint(new Vector3(-5, 9, 9)));
        AssertNear(new Vector3(5, 0, 3), capsule.NearestPoint(new Vector3(5, 0, 9)));
        // A point inside the box is its own nearest point.
        AssertNear(new Vector3(5.2f, 0.3f, 1), box.NearestPoint(new Vector3(5.2f, 0.3f, 1)));
        thing.Position = Vector3.Zero;
        // No step runs after the move, so the bounds must come from the object's present position.
        AssertNear(Vector3.Zero, box.Bounds.Centre);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ray_meets_a_turned_box_where_its_face_is_and_passes_its_corner(bool isTrigger)
    {
        var thing = new SceneObject("turned") { Position = new Vector3(300, 0, 0), Layer = 9 };
        thing.Rotation = Rotations.FromEuler(0, 45, 0);
        thing.Add(new BoxCollider { Size = new Vector3(2, 2, 2), IsTrigger = isTrigger });
        Steps(1);
        Assert.True(Probe.Ray(new Vector3(300.5f, 0, -5), Vector3.UnitZ, 10, 1 << 9, out var hit));
        // The turned box has its corner at the square root of 2, about 1.414, before the centre.
        // Half a metre to the side the face has drawn back by as much, to about -0.914.
        AssertNear(new Vector3(300.5f, 0, -(MathF.Sqrt(2) - 0.5f)), hit.Point);
        AssertNear(Vector3.Normalize(new Vector3(1, 0, -1)), hit.Normal);
        // This ray slants away from the corner: x is 1.7 when it passes the centre, and the box
        // ends at 1.414. The two rays below start inside the box and behind it.
        Assert.False(Probe.Ray(new Vector3(301.2f, 0, -5), new Vector3(0.1f, 0, 1), 10, 1 << 9, out _));
        Assert.False(Probe.Ray(new Vector3(300, 0, 0), Vector3.UnitZ, 10, 1 << 9, out _));
        Assert.False(Probe.Ray(new Vector3(300, 0, 5), Vector3.UnitZ, 10, 1 << 9, out _));
    }

    [Theory]
    // A capsule with a radius of 0.5 m and a height of 3 m.
    [InlineData(true, 0.3f, 1, -0.4f)]
    [InlineData(true, 0.3f, 1.2f, -0.3464f)]
    [InlineData(true, 0.3f, 1.45f, null)]
    // A box of 2 m, with 0.5 m cut off its upright edges and 0.4 m off the lower ones.
    [InlineData(false, 0.4f, 0.5f, -1f)]
    [InlineData(false, 0.8f, 0.5f, -0.7f)]
    [InlineData(false, 0.3f, -0.8f, -0.8f)]
    [InlineData(false, 0.9f, -0.9f, -0.3f)]
    public void A_ray_meets_round_and_cut_things_on_their_surface(bool isRound, float x, float y, float? z)
    {
        // The capsule's caps are centred at y = 1 and -1, so at x = 0.3 and y = 1.2 the depth is
        // the root of 0.25 - 0.09 - 0.04, or 0.3464. For the box at x = 0.9 and y = -0.9 the
        // corner cut leaves 1.5 - 0.9 = 0.6, and the ramp, which begins at y = -0.6, takes another
        // 0.3.
        var thing = new SceneObject("thing") { Position = new Vector3(300, 0, 0), Layer = 9 };
        if (isRound)
            thing.Add(new CapsuleCollider { Length = 3, Radius = 0.5f });
        else
            thing.Add(new BoxCollider { Size = new Vector3(2), Corners = 0.5f, Ramps = 0.4f });
        Steps(1);
        var isHit = Probe.Ray(new Vector3(300 + x, y, -5), Vector3.UnitZ, 10, 1 << 9, out var hit);
        Assert.Equal(z is not null, isHit);
        if (z is { } depth)
            Assert.Equal(depth, hit.Point.Z, 0.001f);
    }

    [Theory]
    [InlineData("box", 0.5f)]
    [InlineData("sphere", 1)]
    [InlineData("capsule", 1)]
    [InlineData("mesh", 0.5f)]
    public void A_collider_is_turned_moved_and_scaled_with_its_object(string kind, float height)
    {
        foreach (var isTrigger in new[] { false, true })
        {
            var thing = new SceneObject(kind) { Position = new(300, 0, 0), Rotation = Rotations.FromEuler(0, 90, 0), Layer = 9 };
            thing.LocalScale = new(2, 1, 1);
            Collider collider = kind switch
            {
                "box" => thing.Add(new BoxCollider { Centre = Vector3.UnitX, IsTrigger = isTrigger }),
                "sphere" => thing.Add(new SphereCollider { Centre = Vector3.UnitX, IsTrigger = isTrigger }),
                "capsule" => thing.Add(new CapsuleCollider { Centre = Vector3.UnitX, IsTrigger = isTrigger }),
                _ => thing.Add(new MeshCollider { Vertices = Plate(1), Indices = [0, 2, 1, 1, 2, 3], IsTrigger = isTrigger }),
            };
            Steps(1);
            // The quarter turn sends local x to negative z, so a centre at 1 scaled by 2 lands at
            // z = -2. With the scale back at 1 it lies at -1, which swaps the hit and the miss
            // below.
            Assert.Equal(height, HeightAt(-2)!.Value, 0.01f);
            Assert.Null(HeightAt(-0.9f));
            thing.LocalScale = Vector3.One;
            Steps(1);
            // The tolerance is wide because the kinds differ in height here; what matters is that
            // something is hit.
            Assert.Equal(0.5f, HeightAt(-0.9f)!.Value, 0.6f);
            Assert.Null(HeightAt(-2));
            if (collider is MeshCollider mesh)
            {
                mesh.Vertices = Plate(4);
                Steps(1);
                Assert.Equal(0.5f, HeightAt(-4)!.Value, 0.01f);
                AssertNear(new(300, 0.5f, -4), mesh.Bounds.Centre);
            }
            // The next round builds its thing at the same place and would otherwise meet this one.
            thing.Destroy();
        }

        static float? HeightAt(float z) =>
            Probe.Ray(new(300, 5, z), -Up, 10, 1 << 9, out var hit) ? hit.Point.Y : null;

        static Vector3[] Plate(float x) =>
            [new(x - 0.5f, 0.5f, -0.5f), new(x + 0.5f, 0.5f, -0.5f), new(x - 0.5f, 0.5f, 0.5f), new(x + 0.5f, 0.5f, 0.5f)];
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Of_several_hills_a_ray_meets_the_nearest(int direction)
    {
        Ground.Make(100, 2, (x, _) => 2 * MathF.Sin(x / 3)).Layer = 9;
        var way = Vector3.UnitX * direction;
        // Going towards positive x the ray starts above the ground. The other way it starts at x =
        // 40 inside a hill about 1.39 high, must leave it unseen from below and meet the next one.
        // Hills repeat every 18.8 m, hence the limit of 20.
        var start = new Vector3(-40 * direction, 1, 3);
        Assert.True(Probe.Ray(start, way, 100, 1 << 9, out var nearest));
        Probe.SphereAll(start, 0, way, 100, 1 << 9, hits);
        Assert.Equal(nearest.Distance, Assert.Single(hits).Distance, 0.001f);
        Assert.InRange(nearest.Distance, 0.1f, 20);
    }

    [Fact]
    public void Of_several_zones_a_ray_meets_the_nearest_whichever_was_first()
    {
        // The nearest zone is made second, so neither the first nor the last made can pass for the
        // right answer.
        foreach (var z in new[] { 60, 50, 70 })
            Block($"zone {z}", new Vector3(0, 1, z), Vector3.One).Require<BoxCollider>().IsTrigger = true;
        Assert.True(Probe.Ray(new(0, 1, 45), Vector3.UnitZ, 100, Layers.Everything, out var hit));
        Assert.Equal("zone 50", hit.Collider.Name);
    }

    [Theory]
    [InlineData(20, Layers.Everything, true)]
    [InlineData(30, Layers.Everything, false)]
    [InlineData(30, 1 << 8, false)]
    [InlineData(30, 1 << 2, true)]
    public void Only_solid_things_on_the_given_layers_take_up_room_or_block_the_way(float z, int layers, bool isFree)
    {
        Assert.Equal(isFree, Probe.IsFree(new(0, 1, z), Vector3.One, Quaternion.Identity, layers));
        // The line runs 4 m to either side of z, so it crosses only the thing at z itself. A
        // trigger leaves the way free, and so does a wall outside the mask.
        Assert.Equal(isFree, !Probe.IsBlocked(new(0, 1, z - 4), new(0, 1, z + 4), layers));
    }

    private Collider Find(string name)
    {
        // This overwrites found, so a test must not call it while it still needs an earlier
        // result. The name must exist, since a missing one gives null despite the return type.
        Probe.Overlap(Vector3.Zero, 1000, Layers.Everything, found);
        return found.Find(collider => collider.Name == name)!;
    }

    [Fact]
    public void A_sphere_stops_where_it_first_touches_a_meshed_hill_on_a_face_an_edge_or_a_corner()
    {
        var hill = new SceneObject("hill") { Position = new(50, 2, 0), Rotation = Rotations.FromEuler(0, 30, 0) };
        hill.Add(new MeshCollider
        {
            Vertices = [new(-3, 0, -3), new(3, 0, -3), new(3, 0, 3), new(-3, 0, 3), new(0, 2, 0)],
            Indices = [0, 4, 1, 1, 4, 2, 2, 4, 3, 3, 4, 0],
        });
        Steps(1);
        // The fixed seed repeats the same 300 casts in each run, so a failure can be reproduced.
        var random = new Random(1);
        var met = 0;
        for (var i = 0; i < 300; i++)
        {
            var start = hill.Position + new Vector3(Aside(), 5, Aside());
            var way = Vector3.Normalize(new Vector3(Aside() / 4, -3, Aside() / 4));
            if (!Probe.Sphere(start, 0.5f, way, 20, Layers.Everything, out var hit))
                continue;
            met++;
            var centre = start + way * hit.Distance;
            Assert.Equal(0.5f, Vector3.Distance(centre, hit.Point), 0.01f);
            AssertNear(hit.Normal, (centre - hit.Point) / 0.5f);
            // At the stopping place a slightly smaller sphere must touch nothing and a slightly
            // larger one must touch the hill, which brackets the contact to 0.02 m.
            Probe.Overlap(centre, 0.48f, Layers.Everything, found);
            Assert.Empty(found);
            Probe.Overlap(centre, 0.52f, Layers.Everything, found);
            Assert.Single(found);
        }
        // Casts that miss are skipped above, so without this minimum the test could pass with
        // nothing checked.
        Assert.InRange(met, 100, 300);

        float Aside() => random.NextSingle() * 8 - 4;
    }
}
