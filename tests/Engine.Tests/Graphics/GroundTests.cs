using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class GroundTests : World
{
    [Fact]
    public void Heights_lie_exactly_on_the_drawn_and_on_the_solid_ground()
    {
        var field = new HeightField(12, 8, 1.5f, (x, z) => MathF.Sin(x) + MathF.Cos(z * 1.3f));
        var ground = new MeshBuilder().Ground(field, (_, _) => Color.White).Build("ground").Positions;
        var (vertices, indices) = field.ToTriangles();
        var solid = indices.Select(index => vertices[index]).ToArray();
        var random = new RandomSource(3);
        for (var i = 0; i < 200; i++)
        {
            var x = random.Between(-6, 6);
            var z = random.Between(-3.7f, 3.7f);
            Assert.Equal(HeightOf(ground, x, z), field.HeightAt(x, z), 0.001f);
            Assert.Equal(HeightOf(solid, x, z), field.HeightAt(x, z), 0.001f);
        }
    }

    [Fact]
    public void A_mark_tells_once_that_it_has_faded_and_can_be_used_again()
    {
        var mark = new SceneObject("crater").Add(new GroundMark { FadeAfter = 1, FadeTime = 0.5f });
        var faded = 0;
        mark.FadedOut.Add(_ => faded++);
        GameLoop.StepFor(1.4);
        Assert.Equal(0, faded);
        GameLoop.StepFor(1);
        Assert.Equal(1, faded);
        mark.Reset();
        GameLoop.StepFor(1.4);
        Assert.Equal(1, faded);
        GameLoop.StepFor(0.2);
        Assert.Equal(2, faded);
    }

    // Straight down through the triangle above or below the point.
    private static float HeightOf(Vector3[] corners, float x, float z)
    {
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

    private static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);
}
