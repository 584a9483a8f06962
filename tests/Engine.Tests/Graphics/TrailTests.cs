/*
 * Checks where trails, ground tracks and bent lines put their corners, by moving an object through
 * simulated frames and reading back the quads. The constructor gives each test a tank with a
 * one-second trail; Drive moves the tank while it steps the game loop, and Draw collects the
 * trail's corners. The window's static delegate must be set before any frame runs, and Dispose
 * clears it because it outlives the test.
 */
using System.Reflection;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

/// <summary>Tests trails and lines. Trails are simulated only with a window, so the tests pretend that there is one.</summary>
public class TrailTests : World
{
    /// <summary>
    /// The field is found by its name as a string, so renaming it still compiles and fails only
    /// when the constructor uses the null.
    /// </summary>
    private static readonly FieldInfo Drawing = typeof(Window).GetField("draw", BindingFlags.NonPublic | BindingFlags.Static)!;

    private readonly SceneObject tank;
    private readonly Trail trail;

    public TrailTests()
    {
        Drawing.SetValue(null, static () => { });
        tank = new SceneObject("tank");
        trail = tank.Add(new Trail { Time = 1, Width = 0.5f, EndWidth = 3 });
    }

    public override void Dispose()
    {
        Drawing.SetValue(null, null);
        base.Dispose();
    }

    [Fact]
    public void A_trail_follows_its_object_and_grows_wider_until_it_is_gone()
    {
        Drive(seconds: 2, speed: 10);
        var corners = Draw();
        // Two seconds at speed 10 end at x = 20, and a trail of one second reaches back to about x
        // = 10.
        Assert.Equal(20, corners.Max(static c => c.Position.X), 0.3f);
        Assert.InRange(corners.Min(static c => c.Position.X), 9.5f, 12.1f);
        Assert.Equal(0.25f, MathF.Abs(corners.MaxBy(static c => c.Position.X).Position.Y), 0.02f);
        // The tail's half width is 0.5 × 3 / 2 = 0.75, so EndWidth is a multiple of Width and not
        // a width of its own.
        Assert.Equal(0.75f, MathF.Abs(corners.MinBy(static c => c.Position.X).Position.Y), 0.1f);
        Assert.InRange(corners.MinBy(static c => c.Position.X).Colour.A, 0, 120);
        GameLoop.StepFor(1.2);
        // After 1.2 seconds at rest nothing older than Time may remain. Min throws on an empty
        // sequence, so a trail without corners counts as 20.
        Assert.InRange(Draw().Select(static c => c.Position.X).DefaultIfEmpty(20).Min(), 19.5f, 20.5f);
    }

    [Fact]
    public void A_tank_that_returns_elsewhere_drags_no_trail_across_the_map()
    {
        Drive(seconds: 0.5, speed: 10);
        tank.Active = false;
        tank.Position = new Vector3(500, 0, 0);
        tank.Active = true;
        Drive(seconds: 0.5, speed: 10);
        Assert.InRange(Draw().Min(static c => c.Position.X), 499, 501);
    }

    [Theory]
    [InlineData(0, "below")]
    [InlineData(3, "on it")]
    public void Tracks_are_below_a_bridge_or_on_it(float height, string expected)
    {
        new SceneObject("bridge") { Position = new Vector3(0, 3, 0) }.Add(new GroundDeck { Size = new Vector2(9, 9) });
        trail.IsOnGround = true;
        tank.Position = new Vector3(0, height, 0);
        Drive(seconds: 0.3, speed: 5);
        var quads = new QuadList();
        GroundMarks.Collect(quads, layerMask: -1);
        // The deck is at height 3, so only the tank at height 0 may have a run that clears.
        Assert.Equal(expected == "below", quads.Runs.Exists(static run => run.Clears));
        var inAir = new EffectCollector();
        inAir.Collect(
            new SceneObject("camera").Add(new Camera { ShowsGroundMarks = true }), new CameraView(), new VisibleMeshes());
        Assert.Equal(0, inAir.Quads.Corners.Length);
    }

    [Fact]
    public void A_bent_line_moves_with_its_object_and_has_no_gaps()
    {
        var rope = new SceneObject("rope") { Position = new Vector3(10, 0, 0) }.Add(new Line { Width = 0.2f });
        rope.Points.AddRange([Vector3.Zero, Vector3.UnitX, new Vector3(1, 1, 0)]);
        var quads = new QuadList();
        rope.Draw(quads, Vector3.UnitZ);
        var corners = quads.Corners.ToArray().Select(static c => c.Position).ToArray();
        Assert.Equal([10, 11, 11], new[] { corners[2], corners[0], corners[6] }.Select(static c => MathF.Round(c.X)));
        // Each piece of the line is drawn as two triangles. Of its six corners, 0 and 1 lie at its end, and 2 and 5 at its
        // beginning.
        Assert.Equal(corners[1], corners[6 + 2]);
        // The second piece must begin at the very corners where the first one ends, or the bend
        // would show a gap.
        Assert.Equal(corners[0], corners[6 + 5]);
    }

    private void Drive(double seconds, float speed)
    {
        // Stopping at 0.001 instead of 0 keeps a rounding remainder from adding a frame: 0.5
        // seconds make 30 steps.
        for (var left = seconds; left > 0.001; left -= 1 / 60.0)
        {
            tank.Position += new Vector3(speed / 60, 0, 0);
            GameLoop.Step();
        }
    }

    private QuadCorner[] Draw()
    {
        var quads = new QuadList();
        trail.Draw(quads, Vector3.UnitZ);
        return quads.Corners.ToArray();
    }
}
