/*
 * Checks how scenes are loaded, replaced and ended, and what outlives them. A test registers a
 * Scene under a name, asks Scenes to load it and then steps the game loop, which runs Build piece
 * by piece: each yielded number is the progress so far. The small components at the end write
 * their callbacks into the shared list Calls, whose order the tests compare. Until a load is
 * complete, the old scene has to stay alive.
 */
using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Tests.Objects;

public class SceneTests : World
{
    /// <summary>
    /// Static, because the components that write to it are made inside Build, which knows no test
    /// instance. xUnit makes a new instance for each test, so the constructor empties the list
    /// every time.
    /// </summary>
    private static readonly List<string> Calls = [];

    public SceneTests()
    {
        Calls.Clear();
        Scenes.Register("Battle", () => new Battle());
    }

    [Fact]
    public void A_scene_becomes_active_as_a_whole_after_its_last_object_stands()
    {
        var menu = new SceneObject("menu");
        var manager = new SceneObject("manager");
        manager.SurviveSceneLoads();
        var load = Scenes.Load("Battle");
        Assert.Equal(0, load.Progress);

        // The first step runs Build up to its yield of 0.5. After the second step still no
        // OnCreated has run, and the third brings the whole scene to life: first OnCreated for
        // both objects, then OnFirstFrame for both.
        GameLoop.Step();
        Assert.Equal((0.5f, true), (load.Progress, menu.IsAlive()));
        GameLoop.Step();
        Assert.Empty(Calls);
        GameLoop.Step();

        Assert.Equal(["created one in Battle", "created two in Battle", "first one", "first two"], Calls);
        Assert.True(load.IsDone && manager.ActiveInTree && !menu.IsAlive());
        Assert.NotNull(Scenes.Find("/one"));
    }

    [Fact]
    public void A_scene_is_reported_unloaded_between_its_own_end_and_the_creation_of_the_next()
    {
        Scenes.Load("Battle");
        GameLoop.StepFor(0.1);
        Calls.Clear();
        var old = Scenes.Find("/one");
        // Scenes is static, so the handler is taken off again before the assertion, which may
        // throw.
        Scenes.Unloaded += Record;
        Scenes.Load("Battle");
        GameLoop.StepFor(0.1);
        Scenes.Unloaded -= Record;
        Assert.Equal(["unloaded Battle", "created one in Battle"], Calls[..2]);

        // Runs while the old scene is being replaced: by then the old object must be dead, and
        // nothing of the new scene may have been recorded yet.
        void Record(string scene) => Calls.Add(old.IsAlive() ? "too early" : $"unloaded {scene}");
    }

    [Fact]
    public void A_forgotten_reference_into_an_ended_scene_keeps_one_object_in_memory()
    {
        var (kept, others) = Know();
        Scenes.Load("Battle");
        GameLoop.StepFor(0.1);
        GC.Collect();
        // The kept guard had a parent, a list and a delegate that led to these three. They can be
        // collected only if ending the scene cuts such links, even those in a component's own
        // properties. IsAlive is that of WeakReference here.
        Assert.DoesNotContain(others, static other => other.IsAlive);
        // The guard stood at its parent's place with no offset of its own, so its world position
        // has to outlast the parent.
        Assert.Equal(("guard", new Vector3(1, 2, 3)), (kept.Name, kept.Position));
    }

    [Fact]
    public void Objects_that_choose_to_survive_while_they_are_created_run_like_all_others()
    {
        Scenes.Register("Survivors", () => new Survivors());
        Scenes.Load("Survivors");
        GameLoop.StepFor(0.1);
        Scenes.Load("Battle");
        GameLoop.StepFor(0.1);
        // Each name may appear only once: surviving must neither skip OnFirstFrame nor repeat it
        // when Battle is loaded. The child is then found as a root, no longer below its parent.
        Assert.Equal(["first root", "first child"], Calls.Where(call => call is "first root" or "first child"));
        Assert.True(Scenes.Find("/child")?.Get<Survives>()?.IsRunning);
    }

    [Fact]
    public void A_load_that_another_one_replaces_fails_and_leaves_nothing_behind()
    {
        Scenes.Register("Crash", () => new Crash());
        var replaced = Scenes.Load("Crash");
        GameLoop.Step();
        var load = Scenes.Load("Battle");
        // No step lies between the second Load and this line, so Load itself must fail the earlier
        // load and remove its half-built object.
        Assert.True(replaced.HasFailed && !Crash.Made.IsAlive());
        GameLoop.StepFor(1);
        Assert.True(load.IsDone && !replaced.IsDone);
        // The clock counts from the end of the load, which itself takes a few frames of the one
        // second, hence a little under 1.
        Assert.Equal(0.95, Scenes.TimeSinceLoad, 0.05);

        var broken = Scenes.Load("Crash");
        // This time Build gets past its first yield and throws. The half-built scene has to go,
        // while Battle stays active with its objects.
        GameLoop.StepFor(0.1);
        Assert.True(broken.HasFailed && !Crash.Made.IsAlive() && Scenes.Find("/one").IsAlive());
        Assert.Equal("Battle", Scenes.ActiveName);
    }

    [Fact]
    public void An_unknown_scene_fails_with_its_name_and_leaves_the_old_one()
    {
        var menu = new SceneObject("menu");
        var load = Scenes.Load("Nowhere");
        GameLoop.StepFor(0.1);
        Assert.True(load.HasFailed && menu.IsAlive());
        Assert.Contains(Complaints, text => text.Contains("\"Nowhere\""));
    }

    // A method of its own, because the caller's local variables would keep the objects in memory.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (Guards Kept, List<WeakReference> Others) Know()
    {
        var camp = new SceneObject("camp") { Position = new Vector3(1, 2, 3) };
        var fallen = new SceneObject("fallen");
        var thief = new SceneObject("thief").Add<Speaks>();
        var guard = new SceneObject("guard", camp).Add<Guards>();
        guard.Seen.Add(fallen);
        guard.Alarm = thief.OnFirstFrame;
        fallen.Destroy();
        return (guard, [new(camp), new(fallen), new(thief)]);
    }

    private sealed class Battle : Scene
    {
        protected internal override IEnumerable<float> Build()
        {
            new SceneObject("one").Add<Speaks>();
            yield return 0.5f;
            new SceneObject("two").Add<Speaks>();
            yield return 1;
        }
    }

    private sealed class Crash : Scene
    {
        public static SceneObject? Made { get; private set; }

        protected internal override IEnumerable<float> Build()
        {
            Made = new SceneObject("half");
            yield return 0.5f;
            throw new InvalidOperationException("on purpose");
        }
    }

    private sealed class Survivors : Scene
    {
        protected internal override IEnumerable<float> Build()
        {
            new SceneObject("root").Add<Survives>();
            new SceneObject("child", new SceneObject("parent")).Add<Survives>();
            yield return 1;
        }
    }

    private sealed class Survives : Component
    {
        protected internal override void OnCreated() => Object.SurviveSceneLoads();
        protected internal override void OnFirstFrame() => Calls.Add($"first {Name}");
    }

    private sealed class Guards : Component
    {
        public List<SceneObject> Seen { get; } = [];
        public Action? Alarm { get; set; }
    }

    private sealed class Speaks : Component
    {
        protected internal override void OnCreated() => Calls.Add($"created {Name} in {Scenes.ActiveName}");
        protected internal override void OnFirstFrame() => Calls.Add($"first {Name}");
    }
}
