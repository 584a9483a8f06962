/*
 * Checks how cameras map between world and screen, what they show, which one is the main camera,
 * and some settings of the window and the texture quality. The expected numbers rest on a window
 * of 1280 by 720 pixels with its middle at (640, 360). Window and Quality hold static state, so
 * the tests that resize the window or change the quality put the usual values back before they
 * assert, and a failure does not spill over into other tests.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class CameraTests : World
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Points_and_pixels_lead_to_each_other(bool isOrthographic)
    {
        var camera = new SceneObject("camera").Add(new Camera { IsOrthographic = isOrthographic });
        camera.Object.SetPose(new Vector3(3, 20, -10), Rotations.FromEuler(50, 30, 0));
        var ahead = camera.ScreenToRay(new Vector2(640, 360));
        // Finds where the middle ray meets the ground at height 0. Starting at height 20 and
        // falling 0.77 per unit, it gets there after about 26 units.
        var middle = ahead.At(-ahead.Origin.Y / ahead.Direction.Y);
        var point = middle + camera.Object.Right * 2 + camera.Object.Up;

        var pixel = camera.WorldToScreen(point);

        Assert.True(
            pixel.X > 650 && pixel.Y > 365, $"What lies right of the middle and above it is drawn there, not at {pixel}.");
        // A square is drawn as a square, whatever the window's shape.
        var right = camera.WorldToScreen(middle + camera.Object.Right).X - 640;
        // Pixel Y grows upwards, so one unit to the right and one unit up must give the same
        // positive offset.
        Assert.Equal(right, camera.WorldToScreen(middle + camera.Object.Up).Y - 360, 0.1f);
        // Z is the depth along the camera's forward axis, not the straight distance to the point;
        // ScreenToWorld needs it to find the point again.
        Assert.Equal(Vector3.Dot(point - camera.Position, camera.Object.Forward), pixel.Z, 0.01f);
        Assert.True(Vector3.Distance(point, camera.ScreenToWorld(pixel)) < 0.01f);
        var ray = camera.ScreenToRay(new Vector2(pixel.X, pixel.Y));
        // With a direction of length 1, the length of this cross product is the point's distance
        // from the ray.
        Assert.True(Vector3.Cross(point - ray.Origin, ray.Direction).Length() < 0.01f);
    }

    /// <summary>
    /// A half height of 9 in a 16:9 window gives a half width of 16. A margin of 2 widens this to
    /// 18 by 11, so (17, -10) is shown and X = -19 is not.
    /// </summary>
    [Theory]
    [InlineData(15, 8, 0, true)]
    [InlineData(17, 0, 0, false)]
    [InlineData(-17, 0, 0, false)]
    [InlineData(0, 10, 0, false)]
    [InlineData(0, -10, 0, false)]
    [InlineData(17, -10, 2, true)]
    [InlineData(-19, 0, 2, false)]
    public void A_camera_shows_what_lies_within_its_picture_and_the_margin(float x, float y, float margin, bool isShown)
    {
        var camera = new SceneObject("camera").Add(new Camera { IsOrthographic = true, HalfHeight = 9 });
        Assert.Equal(isShown, camera.Shows(new Vector3(x, y, 5), margin));
    }

    [Theory]
    [InlineData(1280, 900)]
    [InlineData(1500, 720)]
    public void The_picture_follows_each_change_of_the_window_and_a_preview_only_its_texture(int width, int height)
    {
        var screen = new SceneObject("screen").Add<Camera>();
        var texture = new RenderTexture("preview", 80, 60);
        var preview = new SceneObject("preview").Add(new Camera { Target = texture });
        Window.Resize(width, height);
        texture.Resize(width == 1280 ? 80 : 50, width == 1280 ? 50 : 60);
        // Both values are read before the window gets its usual size back, since the aspect
        // follows each change.
        var shapes = (screen.Aspect, preview.Aspect);
        Window.Resize(1280, 720);
        Assert.Equal(((float)width / height, width == 1280 ? 80 / 50f : 50 / 60f), shapes);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_closed_window_ends_the_program_unless_it_has_a_question(bool? mayClose, bool ends)
    {
        // With null no question is set, and closing then ends the program directly.
        Window.MayClose = mayClose is { } answer ? () => answer : null;
        Window.AskToClose();
        Assert.Equal(ends, GameLoop.IsQuitting);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(4, false, false)]
    [InlineData(4, true, true)]
    public void Textures_are_halved_at_the_lowest_quality_or_where_memory_is_short(int level, bool isShort, bool areHalved)
    {
        Quality.Level = level;
        Quality.HalfTextures = isShort;
        // Level 0 halves textures by itself, and the memory setting does so at level 4 as well.
        var found = Quality.HalvesTextures;
        Quality.Level = 4;
        Quality.HalfTextures = false;
        Assert.Equal(areHalved, found);
    }

    [Fact]
    public void The_main_camera_is_the_last_that_draws_onto_the_screen()
    {
        var sky = new SceneObject("sky").Add(new Camera { Depth = -1 });
        var battle = new SceneObject("battle").Add<Camera>();
        // This camera has the greatest depth but draws into a texture, so it is passed over.
        new SceneObject("preview").Add(new Camera { Depth = 5, Target = new RenderTexture("preview", 8, 8) });
        Assert.Same(battle, Camera.Main);
        // Raising the depth above battle's default takes effect at the next query, as does
        // deactivating the object below.
        sky.Depth = 1;
        Assert.Same(sky, Camera.Main);
        sky.Object.Active = false;
        Assert.Same(battle, Camera.Main);
    }
}
