/*
 * Tests five small pieces of scenery that move or react by themselves: a screen with changing
 * pictures, a car, a trigger that switches objects on, sails and a boat, and vultures. Each test
 * builds its own objects, advances the game loop by a known time and looks at the result. Visitors
 * are kinematic bodies with a collider, which triggers can notice while gravity leaves them where
 * they are.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Life;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat;

/// <summary>Small components that bring scenery to life.</summary>
public class SceneryTests : GameTest
{
    // The texture is a sheet of several pictures. They are numbered row by row, from the top left corner.
    [Theory]
    [InlineData(128, 0, 0, 0, 0)]
    [InlineData(128, 0, 5, 128, 128)]
    [InlineData(128, 0, 2.9f, 256, 0)]
    [InlineData(100, 20, 4, 20, 140)]
    public void A_sheet_shows_the_picture_that_is_asked_for(float size, float padding, float frame, float x, float y)
    {
        var whole = new MeshBuilder().Sheet(default, Vector3.UnitX, Vector3.UnitY).Build("screen");
        var screen = new SceneObject("screen");
        screen.Add(new MeshRenderer { Mesh = whole });
        screen.Add(new AnimatedMaterial
        {
            mesh = whole,
            imageSize = 512,
            frameSize = size,
            framePadding = padding,
            frameFloat = frame,
        });
        GameLoop.Step();
        // The coordinates are read from the renderer's mesh after the step. Their smallest values
        // are the picture's top left corner. With 128 pixels there are four pictures in a row, so
        // number 5 is in the second column and row, and 2.9 still shows number 2. With padding,
        // pictures start every 120 pixels from 20 on, so number 4 opens the second row at (20,
        // 140).
        var shown = screen.Require<MeshRenderer>().Mesh!.TextureCoordinates!;
        Assert.Equal(x / 512, shown.Min(static one => one.X), 0.0001f);
        Assert.Equal(y / 512, shown.Min(static one => one.Y), 0.0001f);
    }

    [Fact]
    public void A_car_drives_to_the_end_of_its_line_and_starts_over()
    {
        var car = new SceneObject("car");
        car.Add(new SimpleCarScript { endPoint = new Vector3(6, 0, 0) });
        GameLoop.StepFor(1);
        Assert.Equal(3, car.Position.X, 0.1f);
        // At an even 3 metres a second the car would be at about 5.4 now. A place below 0.6 means
        // that it has gone back to its start.
        GameLoop.StepFor(0.8);
        Assert.InRange(car.Position.X, 0, 0.6f);
    }

    [Fact]
    public void A_vehicle_in_a_trigger_switches_objects_on_one_after_the_other()
    {
        var things = Enumerable.Range(0, 3).Select(static _ => new SceneObject("thing") { Active = false }).ToArray();
        var gate = new SceneObject("gate");
        gate.Add(new BoxCollider { IsTrigger = true });
        gate.Add(new EnableOnTrigger { m_ObjectoToEnable = things });
        // The gate gets a frame of its own before the guest appears, so that nothing is in the
        // trigger at first.
        GameLoop.Step();
        var guest = new SceneObject("guest");
        guest.Add(new Body { IsKinematic = true });
        guest.Add<BoxCollider>();
        var counts = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            GameLoop.Step();
            counts.Add(things.Count(static thing => thing.Active));
        }
        // Distinct keeps the order of first appearance, so this fails if two objects come on
        // within one step, or if none is on after the first. Steps in which nothing changes are
        // allowed.
        Assert.Equal([1, 2, 3], counts.Distinct());
    }

    [Fact]
    public void Sails_turn_and_a_boat_rocks_but_keeps_its_heading()
    {
        var sails = new SceneObject("sails").Add(new WindmillRotation { rotationSpeed = 60 }).Object;
        var boat = new SceneObject("boat") { Rotation = Rotations.FromEuler(0, 70, 0) };
        boat.Add<SimpleBoatScript>();
        GameLoop.StepFor(1);
        // 60 degrees a second for one second.
        Assert.Equal(60, Rotations.Angle(Quaternion.Identity, sails.Rotation), 2f);
        // An upright boat would have exactly 1. The range stands for a tilt between about 1 and 26
        // degrees, so the boat must lean, but not far.
        Assert.InRange(boat.Up.Y, 0.9f, 0.9999f);
        Assert.Equal(70, Rotations.ToEuler(boat.Rotation).Y, 2f);
    }

    [Fact]
    public void Vultures_sit_until_a_tank_comes_and_circle_from_then_on()
    {
        Vultures.Sit(new SceneObject("bones"), new Vector3(0, 1, 0), new Vector3(0, 1, 2));
        GameLoop.StepFor(0.5);
        Assert.Equal((2, 0), Count());
        var guest = new SceneObject("guest") { Position = new Vector3(5, 0, 0) };
        guest.Add(new Body { IsKinematic = true });
        guest.Add<BoxCollider>();
        GameLoop.StepFor(0.5);
        Assert.Equal((0, 2), Count());

        // A search leaves out inactive objects, so a vulture counts only in the state that it is
        // in now.
        static (int Sitting, int Flying) Count() => (Scenes.FindAll<EnableOnDisable>().Count, Scenes.FindAll<Circling>().Count);
    }
}
