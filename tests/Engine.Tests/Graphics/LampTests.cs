/*
 * Moves a camera over a row of lamps, more than are lit at once, and compares the lights of
 * successive frames. View and lights are taken anew at every 0.1 of the way, and no light may
 * change by more than 0.1 between two frames.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;

namespace Ironvale.Engine.Tests.Graphics;

public class LampTests : World
{
    [Fact]
    public void Of_too_many_lights_none_goes_on_or_off_at_once_and_a_strong_one_lasts_longest()
    {
        for (var x = 0; x < 40; x++)
            new SceneObject("Lamp") { Position = new Vector3(x * 4, 0, 0) }.Add(new PointLight { Range = 13 });
        var fire = new SceneObject("Fire") { Position = new Vector3(80, 0, 8) }.Add(new PointLight { Range = 30, Intensity = 4 });
        new SceneObject("Out") { Position = new Vector3(80, 0, 9) }.Add(new PointLight { Intensity = 4 }).Object.Active = false;
        var camera = new SceneObject("Camera").Add(new Camera { HalfHeight = 40 });
        camera.Object.SetPose(new Vector3(0, 50, 0), Rotations.FromEuler(90, 0, 0));
        var view = new CameraView();
        var before = new Dictionary<float, float>();
        for (var x = 40f; x < 120; x += 0.1f)
        {
            camera.Object.Position = new Vector3(x, 50, 0);
            view.Take(camera);
            var values = new FrameValues();
            Lamps.Fill(camera, view, ref values);
            var now = new Dictionary<float, float>();
            // The key joins both coordinates: the fire at x = 80, z = 8 becomes 80.08 and the
            // inactive one 80.09. Lights are matched by place because their index may change
            // between frames.
            for (var i = 0; i < values.LightCount; i++)
                now[values.Lights[i].Place.X + values.Lights[i].Place.Z / 100] = values.Lights[i].Colour.X;
            // A light missing from one of the frames counts as 0 there, so a sudden start or end
            // fails too. The first frame has nothing to compare with.
            foreach (var lamp in now.Keys.Union(before.Keys).Where(_ => before.Count > 0))
                Assert.InRange(MathF.Abs(now.GetValueOrDefault(lamp) - before.GetValueOrDefault(lamp)), 0, 0.1f);
            if (MathF.Abs(x - 80) < 25)
                Assert.Equal(fire.Intensity * fire.Colour.R, now[80.08f], 0.001f);
            Assert.DoesNotContain(80.09f, now.Keys);
            before = now;
        }
    }
}
