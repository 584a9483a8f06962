/*
 * Pins down when the game loop calls the hooks of components and what survives a change of world.
 * Recorder writes its hooks into the list that a test gives it, and the test compares that list
 * with the expected order after stepping the loop by hand. Small components such as Counter,
 * EndsItself and Throws stand for one behaviour each. The loop, the clock and other settings are
 * static, so GameLoop.Begin has to bring them back to their defaults.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.Objects;

public class LifecycleTests : World
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the list starts empty.
    /// </summary>
    private readonly List<string> calls = [];

    [Fact]
    public void A_frame_calls_hooks_modules_and_routines_in_their_order()
    {
        var recorder = new SceneObject("a").Add(new Recorder { Calls = calls });
        foreach (var phase in new[] { LoopPhase.Simulate, LoopPhase.Animate, LoopPhase.Layout, LoopPhase.Draw })
            GameLoop.Attach(phase, () => calls.Add(phase.ToString()));
        recorder.StartRoutine(Steps());
        // A frame as long as one physics step makes OnPhysicsStep run exactly once.
        GameLoop.Step(Clock.PhysicsStep);

        Assert.Equal(
            ["created a", "enabled a", "routine starts", "first a", "step a", "Simulate", "frame a", "routine resumes",
                "Animate", "late a", "Layout", "Draw", "routine after drawing"],
            calls);

        // The first part runs inside StartRoutine, before the frame. A yielded null resumes after
        // OnFrame in the same frame here, and EndOfFrame only after Draw.
        IEnumerator<Wait?> Steps()
        {
            calls.Add("routine starts");
            yield return null;
            calls.Add("routine resumes");
            yield return Wait.EndOfFrame;
            calls.Add("routine after drawing");
        }
    }

    [Fact]
    public void An_inactive_object_is_created_at_its_first_activation_and_only_then()
    {
        var parent = new SceneObject("parent", active: false);
        var child = new SceneObject("child", parent);
        child.Add(new Recorder { Calls = calls });
        // This object is inactive itself, so activating the parent doesn't reach it and it must
        // add nothing to the list.
        new SceneObject("resting", parent, active: false).Add(new Recorder { Calls = calls });
        Assert.Empty(calls);

        // Creation happens at the first activation only; the second just enables. Destroying an
        // enabled object disables it first.
        parent.Active = true;
        parent.Active = false;
        parent.Active = true;
        child.Destroy();

        Assert.Equal(
            ["created child", "enabled child", "disabled child", "enabled child", "disabled child", "destroyed child"], calls);
    }

    [Fact]
    public void Who_leaves_takes_nobody_else_out_of_the_frame()
    {
        // With 40 of 60 gone, the places of the others may shift. Each survivor must still get one
        // call per frame, neither skipped nor doubled: 3 in three steps, and 2 for number 45,
        // which goes before the last.
        var counters = Enumerable.Range(0, 60).Select(static i => new SceneObject($"{i}").Add<Counter>()).ToList();
        GameLoop.Step();
        foreach (var gone in counters.Take(40))
            gone.Object.Destroy();
        GameLoop.Step();
        counters[45].Object.Destroy();
        GameLoop.Step();
        Assert.All(counters.Skip(40), one => Assert.Equal(one == counters[45] ? 2 : 3, one.Frames));

        // An object of the old world can still be destroyed after the next world has begun.
        GameLoop.Begin();
        var first = new SceneObject("first").Add<Counter>();
        // Removing this one from the loop must not take out the new object, which may have the
        // same place in the new world.
        counters[40].Object.Destroy();
        GameLoop.Step();
        Assert.Equal(1, first.Frames);
    }

    [Fact]
    public void What_comes_back_has_its_first_frame_only_once()
    {
        var recorder = new SceneObject("a").Add(new Recorder { Calls = calls });
        // The object has three active frames with a pause after each, and only the first of them
        // may call OnFirstFrame.
        for (var i = 0; i < 3; i++)
        {
            GameLoop.Step();
            recorder.Object.Active = false;
            GameLoop.Step();
            recorder.Object.Active = true;
        }
        Assert.Single(calls, "first a");
    }

    [Fact]
    public void An_action_that_posts_another_one_leaves_it_to_the_next_frame()
    {
        var runs = 0;
        GameLoop.Post(Again);
        GameLoop.Step();
        GameLoop.Step();
        Assert.Equal(2, runs);

        void Again()
        {
            // Were the new action run in the same frame, the first step alone would bring runs to
            // 9. The limit keeps such a failure from looping forever.
            if (++runs < 9)
                GameLoop.Post(Again);
        }
    }

    [Fact]
    public void Objects_are_found_by_path_and_layer_and_keep_the_order_that_they_are_given()
    {
        var tank = new SceneObject("tank");
        new SceneObject("arm", tank);
        var second = new SceneObject("arm", tank);
        var hand = new SceneObject("hand", second);
        var last = new SceneObject("flag", tank, active: false);
        last.Add(new Recorder { Calls = calls });
        // The first arm has no hand, so the search has to go on to the second one of the same
        // name.
        Assert.Same(hand, tank.Find("arm/hand"));
        Assert.Null(tank.GetInTree<Recorder>());
        Assert.NotNull(tank.GetInTree<Recorder>(includeInactive: true));
        last.SiblingIndex = 1;
        Assert.Equal(["arm", "flag", "arm"], tank.Children.Select(static child => child.Name));

        Layers.Define(new Dictionary<string, int> { ["Ground"] = 3, ["Tanks"] = 5 });
        // Layers 3 and 5 give 8 + 32 = 40, and the unknown name adds no bit.
        Assert.Equal(1 << 3 | 1 << 5, Layers.Mask("Ground", "Tanks", "Nowhere"));
    }

    /// <summary>
    /// Thanks to this order OnEnabled can rely on everything below the object having had its
    /// OnCreated.
    /// </summary>
    [Fact]
    public void All_of_a_subtree_is_created_before_any_of_it_is_enabled()
    {
        var parent = new SceneObject("parent", active: false);
        parent.Add(new Recorder { Calls = calls });
        new SceneObject("child", parent).Add(new Recorder { Calls = calls });
        parent.Active = true;
        Assert.Equal(["created parent", "created child", "enabled parent", "enabled child"], calls);
    }

    [Fact]
    public void An_object_that_ends_itself_while_it_is_created_gets_no_further_hooks()
    {
        // The object is inactive while it is put together, so both components wait for the
        // activation. EndsItself comes first and destroys the object, after which the recorder
        // gets neither OnCreated nor OnDestroyed.
        var o = new SceneObject("a", active: false);
        o.Add<EndsItself>();
        var later = o.Add(new Recorder { Calls = calls });
        o.Active = true;
        GameLoop.Step();
        Assert.False(o.IsAlive());
        Assert.False(later.IsAlive());
        Assert.Empty(calls);
    }

    [Fact]
    public void A_destroyed_object_tests_as_dead_everywhere_at_once_and_an_inactive_one_does_not()
    {
        var o = new SceneObject("a");
        var component = o.Add(new Recorder { Calls = calls });
        object asObject = component;
        // IsAlive has to work through any static type and on null, where it is false.
        IDisposable? missing = null;
        o.Active = false;
        Assert.True(o.IsAlive() && component.IsAlive() && asObject.IsAlive());

        // Starts as true, so the test also fails if the hook never runs.
        var aliveInHook = true;
        o.Active = true;
        component.WhenDestroyed = () => aliveInHook = o.IsAlive() || component.IsAlive();
        o.Destroy();
        Assert.False(aliveInHook);
        Assert.False(o.IsAlive() || component.IsAlive() || asObject.IsAlive() || missing.IsAlive());
    }

    [Fact]
    public void A_hook_that_throws_is_logged_and_the_frame_goes_on()
    {
        new SceneObject("bad").Add<Throws>();
        new SceneObject("good").Add(new Recorder { Calls = calls });
        // Two frames show that a component that throws keeps getting its hook. Each failure is
        // logged with the component's type and the object's name.
        GameLoop.Step(0.001);
        GameLoop.Step(0.001);
        Assert.Equal(2, calls.Count(call => call == "frame good"));
        Assert.Equal(2, Complaints.Count(text => text.Contains("Throws of bad") && text.Contains("on purpose")));
    }

    [Fact]
    public void A_new_world_keeps_nothing_of_the_last_one()
    {
        // Each value set here differs from its default, so a setting that Begin forgot would show
        // below. The posted action and the request to quit must be dropped as well.
        Simulation.Gravity = Vector3.Zero;
        CollisionLayers.Set(1, 2, meet: false);
        Clock.TimeScale = 0;
        AudioListener.IsPaused = true;
        TouchControl.AreEnabled = true;
        GameLoop.FramesPerSecond = 10;
        GameLoop.Post(() => calls.Add("posted"));
        GameLoop.Quit("test");
        GameLoop.Begin();
        GameLoop.Step();
        Assert.Equal(
            (-9.81f, true, 1f, false, false, 60, false),
            (Simulation.Gravity.Y, CollisionLayers.Meet(1, 2), Clock.TimeScale, AudioListener.IsPaused, TouchControl.AreEnabled,
                GameLoop.FramesPerSecond, GameLoop.IsQuitting));
        Assert.Empty(calls);
    }

    [Fact]
    public void A_repeated_match_takes_its_physics_steps_in_the_same_frames()
    {
        // This leaves 0.9 of a physics step unspent. If Begin kept it, the next half step would
        // already bring 1.4 and trigger OnPhysicsStep. Starting from nothing, only the second half
        // completes a step.
        GameLoop.Step(Clock.PhysicsStep * 0.9);
        GameLoop.Begin();
        new SceneObject("a").Add(new Recorder { Calls = calls });
        GameLoop.Step(Clock.PhysicsStep * 0.5);
        Assert.DoesNotContain("step a", calls);
        GameLoop.Step(Clock.PhysicsStep * 0.5);
        Assert.Contains("step a", calls);
    }

    [Fact]
    public void A_match_server_calls_late_frame_hooks_only_where_they_move_something_that_others_can_touch()
    {
        // The flag is static, so the finally block sets it back even when the assertion fails.
        GameLoop.IsWatched = false;
        try
        {
            var scene = new SceneObject("scene");
            var (shadow, weapon) = (scene.Add<Shadow>(), scene.Add<CarriedWeapon>());
            GameLoop.Step();
            // Shadow has no ActsUnseen and is skipped while nobody watches; CarriedWeapon has it
            // and is still called.
            Assert.Equal((0, 1), (shadow.Moves, weapon.Moves));
        }
        finally
        {
            GameLoop.IsWatched = true;
        }
        var seen = new SceneObject("seen").Add<Shadow>();
        GameLoop.Step();
        Assert.Equal(1, seen.Moves);
    }

    private sealed class Shadow : Component
    {
        public int Moves { get; private set; }

        protected internal override void OnLateFrame() => Moves++;
    }

    [ActsUnseen]
    private sealed class CarriedWeapon : Component
    {
        public int Moves { get; private set; }

        protected internal override void OnLateFrame() => Moves++;
    }

    private sealed class Recorder : Component
    {
        /// <summary>
        /// Has to be set before the component is added, because adding it to an active object
        /// already runs OnCreated and OnEnabled.
        /// </summary>
        public List<string> Calls = [];
        public Action? WhenDestroyed;

        protected internal override void OnCreated() => Calls.Add($"created {Name}");
        protected internal override void OnEnabled() => Calls.Add($"enabled {Name}");
        protected internal override void OnFirstFrame() => Calls.Add($"first {Name}");
        protected internal override void OnPhysicsStep() => Calls.Add($"step {Name}");
        protected internal override void OnFrame() => Calls.Add($"frame {Name}");
        protected internal override void OnLateFrame() => Calls.Add($"late {Name}");
        protected internal override void OnDisabled() => Calls.Add($"disabled {Name}");

        protected internal override void OnDestroyed()
        {
            Calls.Add($"destroyed {Name}");
            WhenDestroyed?.Invoke();
        }
    }

    private sealed class Counter : Component
    {
        public int Frames { get; private set; }

        protected internal override void OnFrame() => Frames++;
    }

    private sealed class EndsItself : Component
    {
        protected internal override void OnCreated() => Object.Destroy();
    }

    private sealed class Throws : Component
    {
        protected internal override void OnFrame() => throw new InvalidOperationException("on purpose");
    }
}
