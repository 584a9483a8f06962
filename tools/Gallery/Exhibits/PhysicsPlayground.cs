/*
 * A small physics scene that runs by itself and can be played with. Show builds the board, the
 * wall, the dominoes, the ramp and the pad, nearly all through Place, then sets up the camera and
 * throws a first ball. A mass of 0 makes a part fixed; anything heavier gets a Body and falls. The
 * thrower sits on the camera, because it needs the camera to turn a click into a ray, while its
 * static Throw also serves the ramp and the first ball.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Dominoes, a wall, a ramp, and a pad that lights up under a weight. A click throws a ball.</summary>
public class PhysicsPlayground : Exhibit
{
    private static readonly int[] Paints = [0xE2574C, 0xF2A541, 0x4E8AD0, 0x6FB35B, 0xF0E3C8];

    public override string About => "falling dominoes, a wall, a ramp and a pad; a click throws a ball";

    /// <summary>
    /// The first ball reaches the wall after about half a second: x goes from -1 to 5.5 and z from
    /// -7 to 3. The rest of the time is for the bricks to fall.
    /// </summary>
    public override float SecondsBeforePicture => 2.6f;

    public override void Show()
    {
        // One unit thick and centred at -0.5, so its top lies at height 0, from which the other
        // parts are measured.
        Place("Board", new(0, -0.5f, 0), new(26, 1, 15), 0x7C9A72, 0);
        AddWall(new(5.5f, 0, 3.5f));
        AddDominoes();
        AddRamp();
        AddPad(new(2.5f, 0, -4.5f));

        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 8;
        camera.Background = Color.FromRgb(0xECE2D0);
        var rotation = Rotations.FromEuler(38, 24, 0);
        // Moves the camera 50 units back along its own line of sight, so that the middle of the
        // board stays in the middle of the view.
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0, -50), rotation), rotation);
        camera.Object.Add<BallThrower>();
        // The first ball flies by itself, so that a picture shows the wall break.
        BallThrower.Throw(new(-1, 3, -7), new(13, 1, 20));
    }

    /// <summary>Places a painted box that physics moves, or a fixed part of the scenery when its mass is 0.</summary>
    private static SceneObject Place(
        string name, Vector3 centre, Vector3 size, int paint, float mass, float turn = 0, float tilt = 0)
    {
        var box = new SceneObject(name) { LocalPosition = centre, LocalRotation = Rotations.FromEuler(tilt, turn, 0) };
        box.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Painted().Vary(0.04f).Box(default, size, 0.05f).Build(name),
            Paint = Color.FromRgb(paint),
        });
        box.Add(new BoxCollider { Size = size });
        // Without a Body the box still has its collider, so others hit it but it doesn't move.
        if (mass > 0)
            box.Add(new Body { Mass = mass });
        return box;
    }

    private static void AddWall(Vector3 foot)
    {
        for (var row = 0; row < 7; row++)
        {
            for (var column = 0; column < 6; column++)
            {
                // Odd rows are shifted by half a brick, as in a real wall: the first brick stands
                // at -2.55 in row 0 and at -2.04 in row 1. The factor 1.02 leaves a narrow gap
                // between bricks one unit wide, so they don't overlap at the start.
                var at = foot + new Vector3((column - 2.5f + row % 2 * 0.5f) * 1.02f, 0.25f + row * 0.5f, 0);
                Place("Brick", at, new(1, 0.5f, 0.5f), Paints[(row + column) % 2 == 0 ? 0 : 4], 4);
            }
        }
    }

    private static void AddDominoes()
    {
        for (var i = 0; i < 24; i++)
        {
            // The dominoes stand on an arc of radius 4.6, from 200 degrees down to 4.5. A step of
            // 8.5 degrees is about 0.68 units, less than their height of 1.5, so each can reach
            // the next.
            var angle = 200 - i * 8.5f;
            var at = new Vector3(-5.5f, 0.75f, 0.5f) + 4.6f * Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, angle, 0));
            // Turned by a quarter against the radius, so that the flat side faces the next domino
            // along the arc.
            var domino = Place("Domino", at, new(0.8f, 1.5f, 0.2f), Paints[i % 5], 2, angle - 90);
            // Only the first is pushed, 0.7 above its centre and so close to its upper edge, which
            // tips it over rather than sliding it.
            if (i == 0)
                domino.Require<Body>().Push(domino.Forward * 6, domino.Position + new Vector3(0, 0.7f, 0));
        }
    }

    private static void AddRamp()
    {
        Place("Ramp", new(-6, 1.1f, 0.6f), new(2, 0.2f, 6), 0xB98D5C, 0, tilt: 22);
        // Five small balls without speed fall onto the ramp, alternating between x = -6.4 and
        // -5.6. Each starts 0.8 higher than the one before, so they don't overlap and arrive one
        // after another.
        for (var i = 0; i < 5; i++)
            BallThrower.Throw(new(-6.4f + i % 2 * 0.8f, 3.2f + i * 0.8f, -1.2f - i * 0.2f), default, 0.35f, Paints[i]);
    }

    private static void AddPad(Vector3 at)
    {
        var pad = Place("Pad", at + new Vector3(0, 0.05f, 0), new(3, 0.1f, 3), 0x5A6470, 0);
        // The plate's solid collider is switched off while it is still the only one, so Require
        // can't find the trigger instead. The trigger added below reaches 2 units up from the
        // plate's centre and only reports touches.
        pad.Require<BoxCollider>().Enabled = false;
        pad.Add<Pad>();
        pad.Add(new BoxCollider { Centre = new(0, 1, 0), Size = new(3, 2, 3), IsTrigger = true });
        // Starts above the trigger, its lower edge at 3.45, so the pad is dark at first and lights
        // up when the box falls into it.
        Place("Visitor", at + new Vector3(0.3f, 4, 0), new(1.1f, 1.1f, 1.1f), Paints[2], 10, 20);
    }

    /// <summary>Lights up while anything stands on it.</summary>
    private sealed class Pad : Component, ITouchBegan, ITouchEnded
    {
        /// <summary>
        /// How many touches are going on. A count is needed and not a flag: when one of two boxes
        /// leaves, 1 remains and the pad stays lit.
        /// </summary>
        private int visitors;

        public void OnTouchBegan(Touch touch) => Count(1);

        public void OnTouchEnded(Touch touch) => Count(-1);

        private void Count(int change)
        {
            visitors += change;
            // The dark colour is the one with which AddPad paints the plate, so an empty pad looks
            // as it did at the start.
            Object.Require<MeshRenderer>().Paint = Color.FromRgb(visitors > 0 ? 0xFFC24B : 0x5A6470);
        }
    }

    private sealed class BallThrower : Component
    {
        /// <summary>
        /// The mass grows in proportion to the radius: 36 for the usual 0.6 and 21 for the 0.35 of
        /// the balls on the ramp.
        /// </summary>
        public static void Throw(Vector3 from, Vector3 velocity, float radius = 0.6f, int paint = 0x3C4450)
        {
            var ball = new SceneObject("Ball") { LocalPosition = from };
            ball.Add(new MeshRenderer
            {
                Mesh = new MeshBuilder().Painted().Vary(0.05f).Ball(default, radius).Build("ball"),
                Paint = Color.FromRgb(paint),
            });
            ball.Add(new SphereCollider { Radius = radius });
            ball.Add(new Body { Mass = 60 * radius, Velocity = velocity });
        }

        protected override void OnFrame()
        {
            if (!Mouse.WasPressed())
                return;
            var ray = Object.Require<Camera>().ScreenToRay(Mouse.Position);
            // Starts 32 units along the ray, which is well in front of the camera but still short
            // of the board's middle, 50 units away, and flies on in the direction of the click.
            Throw(ray.Origin + ray.Direction * 32, ray.Direction * 30);
        }
    }
}
