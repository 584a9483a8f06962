/*
 * Checks that objects moved by physics steps are drawn gliding between two steps, while the rules
 * of the game still see whole steps. Bodies, a Follower or a Placer move things in OnPhysicsStep,
 * and Eyes then reads the same Position twice a frame: in OnFrame it gets the real place, in
 * OnLateFrame the drawn one. The static switch StepMotion.IsWanted turns the gliding on for these
 * tests, and Dispose turns it off so that it does not reach others.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Objects;

/// <summary>Tests how objects that physics steps move are drawn between two steps when there is a window.</summary>
public class StepMotionTests : World
{
    private const float Speed = 12;

    public StepMotionTests() => StepMotion.IsWanted = true;

    public override void Dispose()
    {
        StepMotion.IsWanted = false;
        base.Dispose();
    }

    [Fact]
    public void The_picture_glides_with_a_body_its_turret_and_its_camera_while_the_rules_see_whole_steps()
    {
        var tank = new SceneObject("tank");
        tank.Add(new Body { IsKinematic = true, Velocity = Vector3.UnitX * Speed });
        var turret = new SceneObject("turret", tank) { LocalPosition = Vector3.UnitY }.Add<Eyes>();
        var camera = new SceneObject("camera").Add<Follower>();
        camera.Target = tank;
        var watcher = camera.Object.Add<Eyes>();
        GameLoop.StepFor(0.5);
        // The first half second is thrown away, because the moves recorded at the start are not
        // yet even.
        turret.Forget();
        watcher.Forget();
        GameLoop.StepFor(1);

        // At 60 frames a second, a speed of 12 gives 12 / 60 = 0.2 m for each drawn frame.
        Assert.All(turret.ShownMoves, move => Assert.Equal(Speed / 60, move, 0.0005f));
        Assert.All(watcher.ShownMoves, move => Assert.Equal(Speed / 60, move, 0.0005f));
        // There are fewer physics steps than frames, so in some frames the real place does not
        // move at all.
        Assert.Contains(turret.RealMoves, move => move == 0);
        // The Follower reads the tank before the body has moved in that step, so it adds one step
        // of travel to end up level with it.
        Assert.Equal(turret.Position.X, camera.Position.X);
    }

    [Fact]
    public void What_is_put_somewhere_is_seen_there_at_once()
    {
        var shell = new SceneObject("shell");
        var body = shell.Add(new Body { IsKinematic = true, Velocity = Vector3.UnitX * Speed });
        var eyes = shell.Add<Eyes>();
        GameLoop.StepFor(0.5);

        body.Velocity = default;
        shell.Position = new Vector3(1, 2, 3);
        GameLoop.Step();
        Assert.Equal(new Vector3(1, 2, 3), eyes.Shown);

        // The picture must not glide to the new place when a pool gives an object out again within the step that moved it, or
        // when a step puts it far away.
        var placer = new SceneObject("placer").Add<Placer>();
        placer.Shell = shell;
        // The short way of 3 m is shown at once only because the object is switched off and on,
        // the 30 m because of the distance alone.
        foreach (var (metres, isReused) in new[] { (3, true), (30, false) })
        {
            placer.Way = Vector3.UnitX * metres;
            placer.IsReused = isReused;
            // One and a half steps end the frame between two physics steps, where a gliding object
            // would be drawn short of its real place.
            GameLoop.Step(Clock.PhysicsStep * 1.5);
            Assert.Equal(shell.Position, eyes.Shown);
        }

        // An object that is moved after the physics steps of a frame stays where it was put.
        placer.Way = Vector3.UnitX;
        placer.LatePlace = new Vector3(7, 8, 9);
        GameLoop.Step(Clock.PhysicsStep * 1.5);
        // Putting the real place back after drawing must not overwrite what OnLateFrame has
        // written.
        Assert.Equal(placer.LatePlace, shell.Position);
    }

    private sealed class Follower : Component
    {
        public SceneObject? Target { get; set; }

        protected internal override void OnPhysicsStep() =>
            Position = Target!.Position + Vector3.UnitX * (Speed * Clock.PhysicsStep);
    }

    private sealed class Placer : Component
    {
        public SceneObject? Shell { get; set; }

        public Vector3 Way { get; set; }

        public bool IsReused { get; set; }

        public Vector3? LatePlace { get; set; }

        protected internal override void OnPhysicsStep()
        {
            Shell!.Active = !IsReused;
            Shell.Position += Way;
            Shell.Active = true;
        }

        /// <summary>
        /// Without a LatePlace this writes back the position it has just read.
        /// </summary>
        protected internal override void OnLateFrame() => Shell!.Position = LatePlace ?? Shell.Position;
    }

    private sealed class Eyes : Component
    {
        private Vector3 real;

        public Vector3 Shown { get; private set; }

        public List<float> RealMoves { get; } = [];

        public List<float> ShownMoves { get; } = [];

        public void Forget()
        {
            RealMoves.Clear();
            ShownMoves.Clear();
        }

        protected internal override void OnFrame()
        {
            RealMoves.Add(Position.X - real.X);
            real = Position;
        }

        protected internal override void OnLateFrame()
        {
            ShownMoves.Add(Position.X - Shown.X);
            Shown = Position;
        }
    }
}
