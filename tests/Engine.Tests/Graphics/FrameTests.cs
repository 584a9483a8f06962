/*
 * Checks the lists that a camera's picture holds after Gather: seen meshes, shadow casters,
 * effects, ground marks and outlines. A test fills the scene, gathers with the shared camera and
 * compares counts, order or projected places. Particles need a step of the game loop before
 * Gather, whereas boxes, lines and marks are gathered without one. The picture is reused within a
 * test, so repeated calls also show that nothing is left over from the last one.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

/// <summary>Tests what a camera hands to the graphics card in each frame.</summary>
public class FrameTests : World
{
    private static readonly Mesh Box = new MeshBuilder().Box(default, new(2, 2, 2)).Build("box");

    private readonly Camera camera;
    private readonly CameraPicture picture = new();

    /// <summary>
    /// The test framework makes a new instance for each test, so a camera setting changed by one
    /// test doesn't reach the next.
    /// </summary>
    public FrameTests()
    {
        Quality.Level = 4;
        camera = new SceneObject("camera").Add(new Camera { ShowsGroundMarks = true });
        // From a height of 30 and 30 behind, a view 45° downwards meets the ground at the origin,
        // where the tests place their objects.
        camera.Object.SetPose(new Vector3(0, 30, -30), Rotations.FromEuler(45, 0, 0));
    }

    [Fact]
    public void Each_frame_is_gathered_anew_from_what_the_camera_shows()
    {
        AddBox("tank", default);
        AddParticles("smoke", default, new ParticleSettings { Burst = 1, Lifetime = 9, Mesh = Box });
        AddParticles("fire", default, new ParticleSettings { Burst = 1, Lifetime = 9 });
        new SceneObject("crater").Add<GroundMark>();
        var foreign = AddParticles("preview", default, new ParticleSettings { Burst = 1, Lifetime = 9 });
        foreign.Object.Layer = 7;
        // Clears bit 7 only, so the preview on layer 7 is left out while the other layers stay
        // visible.
        camera.LayerMask = ~(1 << 7);
        GameLoop.Step();
        // Gathering twice without a step must give the same counts. Lists that weren't emptied
        // would double them. The two instances seen are the tank and the smoke, whose particle is
        // a mesh, and the 6 effect corners are the one quad of the fire.
        for (var i = 0; i < 2; i++)
            Assert.Equal((2, 1, 2, 6, 6), Gather());
        camera.Lighting.Shadows = false;
        camera.ShowsGroundMarks = false;
        Assert.Equal((2, 1, 0, 6, 0), Gather());

        (int Seen, int Scenery, int Casters, int Effects, int Marks) Gather()
        {
            picture.Gather(camera);
            return (picture.Seen.Instances.Length, picture.Seen.SceneryRuns, picture.Casters.Instances.Length,
                picture.Effects.Corners.Length, picture.Marks.Corners.Length);
        }
    }

    [Fact]
    public void Far_smoke_is_drawn_before_near_smoke()
    {
        // The order of creation is neither from far to near nor the reverse, so only sorting can
        // give the expected result. Each particle has its own texture, which keeps the runs apart
        // and names them.
        foreach (var z in new[] { 4, 8, -6 })
            AddParticles($"{z}", new Vector3(0, 0, z), new ParticleSettings
            {
                Burst = 1,
                Lifetime = 9,
                Texture = new Texture($"{z}", 1, 1, static (Picture _) => { }),
            });
        GameLoop.Step();
        picture.Gather(camera);
        // The camera stands at z = -30 and looks towards +z, so the largest z is the farthest.
        // Transparent pictures must be drawn from far to near to blend correctly.
        Assert.Equal(["8", "4", "-6"], picture.Effects.Runs.Select(static run => run.Texture.Name));
    }

    /// <summary>
    /// Two points make one segment, a quad of 6 corners, which must appear in exactly one of the
    /// two lists.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 6)]
    [InlineData(false, 6, 0)]
    public void A_line_is_either_on_the_ground_or_in_the_air(bool isOnGround, int inAir, int onGround)
    {
        var line = new SceneObject("beam").Add(new Line { IsOnGround = isOnGround });
        line.Points.AddRange([Vector3.Zero, Vector3.UnitX]);
        picture.Gather(camera);
        Assert.Equal((inAir, onGround), (picture.Effects.Corners.Length, picture.Marks.Corners.Length));
    }

    [Fact]
    public void The_sun_and_the_marks_on_the_ground_cover_all_that_is_seen()
    {
        var corners = new Vector3[] { new(-12, 0, -6), new(12, 0, -6), new(-12, 0, 8), new(12, 0, 8) };
        foreach (var corner in corners)
            AddBox("tank", corner);
        new SceneObject("crater").Add<GroundMark>();
        picture.Gather(camera);
        foreach (var corner in corners)
        {
            Assert.True(IsWithin(Vector3.Transform(corner, picture.Values.ToShadow)), $"{corner} has no shadow");
            Assert.True(IsWithin(Vector3.Transform(corner, GroundMarks.ToTexture(picture.Values))), $"{corner} has no marks");
        }
        // A point one unit from the origin towards the sun. It must have a smaller depth than the
        // origin, or shadows would fall the wrong way, and the same place in the shadow picture,
        // since the sun looks along this line.
        var nearerToSun = Vector3.Transform(-picture.Values.SunDirection, picture.Values.ToShadow);
        var foot = Vector3.Transform(default, picture.Values.ToShadow);
        Assert.InRange(nearerToSun.Z, -1, foot.Z - 0.001f);
        Assert.InRange(Vector2.Distance(new(foot.X, foot.Y), new(nearerToSun.X, nearerToSun.Y)), 0, 0.001f);

        // Transform doesn't divide by w, so these bounds suit projections without perspective,
        // with x, y and z each from -1 to 1.
        static bool IsWithin(Vector3 point) => MathF.Abs(point.X) <= 1 && MathF.Abs(point.Y) <= 1 && MathF.Abs(point.Z) <= 1;
    }

    [Fact]
    public void The_nearer_of_two_outlines_covers_the_other_and_each_has_a_dark_rim_below()
    {
        var parts = new[] { 6, -6 }.Select(z => AddBox("tank", new Vector3(0, 0, z))).ToArray();
        // The tank at z = -6 is nearer to the camera and gets its outline first, so the order
        // expected below can't come from the order of creation.
        parts[1].Object.Add(new ModelOutline { Colour = new Color(1, 0, 0) });
        parts[0].Object.Add(new ModelOutline { Colour = new Color(0, 1, 0) });
        var hidden = AddBox("tank behind the camera", new Vector3(0, 0, -200));
        var gone = new SceneObject("trailer");
        // Neither attached object may add anything to the outline: one is destroyed while still
        // listed, the other lies behind the camera.
        parts[0].Object.Require<ModelOutline>().Attached = [gone, hidden.Object];
        gone.Destroy();
        picture.Gather(camera);
        var colours = picture.Outlined.Lines.Instances.ToArray().Select(static one => one.Paint)
            .Where(static paint => paint.A > 0);
        var rim = Color.FromRgb(0x10151F);
        // An outline is 8 copies of the mesh for the rim followed by 8 in its colour. Green, the
        // farther one, comes first so that red covers it.
        Assert.Equal([rim, new Color(0, 1, 0), rim, new Color(1, 0, 0)], colours.Chunk(8).Select(static part => (Color)part[0]));
        parts[1].Object.Require<ModelOutline>().Width = 0;
        picture.Gather(camera);
        // With a width of 0 the nearer outline vanishes, which leaves the 8 + 8 copies of the
        // other.
        Assert.Equal(16, picture.Outlined.Lines.Instances.ToArray().Count(static one => one.Paint.A > 0));
        camera.ShowsOutlines = false;
        picture.Gather(camera);
        Assert.Empty(picture.Outlined.Lines.Runs);
    }

    [Fact]
    public void What_leaves_the_picture_is_told_once()
    {
        var box = AddBox("tank", default);
        var watcher = box.Object.Add<Watcher>();
        // Two frames in sight cause no call, leaving causes one, staying away no more, and
        // returning none. Only leaving again raises the count to 2.
        foreach (var (z, calls) in new[] { (0, 0), (0, 0), (900, 1), (900, 1), (0, 1), (900, 2) })
        {
            box.Position = new Vector3(0, 0, z);
            GameLoop.Step();
            picture.Gather(camera);
            // Runs after Gather, which finds out what this frame shows. Calls and IsSeen are
            // compared only when both are done.
            Visibility.Update();
            Assert.Equal((calls, z == 0), (watcher.Calls, box.IsSeen));
        }
    }

    private static MeshRenderer AddBox(string name, Vector3 at) =>
        new SceneObject(name) { Position = at }.Add(new MeshRenderer { Mesh = Box });

    /// <summary>
    /// The system is still empty when it is returned, so the caller must step the game loop before
    /// gathering.
    /// </summary>
    private static ParticleSystem AddParticles(string name, Vector3 at, ParticleSettings settings)
    {
        var system = new SceneObject(name) { Position = at }.Add(new ParticleSystem { Settings = settings });
        Assert.Empty(system.Particles.ToArray());
        return system;
    }

    private sealed class Watcher : Component, IUnseen
    {
        public int Calls { get; private set; }

        public void OnUnseen() => Calls++;
    }
}
