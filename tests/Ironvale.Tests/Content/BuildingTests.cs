/*
 * Each test builds one part of a map, such as land, a bridge, water or a fence, on a small piece
 * of ground and then measures it at chosen points. Parts with a shape are placed on a Site made
 * from a built LandShape, which also knows which ground is taken. Heights and depths are asked for
 * directly, while walls and decks are found by IsSolid through the physics. Fixed seeds make the
 * scattered results repeatable.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using System.Reflection;

namespace Ironvale.Tests.Content;

/// <summary>Tests the parts from which maps are built.</summary>
public class BuildingTests : GameTest
{
    /// <summary>
    /// The corners go round a square of 20 metres centred on the origin. The land and the cliffs
    /// around it must be given the same outline.
    /// </summary>
    private static readonly Vector2[] Square = [new(-10, -10), new(-10, 10), new(10, 10), new(10, -10)];

    /// <summary>
    /// The distance counts from the edge of the way, so it is negative on it: 5 metres from the
    /// middle less half the width of 4 gives 3. Beyond an end, the end's own height counts, as at x
    /// = 23. A point 50 metres off is too far to be found and gives infinity and height 0.
    /// </summary>
    [Theory]
    [InlineData(10, 0, -2, 2)]
    [InlineData(10, 5, 3, 2)]
    [InlineData(10, -5, 3, 2)]
    [InlineData(23, 0, 1, 3)]
    [InlineData(10, 50, float.PositiveInfinity, 0)]
    public void A_way_knows_how_far_it_is_and_how_high_it_lies_there(float x, float z, float away, float height)
    {
        var way = new Way(4, new(0, 1, 0), new(20, 3, 0));
        var found = way.Nearest(x, z);
        Assert.Equal((away, height), (MathF.Round(found.Away, 2), MathF.Round(found.Height, 2)));
        // Halfway between the ends the height is the mean of 1 and 3, and a heading of 90 degrees
        // points along X.
        var (at, heading) = way.Along(0.5f);
        Assert.Equal((new Vector3(10, 2, 0), 90f), (at, heading));
    }

    [Fact]
    public void Plateaus_mounds_and_roads_lie_at_their_own_height_and_leave_the_rest()
    {
        var land = new LandShape().Plateau(4, 2.4f, Square).Mound(new Vector2(25, 0), 5, -2, 2)
            .Road(new Way(6, new(-30, 1, 0), new(-14, 1, 0)), 2).Build(72);
        // The points come in pairs: on the plateau, in the hollow or on the road, and then far
        // enough beside it that the land must still be at 0.
        foreach (var (x, z, height) in new[]
        {
            (0, 0, 4f), (8, 8, 4), (0, 20, 0), (25, 0, -2), (25, 15, 0), (-22, 0, 1), (-22, 10, 0),
        })
            Assert.Equal(height, land.HeightAt(x, z), 0.05f);
    }

    [Fact]
    public void Trees_are_scattered_where_it_suits_them_and_not_on_what_is_there()
    {
        var site = new Site(new LandShape().Build(72), seed: 3);
        site.Keep(0, 0, 5);
        site.Keep(new Way(4, new(-30, 0, 10), new(30, 0, 10)), beside: 1);
        var trees = new List<Vector2>();
        // Each of the up to 400 trees needs 2 metres of room. That gives the limits below: 5 + 2 =
        // 7 from the kept circle, and 2 + 1 + 2 = 5 from the middle of the road, half its width
        // included.
        site.Scatter(
            400, 2, () => new Vector2(site.Chance.Between(-20, 20), site.Chance.Between(-20, 20)),
            (at, _, _) => trees.Add(at), static place => place.Z > -10);
        Assert.InRange(trees.Count, 20, 200);
        Assert.All(trees, static tree =>
        {
            // The Y of these flat points is the map's Z, the direction in which the filter cuts
            // off at -10.
            Assert.True(tree.Length() >= 7 && tree.Y > -10, $"{tree}");
            Assert.True(MathF.Abs(tree.Y - 10) >= 5, $"{tree} is on the road");
        });
        Assert.All(trees, tree => Assert.True(trees.TrueForAll(other => other == tree || Vector2.Distance(other, tree) >= 3)));
    }

    /// <summary>
    /// A bridge has a rail on each side, wings add four more, and a pier has none at all.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 2)]
    [InlineData(false, 3, 6)]
    [InlineData(true, 0, 0)]
    public void A_bridge_has_rails_and_wings_and_a_pier_has_none(bool isPier, float wings, int rails)
    {
        var site = new Site(new LandShape().Build(72), seed: 3);
        new Bridge(6, 0, 0, IsPier: isPier, Wings: wings).Place(site, new Vector3(-10, 2, 0), new Vector3(10, 2, 0));
        Assert.Equal(rails, Scenes.Find("/Bridge")!.Children.Count(static child => child.Name == "Rail"));
        // The deck ends at x = 10 with its top at 2, so a point just below the top is solid at 9
        // and open at 12.
        Assert.Equal((true, false), (IsSolid(new Vector3(9, 1.8f, 0)), IsSolid(new Vector3(12, 1.8f, 0))));
        // Placing a bridge also takes its ground on the site, so nothing is scattered there later.
        Assert.False(site.IsFree(new Vector2(5, 0), 1));
    }

    [Fact]
    public void Water_is_as_deep_as_the_land_below_it_and_gone_with_its_map()
    {
        var land = new LandShape().Plateau(-2, 2.4f, Square).Build(72);
        Water.Place(land, new Rect(-20, -20, 40, 40), -0.5f, 0, 0);
        // The bed at -2 lies 1.5 metres below the water level of -0.5. A point above the surface,
        // or one outside the water's area, which ends at 20, has a depth of 0.
        Assert.Equal((1.5f, 0, 0), (DepthAt(0, -2, 0), DepthAt(0, 0, 0), DepthAt(30, -2, 0)));
        Scenes.Find("/Water")!.Destroy();
        Assert.Equal(0, DepthAt(0, -2, 0));

        static float DepthAt(float x, float y, float z) => Shallows.DepthAt(new Vector3(x, y, z));
    }

    /// <summary>
    /// In the first two rows the point rests on the bed, however deep that is. In the third it
    /// hangs 2 metres above the bed, under water, and in the last it is above the surface.
    /// </summary>
    [Theory]
    [InlineData(-0.6f, -0.6f, false)]
    [InlineData(-3, -3, false)]
    [InlineData(-3, -1, true)]
    [InlineData(-3, 0.5f, false)]
    public void Only_what_is_above_the_ground_in_water_sinks(float ground, float height, bool isSinking)
    {
        new SceneObject("Ground") { Layer = GameLayers.Ground, Position = new Vector3(0, ground - 0.5f, 0) }
            .Add(new BoxCollider { Size = new Vector3(10, 1, 10) });
        new SceneObject("Water").Add(new Shallows { Area = new Rect(-5, -5, 10, 10) });
        Assert.Equal(isSinking, Wreck.IsSinking(new Vector3(0, height, 0)));
    }

    [Fact]
    public void The_edge_of_a_map_is_closed_on_all_sides()
    {
        Diorama.Fence(new Rect(-10, -30, 20, 60));
        foreach (var side in new Vector3[] { new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1) })
        {
            // The area is centred on the origin, so scaling a direction by half its size gives the
            // middle of that edge. For X that is 10, and the test looks at 9 and at 11.
            var edge = side * new Vector3(10, 0, 30);
            Assert.Equal((false, true), (IsSolid(edge - side), IsSolid(edge + side)));
        }
    }

    /// <summary>
    /// The canal is 8 metres wide, so its edges run at 4 on both sides, and the points at 4.9 lie
    /// just behind them. The bridge at the origin opens 3 metres each way: 2.7 is free and 3.3 is
    /// closed.
    /// </summary>
    [Fact]
    public void The_edge_of_a_canal_is_open_only_at_its_bridges()
    {
        var site = new Site(new LandShape().Build(72), seed: 3);
        new Quay(new Way(8, new(-30, 0, 0), new(30, 0, 0)), Height: 0, Foot: -2).Place(site, 0, 0, (Vector2.Zero, 3));
        foreach (var x in (float[])[-20, -10, -3.3f, -2.7f, 0, 2.7f, 3.3f, 10, 20])
        {
            foreach (var side in (int[])[-1, 1])
                Assert.Equal(MathF.Abs(x) > 3, IsSolid(new Vector3(x, 0.5f, side * 4.9f)));
        }
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(1, false)]
    public void Only_steps_that_no_tank_can_climb_become_cliffs(float height, bool isCliff)
    {
        var site = new Site(new LandShape().Plateau(height, 2.4f, Square).Build(72), seed: 3);
        new Cliffs(site, static (_, _) => Color.White, 0).AroundPlateau(2.4f, Square);
        Assert.Equal(isCliff, Scenes.FindAll<BoxCollider>().Count > 10);
    }

    /// <summary>
    /// The area ends 4 metres from the squad's centre, so 13 soldiers at a spacing of 2 have to fit
    /// into a corner. The limit of 1.9 allows for rounding.
    /// </summary>
    [Fact]
    public void The_soldiers_of_a_squad_stand_apart_and_stay_in_their_area()
    {
        var area = new Rect(-9, -9, 18, 18);
        var camp = new Squad(SoldierType.MilitaryGree2, 13, new Vector3(5, 0, 5)) { Spacing = 2, Area = area }.Place();
        var places = camp.GetAllInTree<NetworkSpawnSoldierAtPoint>();
        Assert.Equal(13, places.Count);
        Assert.All(places, place => Assert.Equal(area, place.maxBound));
        Assert.All(places, one => Assert.True(places.TrueForAll(other =>
            other == one || Vector3.Distance(one.Position, other.Position) > 1.9f)));
    }

    [Fact]
    public void Only_thin_ice_looks_broken()
    {
        // PlaceAll runs while the window's private draw field holds an empty action. The field is
        // static and would outlast this test, so it is set back to null even if PlaceAll throws.
        var drawing = typeof(Window).GetField("draw", BindingFlags.NonPublic | BindingFlags.Static)!;
        drawing.SetValue(null, static () => { });
        try
        {
            IceSheet.PlaceAll(new Site(FrostLand.Land, seed: 8));
        }
        finally
        {
            drawing.SetValue(null, null);
        }
        foreach (var (at, isThin) in IceField.Sheets)
        {
            var sheet = IceSheet.At(new Vector3(at.X, 0, at.Y))!;
            // The mesh is taken before Show, because Show may replace it.
            var whole = sheet.Object.Require<MeshRenderer>().Mesh;
            sheet.Show(0);
            Assert.Equal(isThin, sheet.Object.Require<MeshRenderer>().Mesh != whole);
            // The distance is negative inside the lake's outline, so ice is thin only more than
            // 6.5 metres from the shore.
            Assert.Equal(isThin, LandShape.OutsideOf(FrostLand.Lake, at) < -6.5f);
        }

    }

    /// <summary>
    /// The step comes first so that colliders added just before are found. The probe has a radius
    /// of 0.1 metres, so points must keep at least that distance from an edge to give a clear
    /// answer.
    /// </summary>
    private static bool IsSolid(Vector3 at)
    {
        GameLoop.Step();
        var found = new List<Collider>();
        Probe.Overlap(at, 0.1f, Layers.Everything, found);
        return found.Count > 0;
    }
}
