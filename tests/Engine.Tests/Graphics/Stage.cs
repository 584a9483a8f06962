/*
 * Run goes through the scenes in a fixed order and prints a line "name: values" for each check,
 * which PictureTests reads. A scene starts with Begin, adds cameras and boxes, takes a Frame and
 * asks NameAt for the colour at a point that WorldToScreen gives. The window has 200 x 100 pixels
 * and cameras show 10 units of height, so a unit is 10 pixels wide in it.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

/// <summary>
/// The main program of the process that <see cref="PictureTests"/> starts. It draws small scenes in a real window and prints what
/// the tests check, such as the colours of pixels.
/// </summary>
internal static partial class Stage
{
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);
    private static readonly Color Blue = new(0, 0, 1);

    public static int Run()
    {
        Begin();
        Tell("simulation", Simulation.Run());
        // Must be told before the window is opened, because drawing needs the library.
        Tell("library", Simulation.LibraryIsLoaded);
        if (!Window.Open("stage", 200, 100))
            return 1;
        // Starts again from the same seed and date, without which the two simulations could not be
        // compared.
        Begin();
        Tell("simulation with window", Simulation.Run());
        Begin();
        ShowSpace();
        Begin();
        ShowTexture();
        Begin();
        ShowGroundAndShadow();
        Begin();
        ShowWater();
        Begin();
        ShowTrail();
        Begin();
        ShowLeaving();
        Begin();
        ShowInterface();
        Begin();
        MeasureGarbage();
        return 0;
    }

    private static void Begin() => GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));

    private static void ShowSpace()
    {
        var camera = AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        AddBox(new Vector3(6, 2, 5), Red);
        AddBox(new Vector3(-6, 2, 5), Green).Layer = 3;
        // This box and the red one behind it share x and y, so the colour tells which of them is
        // in front.
        AddBox(new Vector3(0, -3, 2), Blue);
        AddBox(new Vector3(0, -3, 6), Red);
        AddBox(new Vector3(-6, -2, 5), Red).Layer = 4;
        // Leaves out layer 4 alone; the green box on layer 3 has to stay visible.
        camera.LayerMask = ~(1 << 4);
        var picture = Frame();
        // The x printed is 160: the middle at 100 plus 6 units of 10 pixels. The depth of 5 makes
        // no difference to it.
        Tell(
            "right",
            NameAt(picture, camera.WorldToScreen(new Vector3(6, 2, 5))),
            (int)camera.WorldToScreen(new Vector3(6, 2, 5)).X);
        Tell("left", NameAt(picture, camera.WorldToScreen(new Vector3(-6, 2, 5))));
        Tell("nearer", NameAt(picture, camera.WorldToScreen(new Vector3(0, -3, 2))));
        Tell("hidden layer", NameAt(picture, camera.WorldToScreen(new Vector3(-6, -2, 5))));
    }

    private static void ShowTexture()
    {
        var texture = new RenderTexture("preview", 40, 20);
        var camera = AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        camera.Target = texture;
        camera.Background = Color.Clear;
        // At 2 pixels per unit the box covers x from 28 to 32 of the texture, so pixel 30 lies on
        // it and pixel 10 beside it.
        AddBox(new Vector3(5, 0, 0), Green);
        Frame();
        var picture = texture.Picture;
        Tell("texture", NameAt(picture, new Vector3(30, 10, 0)), picture[10, 10].A, picture[30, 10].A);
    }

    private static void ShowGroundAndShadow()
    {
        Quality.Level = 2;
        // Looks straight down, with z pointing up in the picture.
        var camera = AddCamera(new Vector3(0, 10, 0), Rotations.Look(-Vector3.UnitY, Vector3.UnitZ));
        camera.ShowsGroundMarks = true;
        // The light falls at 45 degrees towards greater x, so a point at height h throws its
        // shadow h units to the right.
        camera.Lighting.SunDirection = Vector3.Normalize(new Vector3(1, -1, 0));
        new SceneObject("ground").Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0).Plain(0xFFFFFF).Box(new(0, -1, 0), new(40, 2, 40)).Build("ground"),
            Material = Material.Ground,
        });
        // Spans x from -5 to -3 and heights from 1 to 3, so its shadow lies on the ground between
        // x = -4 and 0. Of the places checked below, -2 is in it, while -6.5 and 1 are on either
        // side.
        AddBox(new Vector3(-4, 2, 2), Green);
        new SceneObject("mark") { LocalPosition = new(4, 0, -2) }.Add(new GroundMark
        {
            Region = Sprites.Full,
            Colour = Red,
            Size = new(2, 2),
        });
        var picture = Frame();
        Tell("mark", NameAt(picture, camera.WorldToScreen(new Vector3(4, 0, -2))));
        Tell(
            "shadow",
            BrightnessAt(picture, camera, -2) < BrightnessAt(picture, camera, -6.5f) * 0.8f,
            BrightnessAt(picture, camera, 1) > BrightnessAt(picture, camera, -2) * 1.2f);
    }

    private static void ShowWater()
    {
        var camera = AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        // The first is nearer to the camera than the water at z = 0, the second lies behind it.
        var (floating, sunken) = (new Vector3(4, 0, -4), new Vector3(-4, 0, 4));
        AddBox(floating, Green).Require<MeshRenderer>().Material = new Material("arrow", Surface.Transparent);
        AddBox(sunken, Red).Require<MeshRenderer>().Material = new Material("badge", Surface.Decal);
        foreach (var place in (Vector3[])[floating, sunken])
            AddBox(place with { Z = 0 }, Blue).Require<MeshRenderer>().Material = new Material("water", Surface.Water);
        var picture = Frame();
        Tell("water", NameAt(picture, camera.WorldToScreen(floating)), NameAt(picture, camera.WorldToScreen(sunken)));
    }

    private static void ShowTrail()
    {
        var camera = AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        var shell = new SceneObject("shell");
        shell.Add(new Trail { Time = 0.5f, Width = 2, Colour = Green });
        Fly(new Vector3(-8, 3, 0));
        // The shell flew from x = -8 to -4 in ten steps of 0.4, so -6 is the middle of its trail.
        var first = NameAt(Frame(), camera.WorldToScreen(new Vector3(-6, 3, 0)));
        shell.Active = false;
        Fly(new Vector3(4, -3, 0));
        var picture = Frame();
        // The last point, (0, 0, 0), lies halfway between the first flight's end at (-4, 3) and
        // the second one's start at (4, -3), just where a false line would run.
        Tell(
            "trail", first, NameAt(picture, camera.WorldToScreen(new Vector3(6, -3, 0))),
            NameAt(picture, camera.WorldToScreen(new Vector3(0, 0, 0))));
        // Longer than the trail's time of 0.5 seconds.
        GameLoop.StepFor(0.7);
        Tell("old trail", NameAt(Frame(), camera.WorldToScreen(new Vector3(6, -3, 0))));

        void Fly(Vector3 from)
        {
            // Moved before it is switched on, so that the new trail begins at the new place.
            shell.Position = from;
            shell.Active = true;
            for (var x = 0; x < 10; x++)
            {
                GameLoop.Step();
                shell.Position += new Vector3(0.4f, 0, 0);
            }
        }
    }

    private static void ShowLeaving()
    {
        AddCamera(new Vector3(0, 0, -10), Quaternion.Identity);
        var box = AddBox(Vector3.Zero, Red);
        var watcher = box.Add<Watcher>();
        GameLoop.StepFor(0.1);
        // Taken while the box is in view, where 0 calls are expected. One call must follow once it
        // is far above the view, and not one per frame.
        var before = watcher.Calls;
        box.Position = new Vector3(0, 100, 0);
        GameLoop.StepFor(0.1);
        Tell("unseen", before, watcher.Calls, box.Require<MeshRenderer>().IsSeen);
    }

    private static void MeasureGarbage()
    {
        AddCamera(new Vector3(0, 3, -10), Quaternion.Identity).ShowsGroundMarks = true;
        // Makes four rows of five: box 7, for example, stands at x = 0 and y = -1. A property of
        // its own gives each box a look.
        for (var i = 0; i < 20; i++)
            AddBox(new Vector3(i % 5 * 2 - 4, i / 5 * 2 - 3, 2), Red).Properties().Set("_CamoScale", 1f);
        var fire = new SceneObject("fire");
        foreach (var settings in (ParticleSettings[])
        [
            ParticleKinds.Fire,
            ParticleKinds.Smoke,
            ParticleKinds.Debris with { Loops = true, PerSecond = 20 },
        ])
            fire.Add(new ParticleSystem { Settings = settings });
        fire.Add<Trail>();
        fire.Add<PointLight>();
        // The eight seconds let particles and trail reach a steady state before anything is
        // measured. They need not be painted, but the measured seconds are.
        Window.IsPainted = false;
        GameLoop.StepFor(8);
        Window.IsPainted = true;
        Tell("garbage", GarbageOfASecond());
    }

    /// <summary>
    /// Returns the number of bytes that a second of game time allocates. This is the smallest of four measurements, because on a
    /// busy machine the window's first focus or pointer event may fall into one of them.
    /// </summary>
    private static long GarbageOfASecond() => Enumerable.Range(0, 4).Min(static _ =>
    {
        // Counts this thread alone, so what other threads allocate doesn't disturb the number.
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.StepFor(1);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });

    private static PropertySet Properties(this SceneObject box) => box.Require<MeshRenderer>().Properties;

    private static Picture Frame()
    {
        // The step comes first, so that the captured window shows what the scene has just set up.
        GameLoop.Step();
        return Window.Capture();
    }

    private static Camera AddCamera(Vector3 at, Quaternion turned)
    {
        // A black background lets NameAt report "black" where nothing is drawn.
        var camera = new SceneObject("camera").Add(new Camera { HalfHeight = 5, Background = Color.Black });
        camera.Object.SetPose(at, turned);
        return camera;
    }

    private static SceneObject AddBox(Vector3 at, Color colour)
    {
        var box = new SceneObject("box") { LocalPosition = at };
        box.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Painted().Box(default, new(2, 2, 2)).Build("box"),
            Paint = colour,
        });
        return box;
    }

    private static string NameAt(Picture picture, Vector3 point)
    {
        // Screen points count y from the bottom and rows of the picture from the top: y = 70 in a
        // height of 100 is row 29.
        var pixel = picture[(int)point.X, picture.Height - 1 - (int)point.Y];
        // A channel counts from 61 upwards, which leaves room for faces darkened by shading. Two
        // or more strong channels, as in white, give "mixed".
        return (pixel.R > 60, pixel.G > 60, pixel.B > 60) switch
        {
            (true, false, false) => "red",
            (false, true, false) => "green",
            (false, false, true) => "blue",
            (false, false, false) => "black",
            _ => "mixed",
        };
    }

    private static float BrightnessAt(Picture picture, Camera camera, float x)
    {
        var point = camera.WorldToScreen(new Vector3(x, 0, 2));
        // Green stands for brightness, as the ground is white. The line z = 2 runs through the
        // middle of the box and its shadow.
        return picture[(int)point.X, picture.Height - 1 - (int)point.Y].G;
    }

    /// <summary>
    /// The fixture of PictureTests splits at the first ": ", so a name must not contain one. Truth
    /// values are printed as "True" and "False".
    /// </summary>
    private static void Tell(string about, params ReadOnlySpan<object> values) =>
        Console.WriteLine($"{about}: {string.Join(" ", values.ToArray())}");

    private sealed class Watcher : Component, IUnseen
    {
        public int Calls { get; private set; }

        public void OnUnseen() => Calls++;
    }
}
