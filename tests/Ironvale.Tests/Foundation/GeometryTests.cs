/*
 * Compares the geometry helpers with results worked out by hand: ballistic flight, signed angles,
 * flat shapes, rounding, axes, bytes and boxes. Most cases sit on a boundary, such as a corner, a
 * tie or a negative index, because that is where callers depend on the exact rule. Results of
 * longer calculations are compared to three decimals, and simple ones exactly.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Foundation;

public class GeometryTests : GameTest
{
    /// <summary>
    /// At 45 degrees the speed splits evenly, so the square root of 200 gives 10 metres per second
    /// ahead and 10 upwards.
    /// </summary>
    private const float HalfRight = MathF.PI / 4;

    [Theory]
    [InlineData(0, 0, 20.38736f)] // speed² / gravity = 14.14214² / 9.81
    [InlineData(0, -5, 24.5411f)] // speed ahead * time in the air = 10 / 9.81 * (10 + sqrt(100 + 2 * 9.81 * 5))
    [InlineData(0, 5.2f, 0)] // the shot climbs 5.097 m
    public void A_launched_body_flies_as_far_as_gravity_lets_it(float from, float to, float distance)
    {
        var speed = MathF.Sqrt(200);
        Assert.Equal(distance, PhysicsUtil.LaunchOblique_DistanceX(speed, HalfRight, from, to), 3);
        // A distance of 0 stands for a height that the shot never reaches, so there is no flight
        // to calculate backwards.
        if (distance == 0)
            return;
        Assert.Equal(speed, PhysicsUtil.LaunchOblique_StartForce(distance, HalfRight, from, to), 3);
        // The direction (0, 1, 1) also rises at 45 degrees, so both overloads must find the same
        // speed.
        Assert.Equal(speed, PhysicsUtil.LaunchOblique_StartForce(distance, new Vector3(0, 1, 1), from, to), 3);
        var time = distance / 10; // ten metres per second along the ground
        Assert.Equal(to, PhysicsUtil.LauchOblique_PositionInTime(Vector3.Zero, new Vector3(10, 10, 0), time).Y, 3);
    }

    [Fact]
    public void No_speed_reaches_a_target_above_the_line_of_fire()
    {
        var speed = PhysicsUtil.LaunchOblique_StartForce(10, HalfRight, 0, 11);
        // Both comparisons are false only for NaN. Over 10 metres a line at 45 degrees rises by
        // 10, so a target at 11 cannot be hit, and callers have to test for NaN.
        Assert.False(speed > 0);
        Assert.False(speed < 1000);
    }

    [Fact]
    public void A_turn_to_the_right_is_positive()
    {
        // Seen from above, the turn from z to x about the y axis goes to the right. Exchanging the
        // two vectors changes the sign.
        Assert.Equal(90, PhysicsUtil.AngleSigned(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), 3);
        Assert.Equal(-90, PhysicsUtil.AngleSigned(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), 3);
        Assert.Equal(-90, Vector3.UnitX.GetAngleBetween(Vector3.UnitZ, Vector3.UnitY), 3);
        Assert.Equal(0, Vector3.UnitX.GetAngleBetween360(-Vector3.UnitX, Vector3.UnitY), 3);
    }

    [Theory]
    [InlineData(0.5f, 0.2f, true)]
    [InlineData(0, 0, false)] // a corner
    [InlineData(0.5f, 0, false)] // an edge
    [InlineData(0.9f, 0.9f, false)]
    public void A_triangle_contains_points_inside_its_edges(float x, float y, bool inside) =>
        Assert.Equal(inside, Math2d.IsPointInTriangle(Vector2.Zero, Vector2.UnitX, Vector2.One, new Vector2(x, y)));

    [Fact]
    public void Segments_may_count_their_ends_or_not()
    {
        var corner = Vector2.Zero;
        var right = Vector2.UnitX;
        var up = Vector2.UnitY;
        // The two segments share just the corner, so the flag alone decides. The last pair is
        // parallel and does not meet either way.
        Assert.True(Math2d.AreLinesIntersecting(corner, right, corner, up, includeEnds: true));
        Assert.False(Math2d.AreLinesIntersecting(corner, right, corner, up, includeEnds: false));
        Assert.False(Math2d.AreLinesIntersecting(corner, right, up, Vector2.One, includeEnds: true));
    }

    [Theory]
    [InlineData(0.5f, 3, true)]
    [InlineData(2, 3, false)] // in the notch
    [InlineData(2, 0.5f, true)]
    [InlineData(-1, 0.5f, false)]
    public void A_polygon_with_a_notch_contains_no_point_in_the_notch(float x, float y, bool inside)
    {
        // The notch is the space between x = 1 and x = 3 above y = 1, so (2, 3) lies within the
        // outline's width and height but outside the shape.
        Vector2[] letterU = [new(0, 0), new(4, 0), new(4, 4), new(3, 4), new(3, 1), new(1, 1), new(1, 4), new(0, 4)];
        Assert.Equal(inside, Math2d.IsPointInPolygon(letterU, new Vector2(x, y)));
    }

    [Theory]
    [InlineData(-1, 5, 4)]
    [InlineData(7, 5, 2)]
    [InlineData(-5, 5, 0)]
    public void An_index_beyond_the_end_of_a_list_wraps_around(int index, int size, int expected) =>
        Assert.Equal(expected, Math2d.ClampListIndex(index, size));

    [Theory]
    [InlineData(7.5f, 10, 5, 10)]
    [InlineData(-7.5f, -10, -10, -5)]
    [InlineData(6, 5, 5, 10)]
    public void Numbers_are_rounded_to_multiples_of_five(float value, float near, float below, float above)
    {
        // Ties at 7.5 and -7.5 go to 10 and -10. Floor and ceiling follow the number line, so -7.5
        // goes down to -10 and up to -5.
        Assert.Equal((near, below, above), (value.RoundToMultiple(5), value.FloorToMultiple(5), value.CeilToMultiple(5)));
        Assert.Equal(above, ((int)above).CeilToMultiple(5));
    }

    [Fact]
    public void Vectors_find_their_nearest_axis()
    {
        // Halves go to the even neighbour: 2.5 becomes 2, but 3.5 becomes 4.
        Assert.Equal(new Vector3(2, 4, -2), Vector3Util.RoundAxis(new Vector3(2.5f, 3.5f, -2.5f)));
        // With equal distances along y and z, y wins. Two equal points have no direction and give
        // zero.
        Assert.Equal(Vector3.UnitY, Vector3Util.DirectionAbsolute(Vector3.Zero, new Vector3(0, 1, 1)));
        Assert.Equal(Vector3.UnitX, Vector3Util.DirectionAbsolute(Vector3.Zero, new Vector3(9, 1, 1)));
        Assert.Equal(-Vector3.UnitY, Vector3Util.DirectionAbsolute(Vector3.UnitY, Vector3.Zero));
        Assert.Equal(Vector3.Zero, Vector3Util.DirectionAbsolute(Vector3.One, Vector3.One));
        Assert.Equal("(back)", Vector3Util.NameVetor(-Vector3.UnitZ));
        foreach (var axis in (Vector3[])[Vector3.UnitX, -Vector3.UnitY, Vector3.UnitZ])
        {
            // The directions are random, so several are drawn, and each must be at a right angle
            // to the axis.
            for (var i = 0; i < 20; i++)
                Assert.Equal(0, Vector3.Dot(axis, Vector3Util.RandomDissimilarDirection(axis)));
        }
    }

    [Fact]
    public void A_vector_is_written_as_twelve_bytes_with_the_low_ones_first()
    {
        // The leading 9 belongs to something else and is skipped by the offset 1. Next come 1 as
        // 3F800000, -2 as C0000000 and 0, with their low bytes first.
        byte[] bytes = [9, 0, 0, 0x80, 0x3F, 0, 0, 0, 0xC0, 0, 0, 0, 0];
        Assert.Equal(new Vector3(1, -2, 0), Vector3Util.FromBytes(bytes, 1));
        Assert.Equal(bytes[1..], Vector3Util.GetBytes(new Vector3(1, -2, 0)));
    }

    [Theory]
    [InlineData(3725, "01:02:05")]
    [InlineData(90000, "25:00:00")]
    public void Seconds_show_as_hours(int seconds, string text) => Assert.Equal(text, Vector3Util.ConvertToHour(seconds + 0.9f));

    [Fact]
    public void Boxes_enclose_solid_colliders_only()
    {
        var hull = new SceneObject("hull") { Position = new Vector3(10, 0, 0) }.Add(new BoxCollider
        {
            Size = new Vector3(2, 2, 2),
        });
        var zone = new SceneObject("zone") { Position = new Vector3(50, 0, 0) }.Add(new BoxCollider { IsTrigger = true });
        // The bounds are given relative to the point passed in, so the hull at x = 10 lies around
        // zero. The zone is a trigger and does not stretch them; with triggers alone the result is
        // the default value.
        Assert.Equal(
            new Bounds(new Vector3(-1), new Vector3(1)), new Collider[] { zone, hull }.EncapsulateBounds(new Vector3(10, 0, 0)));
        Assert.Equal(default, new Collider[] { zone }.EncapsulateBounds());
    }

    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(1.9f, true)] // the plane through the corner (1, 1, 1) has the offset 3
    [InlineData(3.1f, false)]
    [InlineData(-3.1f, false)] // the same behind the box
    public void A_triangle_cuts_a_box_unless_it_passes_a_corner(float offset, bool overlaps)
    {
        // The triangle lies in the plane x + y + z = offset and is much wider than the box.
        var a = new Vector3(offset + 40, -20, -20);
        var b = new Vector3(-20, offset + 40, -20);
        var c = new Vector3(-20, -20, offset + 40);
        Assert.Equal(overlaps, AABBIntersectionTest.IntersectsBox(a, b, c, Vector3.Zero, Vector3.One));
        // The order of the corners, and so the side that the triangle faces, must not matter.
        Assert.Equal(overlaps, AABBIntersectionTest.IntersectsBox(c, b, a, Vector3.Zero, Vector3.One));
    }

    [Fact]
    public void A_layer_is_set_on_a_given_number_of_levels()
    {
        var tank = new SceneObject("tank");
        var turret = new SceneObject("turret", tank, active: false);
        var gun = new SceneObject("gun", turret);
        tank.SetLayer(9, 1);
        // One level reaches the turret, although it is inactive, but not the gun below it. The
        // search by name below has no such limit and passes through the inactive turret.
        Assert.Equal((9, 9, 0), (tank.Layer, turret.Layer, gun.Layer));
        Assert.Same(gun, tank.FindObject("gun"));
        Assert.Null(tank.FindObject("radar"));
    }
}
