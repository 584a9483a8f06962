/*
 * Checks the height field, the ground mesh cut from it, and the marks, shadows and decks that are
 * painted on the ground. The ground tests compare triangles seen from above, with the help of
 * HeightOf and Area, whose sign tells which way a triangle faces. The mark tests collect the marks
 * of all active objects into a fresh quad list and look at its runs or corners. Fading needs steps
 * of the game loop, while places and sizes are read without any.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

public class GroundTests : World
{
    [Fact]
    public void Heights_lie_exactly_on_the_drawn_and_on_the_solid_ground()
    {
        var field = new HeightField(12, 8, 1.5f, (x, z) => MathF.Sin(x) + MathF.Cos(z * 1.3f));
        // The drawn mesh lists three positions for each triangle. The solid one is indexed and is
        // unrolled below into the same form, so that HeightOf can read both.
        var ground = new MeshBuilder().Ground(field, (_, _) => Color.White).Build("ground").Positions;
        var (vertices, indices) = field.ToTriangles();
        var solid = indices.Select(index => vertices[index]).ToArray();
        // The fixed seed gives the same points in each run, so a failure can be repeated.
        var random = new RandomSource(3);
        for (var i = 0; i < 200; i++)
        {
            var x = random.Between(-6, 6);
            // Five whole cells of 1.5 span 7.5 of the depth of 8, that is ±3.75, and the points
            // stay inside that.
            var z = random.Between(-3.7f, 3.7f);
            // Equal heights within a cell require that the field, the mesh and the solid ground
            // split it along the same diagonal. Where no triangle is found, HeightOf returns NaN,
            // which fails here.
            Assert.Equal(HeightOf(ground, x, z), field.HeightAt(x, z), 0.001f);
            Assert.Equal(HeightOf(solid, x, z), field.HeightAt(x, z), 0.001f);
        }
        // A point outside the field takes the height of the nearest corner.
        Assert.Equal(field[field.Columns, field.Rows].Y, field.HeightAt(99, 99));
        var slope = new HeightField(8, 8, 1, static (x, z) => x - 2 * z);
        // For a height of x - 2z the normal is (-slope in x, 1, -slope in z) = (-1, 1, 2) before
        // it is scaled to length 1.
        Assert.True(Vector3.Distance(Vector3.Normalize(new(-1, 1, 2)), slope.NormalAt(0.2f, 0.7f)) < 0.001f);
    }

    [Fact]
    public void The_ground_is_cut_along_the_borders_between_colours()
    {
        var field = new HeightField(24, 24, 2.4f, static (x, z) => 0.3f * MathF.Sin(x) + 0.1f * z);
        // A lake with a shore, both smaller than some cells of the ground.
        Func<Vector3, float>[] borders = [static at => Away(at) - 5, static at => Away(at) - 4.4f];
        // No variation of the colours, since they serve as keys below and must match exactly. Each
        // border function is 0 on its circle, and the radii must agree with those in ColourAt.
        var ground = new MeshBuilder().Vary(0).Ground(field, ColourAt, borders).Build("ground");
        var areas = new Dictionary<Rgba, float>();
        for (var i = 0; i < ground.Positions.Length; i += 3)
        {
            var (a, b, c) = (ground.Positions[i], ground.Positions[i + 1], ground.Positions[i + 2]);
            // Area is negative for a triangle that looks up and twice its size, so subtracting
            // half of it adds a positive area.
            areas[ground.Colours[i]] = areas.GetValueOrDefault(ground.Colours[i]) - Area(a, b, c) / 2;
        }
        // The lake is about 61 and the land 497. The shore between the radii 4.4 and 5 is about
        // 18, so in ascending order the lake comes second.
        var (lake, land) = (MathF.PI * 4.4f * 4.4f, 24 * 24 - MathF.PI * 25);
        Assert.Equal(3, areas.Count);
        Assert.Equal(lake, areas.Values.Order().ElementAt(1), lake * 0.03f);
        Assert.Equal(land, areas.Values.Max(), land * 0.01f);
        // The pieces must fill the whole square of 576, with neither gaps nor overlaps from the
        // cutting.
        Assert.Equal(24 * 24, areas.Values.Sum(), 0.1f);

        static float Away(Vector3 at) => new Vector2(at.X, at.Z).Length();

        static Color ColourAt(Vector3 at, Vector3 normal) =>
            Away(at) < 4.4f ? Color.Black : Away(at) < 5 ? new Color(1, 0, 0) : Color.White;
    }

    [Fact]
    public void A_mark_tells_once_that_it_has_faded_and_can_be_used_again()
    {
        var mark = new SceneObject("crater").Add(new GroundMark { FadeAfter = 1, FadeTime = 0.5f });
        var faded = 0;
        mark.FadedOut.Add(_ => faded++);
        GameLoop.StepFor(0.95);
        Assert.Equal(255, Opacity());
        GameLoop.StepFor(0.3);
        // At 1.25 s the mark is halfway through its fade from 1 to 1.5 s, so about 127 is left of
        // 255.
        Assert.InRange(Opacity(), 100, 150);
        GameLoop.StepFor(0.15);
        Assert.Equal(0, faded);
        // Runs far past the end of the fade, to show that the event isn't repeated in later steps.
        GameLoop.StepFor(1);
        Assert.Equal(1, faded);
        mark.Reset();
        GameLoop.StepFor(1.4);
        Assert.Equal(1, faded);
        GameLoop.StepFor(0.2);
        Assert.Equal(2, faded);
        // Switching the object off and on starts the time anew, just as Reset does. Otherwise the
        // mark would still be faded.
        mark.Object.Active = false;
        mark.Object.Active = true;
        GameLoop.StepFor(0.5);
        Assert.Equal(255, Opacity());

        static int Opacity()
        {
            var quads = new QuadList();
            // A mask of -1 has all bits set and so includes all layers. The first corner belongs
            // to the only mark in the scene.
            GroundMarks.Collect(quads, layerMask: -1);
            return quads.Corners[0].Colour.A;
        }
    }

    [Fact]
    public void What_is_painted_below_a_bridge_is_cleared_where_the_bridge_is()
    {
        // The deck lies at a height of 2 and covers x from -2 to 2 and z from -10 to 10.
        new SceneObject("bridge") { Position = new Vector3(0, 2, 0) }.Add(new GroundDeck { Size = new Vector2(4, 20) });
        AddMark("effects", new Vector3(0, 2, 5));
        AddMark("below it", new Vector3(1, 0, 3));
        AddMark("below its end", new Vector3(1, 0, 9.5f));
        // Lower than the deck but beyond its end at z = 10, so it counts as lying beside the
        // bridge and is drawn after the clearing.
        AddMark("on its bank", new Vector3(0, 1.8f, 11));
        AddMark("far away", new Vector3(20, 0, 3));
        new SceneObject("shadow of what is gone").Add<BlobShadow>().Object.Active = false;
        var quads = new QuadList();
        GroundMarks.Collect(quads, layerMask: -1);
        // What lies below the deck comes first, then the shape that clears it, then the rest. Any
        // other order would show marks through the bridge or wipe out those on it.
        Assert.Equal(
            ["below it", "below its end", "cleared", "effects", "on its bank", "far away"],
            quads.Runs.Where(static run => run.Count > 0).Select(static run => run.Clears ? "cleared" : run.Texture.Name));

        // The mark named "effects" has the same texture as the shape that clears the marks below the bridge. It must still be
        // drawn like any other mark.
        static void AddMark(string name, Vector3 at) => new SceneObject(name) { Position = at }.Add(new GroundMark
        {
            Texture = name == "effects" ? Sprites.Atlas.Texture : new Texture(name, 1, 1, static (Picture _) => { }),
        });
    }

    [Theory]
    [InlineData(0, 2.1f, true)]
    [InlineData(0, 0, false)]
    [InlineData(3, 2.1f, false)]
    public void A_ring_on_a_bridge_is_not_shown_below_the_bridge(float x, float y, bool isOnBridge)
    {
        new SceneObject("bridge") { Position = new Vector3(0, 2, 0) }.Add(new GroundDeck { Size = new Vector2(4, 20) });
        // This crater lies on the deck in all three cases. W is still 0 in the last two, so it
        // isn't taken for a raised ring.
        new SceneObject("crater") { Position = new Vector3(0, 2, 5) }
            .Add(new GroundMark { Size = new Vector2(9), FadeAfter = 5 });
        var place = new Vector3(x, y, 0);
        new SceneObject("ring") { Position = place }.Add(new GroundMark { Size = new Vector2(6, 8) });
        var hidden = GroundMarks.FindRaised(layerMask: -1);
        // W is the radius around a ring of 6 by 8, half its diagonal: √(3² + 4²) = 5. At x = 3 the
        // centre is beside the deck, whose half width is 2, and the result is 0 although the
        // ring's edge reaches over it.
        Assert.Equal(isOnBridge ? 5 : 0, hidden.W);
        if (isOnBridge)
            Assert.InRange(hidden.Y, 0.1f, place.Y - 0.1f);
    }

    [Fact]
    public void Marks_and_shadows_are_as_large_as_their_objects_and_a_bridge_that_is_gone_clears_nothing()
    {
        new SceneObject("bridge") { Position = new Vector3(0, 2, 0) }.Add(new GroundDeck { Size = new Vector2(9, 9) })
            .Object.Active = false;
        var tank = new SceneObject("tank") { LocalScale = new Vector3(2, 2, 3) };
        tank.Add(new GroundMark { Size = new Vector2(1, 1) });
        tank.Add(new BlobShadow { Size = new Vector2(1, 2) });
        var quads = new QuadList();
        GroundMarks.Collect(quads, layerMask: -1);
        Assert.DoesNotContain(quads.Runs, static run => run.Clears);
        // The mark of 1 by 1 follows the scale in x and z and becomes 2 by 3. The shadow of 1 by 2
        // grows by 2 on both sides and becomes 2 by 4.
        Assert.Equal([(2, 3), (2, 4)], quads.Corners.ToArray().Chunk(6).Select(static quad =>
            (quad.Max(static c => c.Position.X) - quad.Min(static c => c.Position.X),
                quad.Max(static c => c.Position.Z) - quad.Min(static c => c.Position.Z))));
    }

    // The height of the triangle above or below the point.
    private static float HeightOf(Vector3[] corners, float x, float z)
    {
        // Looks for the triangle that contains the point as seen from above. The areas that the
        // point forms with the edges, divided by the whole, are the weights of the corners: u for
        // a, v for b and the rest for c. The small tolerance keeps points on a shared edge from
        // falling between two triangles.
        for (var i = 0; i < corners.Length; i += 3)
        {
            var a = corners[i];
            var b = corners[i + 1];
            var c = corners[i + 2];
            var area = Area(a, b, c);
            Assert.True(area < 0, "This triangle looks down.");
            var u = Area(new(x, 0, z), b, c) / area;
            var v = Area(a, new(x, 0, z), c) / area;
            if (u >= -1e-4f && v >= -1e-4f && u + v <= 1.0001f)
                return a.Y * u + b.Y * v + c.Y * (1 - u - v);
        }
        return float.NaN;
    }

    /// <summary>
    /// Twice the signed area as seen from above, without regard to height. With a at the origin, b
    /// at z = 1 and c at x = 1 it is -1, and that triangle looks up.
    /// </summary>
    private static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);
}
