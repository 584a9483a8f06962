/*
 * Checks, without opening a window, how mesh renderers are gathered for drawing. Renderers are
 * sorted into Scenery.Groups by mesh and material, and Refresh writes a renderer's own properties
 * into a row of LookTable. VisibleMeshes and OutlinedMeshes then collect what a camera, the sun or
 * an outline needs. Groups and table are static, so the tests see whatever is running at that
 * moment.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

public class RendererTests : World
{
    private readonly Mesh box = new MeshBuilder().Box(default, new(2, 4, 2)).Build("box");

    [Fact]
    public void Only_running_renderers_with_a_mesh_are_drawn_each_in_the_group_of_its_look()
    {
        // One mesh and the same material put the three into a single group.
        var renderers = Enumerable.Range(0, 3).Select(_ => new SceneObject("box").Add(new MeshRenderer
        {
            Mesh = box,
        })).ToList();
        // Has no mesh, so it must not appear in the counts.
        new SceneObject("empty").Add<MeshRenderer>();
        Assert.Equal([3], Counts());
        renderers[0].Material = new Material("glass", Surface.Transparent);
        Assert.Equal([1, 2], Counts());
        renderers[1].Object.Active = false;
        renderers[0].Mesh = null;
        // Renderer 1 is inactive and renderer 0 has no mesh, which leaves renderer 2. An emptied
        // group would show up as a 0 here, so it has to be gone.
        Assert.Equal([1], Counts());
        renderers[1].Object.Active = true;
        renderers[2].Object.Destroy();
        Assert.Equal([1], Counts());

        // A mesh that no renderer shows any more may be shown again after another mesh has been added.
        renderers[1].Object.Active = false;
        new SceneObject("ball").Add(new MeshRenderer { Mesh = new MeshBuilder().Ball(default, 1).Build("ball") });
        // Set by hand, as nothing is drawn here, to show below that switching the object off takes
        // it back.
        renderers[1].IsSeen = true;
        renderers[1].Object.Active = true;
        Assert.Equal([1, 1], Counts());
        renderers[1].Object.Active = false;
        Assert.False(renderers[1].IsSeen);
    }

    [Fact]
    public void Tanks_that_come_and_go_need_no_more_and_more_room_for_their_looks()
    {
        var height = LookTable.Height;
        for (var i = 0; i < 200; i++)
        {
            var tank = new SceneObject("tank").Add(new MeshRenderer { Mesh = box });
            tank.Properties.Set("_Soot", 1f);
            tank.Refresh(out _);
            // Destroyed before the next tank is made, so a single row can serve all 200 in turn.
            tank.Object.Destroy();
        }
        Assert.Equal(height, LookTable.Height);
    }

    [Fact]
    public void However_many_tanks_there_are_each_keeps_its_look()
    {
        // The height is read once, before the first tank exists, so there is one tank more than
        // the table had rows.
        var tanks = Enumerable.Range(0, LookTable.Height + 1).Select(i =>
        {
            var tank = new SceneObject("tank").Add(new MeshRenderer { Mesh = box });
            tank.Properties.Set("_Soot", i);
            tank.Refresh(out _);
            return tank;
        }).ToList();
        // Read after the last tank was made, so a tank whose row was given to a later one would
        // show the wrong number.
        Assert.Equal(Enumerable.Range(0, tanks.Count).Select(static i => (float)i), tanks.Select(SootOn));
    }

    [Fact]
    public void A_change_of_paint_or_properties_shows_at_once()
    {
        var tank = new SceneObject("tank").Add(new MeshRenderer { Mesh = box });
        var other = new SceneObject("other").Add(new MeshRenderer { Mesh = box });
        Assert.Equal(0, SootOn(tank));
        tank.Paint = new Color(1, 0, 0);
        Assert.Equal((Rgba)new Color(1, 0, 0), tank.Refresh(out _).Paint);
        foreach (var soot in new[] { 0.5f, 1f })
        {
            tank.Properties.Set("_Soot", soot);
            Assert.Equal((soot, 0f), (SootOn(tank), SootOn(other)));
        }
        tank.Object.Active = false;
        // Changed while the tank is inactive: if the tank's row were handed to the other one, the
        // tank would come back with the wrong soot.
        other.Properties.Set("_Soot", 0.25f);
        Assert.Equal(0.25f, SootOn(other));
        tank.Object.Active = true;
        Assert.Equal((1f, 0.25f), (SootOn(tank), SootOn(other)));
    }

    [Fact]
    public void Cameras_and_the_sun_take_the_meshes_that_concern_them()
    {
        var tank = new SceneObject("tank") { Position = new Vector3(100, 0, 0) }.Add(new MeshRenderer { Mesh = box });
        tank.Properties.Set("_Soot", 1f);
        new SceneObject("glow").Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Box(default, Vector3.One).Build("glow"),
            CastsShadow = false,
        });
        var meshes = new VisibleMeshes();
        // A mask of -1 has every bit set, so no layer is left out.
        meshes.FindSeen([], layerMask: -1, frame: 1);
        // The tank has a property of its own and so needs a look; the glow has none.
        Assert.Equal([true, false], meshes.Runs.Select(static run => run.HasLooks));
        meshes.Clear();
        meshes.FindCasters([], layerMask: -1);
        // The glow casts no shadow, so the one instance is the tank, whose matrix holds its x of
        // 100 in the last place of the first row.
        Assert.Equal(100, meshes.Instances.ToArray().Single().X.W);
        meshes.Clear();
        tank.Object.Active = false;
        meshes.FindSeen([], layerMask: -1, frame: 2);
        // The glow's box ends at x = 0.5. Were the inactive tank still counted, the bounds would
        // reach 101.
        Assert.InRange(meshes.Bounds.Max.X, 0, 1);
    }

    [Fact]
    public void The_outline_of_a_tank_is_drawn_once_in_each_frame()
    {
        var tank = new SceneObject("tank").Add(new MeshRenderer { Mesh = box });
        tank.Object.Add(new ModelOutline { Width = 2, IsSolidWhenHidden = true });
        var camera = new SceneObject("camera") { Position = new Vector3(0, 0, -20) }.Add<Camera>();
        var view = new CameraView();
        view.Take(camera);
        var outlines = new OutlinedMeshes();
        var drawn = new List<(int Lines, int Shades, int Things)>();
        // The second round shows that what was found in the first frame is not added to again.
        for (var i = 0; i < 2; i++)
        {
            GameLoop.Step();
            // Marks the tank as seen by hand, after the step, because the step moves Clock.Frame
            // on.
            tank.SeenInFrame = Clock.Frame;
            outlines.Find(camera, view);
            drawn.Add((outlines.Lines.Instances.Length, outlines.Shades.Instances.Length, outlines.Things.Instances.Length));
        }
        // Around the tank, eight copies of its mesh make the line and eight more the line's dark rim. Shades, which show a hidden
        // tank, have no rim. The tank itself adds one to each number.
        Assert.Equal([(17, 9, 1), (17, 9, 1)], drawn);
    }

    [Fact]
    public void Bounds_follow_the_object_also_while_it_is_inactive()
    {
        var renderer = new SceneObject("box", active: false) { LocalScale = new(2, 1, 1) }.Add(new MeshRenderer
        {
            Mesh = box,
        });
        renderer.Object.SetPose(new Vector3(5, 0, 0), Rotations.FromEuler(0, 0, 90));
        // The box of 2 x 4 x 2 is stretched to 4 x 4 x 2 and then turned, which swaps the equal x
        // and y. Turning before stretching would give 8 x 2 x 2.
        Assert.True(Vector3.Distance(new Vector3(4, 4, 2), renderer.WorldBounds.Size) < 0.001f);
        Assert.True(Vector3.Distance(new Vector3(5, 0, 0), renderer.WorldBounds.Centre) < 0.001f);
    }

    private static float SootOn(MeshRenderer renderer) =>
        LookTable.Values[(int)renderer.Refresh(out _).Look * LookTable.Width + 5].W;

    /// <summary>
    /// Sorted, so that the order of the groups doesn't matter to the tests.
    /// </summary>
    private static IEnumerable<int> Counts() => Scenery.Groups.Select(group => group.Renderers.Count).Order();
}
