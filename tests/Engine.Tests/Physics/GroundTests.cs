using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

/// <summary>Tests how boxes lie on grounds of triangles, many of which they touch at the same time.</summary>
public class GroundTests : PhysicsTest
{
    [Theory]
    [InlineData("a plain", 0, 0)]
    [InlineData("a peak under its middle", -0.2f, 0)]
    // The hull's corners hold it: two metres ahead of its middle and one to the side the ground is 0.6 m higher.
    [InlineData("a hollow", 0.2f, 0.6f)]
    public void A_hull_rests_on_the_ground_and_not_in_it(string what, float slope, float height)
    {
        Ground.Make(24, 1.2f, (x, z) => (MathF.Abs(x) + MathF.Abs(z)) * slope);
        var hull = Block(what, new Vector3(0, 1.3f, 0), new Vector3(2, 1, 4)).Add(new Body { Mass = 1000 });
        hull.Frozen = Freeze.Turns;
        Steps(150);
        Assert.InRange(hull.Position.Y, height + 0.46f, height + 0.51f);
    }

    [Fact]
    public void A_crate_rests_on_two_grounds_at_once()
    {
        foreach (var x in new[] { -10, 10 })
            Ground.Make(20, 5, static (_, _) => 0).Position = new Vector3(x, 0, 0);
        var crate = Crate(new Vector3(0, 0.6f, 0));
        Steps(120);
        AssertNear(new Vector3(0, 0.5f, 0), crate.Position, 0.05f);
        AssertNear(Up, crate.Object.Up);
    }

    [Fact]
    public void A_hull_that_sleeps_on_a_meshed_ground_falls_when_the_ground_goes()
    {
        var ground = Ground.Make(24, 1.2f, static (_, _) => 0);
        var hull = Block("hull", new Vector3(0, 0.5f, 0), new Vector3(2, 1, 4)).Add(new Body { Mass = 1000 });
        Steps(150);
        Assert.True(hull.IsAsleep);
        ground.Destroy();
        Steps(50);
        Assert.True(hull.Position.Y < -3, $"It hangs at {hull.Position}");
    }
}
