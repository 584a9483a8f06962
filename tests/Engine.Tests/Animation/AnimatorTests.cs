/*
 * Checks the Animator by stepping the game loop by exact times and reading the local position,
 * rotation and scale of a few bones. The constructor builds a body with a hip and an arm, gives it
 * the graph Soldier and adds Hand, which records the calls that clips make by name; some tests put
 * in a graph of their own. The first step after a graph is set shows time 0 of its clip, so many
 * tests take one step before they count time.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Engine.Tests.Animation;

public class AnimatorTests : World
{
    /// <summary>
    /// The last key is at 0.5 of 1 second, so the second half of each round leads back from height
    /// 2 to height 1.
    /// </summary>
    private static readonly Clip Idle = new Clip("idle", 1, loops: true)
        .Move("Hip", (0, Vector3.UnitY), (0.5f, 2 * Vector3.UnitY));

    private static readonly Clip Throw = new Clip("throw", 0.5f)
        .Turn("Hip/Arm", (0, Vector3.Zero), (0.5f, new Vector3(90, 0, 0)))
        .Call(0.25f, nameof(Hand.Release))
        .Call(0.5f, nameof(Hand.Done));

    /// <summary>
    /// A change from null isn't tied to one state. The value of "after" counts plays of the clip,
    /// not seconds: Throw is left after 1 * 0.5 seconds.
    /// </summary>
    private static readonly AnimationGraph Soldier = new AnimationGraph("soldier")
        .State("Idle", Idle)
        .State("Throw", Throw)
        .State("Death", new Clip("death", 2).Move("Hip", (0, Vector3.Zero)))
        .Change(null, "Death", a => a.Is("Death_b"), fade: 0)
        .Change("Idle", "Throw", a => a.Whole("Grenades") > 0 && a.Number("Speed_f") < 0.1f, fade: 0.1f)
        .Change("Throw", "Idle", after: 1, fade: 0);

    private readonly SceneObject body;
    private readonly SceneObject hip;
    private readonly SceneObject arm;
    private readonly Animator animator;
    private readonly Hand hand;

    public AnimatorTests()
    {
        body = new SceneObject("soldier");
        hip = new SceneObject("Hip", body) { LocalPosition = Vector3.UnitY };
        arm = new SceneObject("Arm", hip);
        animator = body.Add(new Animator { Graph = Soldier });
        hand = body.Add<Hand>();
    }

    [Fact]
    public void A_loop_moves_its_bones_and_comes_back()
    {
        GameLoop.Step(0.25); // the first frame shows the beginning of the clip
        Assert.Equal(Vector3.UnitY, hip.LocalPosition);
        GameLoop.Step(0.25);
        Assert.Equal(1.5f, hip.LocalPosition.Y, 2);
        GameLoop.Step(0.25);
        Assert.Equal(2, hip.LocalPosition.Y, 3);
        GameLoop.Step(0.25);
        GameLoop.Step(0.25);
        Assert.Equal(1, hip.LocalPosition.Y, 3);
        Assert.Equal(("Idle", 1f, 1f), (animator.StateName, animator.StateOn(0).Length, animator.StateOn(0).Played));
    }

    [Fact]
    public void A_parameter_leads_to_the_next_state_within_the_frame_and_its_calls_come_once_in_time()
    {
        GameLoop.StepFor(0.5);
        animator.Set("Grenades", 1);
        GameLoop.Step(0.05);
        Assert.Equal(("Throw", 0.5f), (animator.StateName, animator.StateOn(0).Length));
        Assert.NotEqual(Vector3.UnitY, hip.LocalPosition); // the change from the idle pose takes 0.1 seconds
        GameLoop.Step(0.24);
        Assert.Empty(hand.Heard);
        Assert.Equal(Vector3.UnitY, hip.LocalPosition); // the clip "throw" doesn't move the hip
        GameLoop.Step(0.02);
        // The throw began at its time 0 in the frame of the change, so it is now at 0.24 + 0.02 =
        // 0.26 seconds. At 90 degrees in 0.5 seconds, the arm stands at 46.8: the bones are moved
        // before the call due at 0.25 is made.
        Assert.Equal(["Release at 47°"], hand.Heard);
        // Otherwise the graph would go from Idle straight into another throw.
        animator.Set("Grenades", 0);
        // This frame leads to 0.56 seconds, past the clip's end at 0.5. The call at the very end
        // must still come, although the same frame leaves the state.
        GameLoop.Step(0.3);
        Assert.Equal(["Release at 47°", "Done"], hand.Heard);
        Assert.Equal("Idle", animator.StateName);
        Assert.Equal(0, Rotations.ToEuler(arm.LocalRotation).X, 3);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_loop_flows_from_its_last_key_back_to_its_first_and_scales_its_bones()
    {
        var breath = new Clip("breath", 1, loops: true).Scale("Hip", (0, Vector3.One), (0.5f, new Vector3(3)));
        animator.Graph = new AnimationGraph("breathes").State("Breath", breath);
        GameLoop.Step();
        foreach (var expected in new[] { 2, 3, 2, 1 })
        {
            GameLoop.Step(0.25);
            Assert.Equal(expected, hip.LocalScale.X, 0.01f);
        }
    }

    [Fact]
    public void Bones_move_between_the_frame_and_the_late_frame_hooks()
    {
        var watch = new SceneObject("watch").Add<Watch>();
        watch.Bone = hip;
        animator.Posed.Add(() => body.Position = new Vector3(hip.LocalPosition.Y, 0, 0));
        GameLoop.Step(0.25);
        GameLoop.Step(0.25);
        // Each frame adds two entries: OnFrame still sees the last pose, OnLateFrame the new one.
        // In the second frame these are 1 and 1.5.
        Assert.Equal([1, 1, 1, 1.5f], watch.Seen.Select(y => MathF.Round(y, 2)));
        Assert.Equal(1.5f, body.Position.X, 2);
    }

    [Fact]
    public void A_state_plays_from_anywhere_and_stands_still_at_speed_0()
    {
        animator.Speed = 0;
        // The start is a fraction of the clip: half of 0.5 seconds is 0.25, where the arm has
        // turned by 45 of its 90 degrees.
        animator.Play("Throw", from: 0.5f);
        GameLoop.StepFor(1);
        Assert.Equal(45, Rotations.ToEuler(arm.LocalRotation).X, 1);
        Assert.Throws<ArgumentException>(() => animator.Play("Dance"));
    }

    [Fact]
    public void A_soldier_who_has_fallen_stays_down_and_stands_upright_with_a_new_graph()
    {
        var fall = new Clip("fall", 1).Turn("Hip", (0, Vector3.Zero), (1, new Vector3(90, 0, 0))).Move("Hip", (0, Vector3.Zero));
        animator.Graph = new AnimationGraph("falls").State("Fall", fall, speed: 2);
        Assert.Equal(0.5f, animator.StateOn(0).Length);
        GameLoop.Step();
        GameLoop.Step(0.25);
        Assert.Equal(45, Rotations.ToEuler(hip.LocalRotation).X, 1f);
        GameLoop.StepFor(0.5);
        Assert.Equal(90, Rotations.ToEuler(hip.LocalRotation).X, 0.1f);
        Assert.Equal(Vector3.Zero, hip.LocalPosition);

        // The new graph can move the hip too, but in a state that doesn't play. The hip must
        // return to its pose from the constructor, not keep the fallen one that it has when the
        // graph is replaced.
        animator.Graph = new AnimationGraph("stands").State("Stand").State("Fall", fall);
        GameLoop.Step();
        Assert.Equal((Vector3.UnitY, Quaternion.Identity), (hip.LocalPosition, hip.LocalRotation));
    }

    [Fact]
    public void Every_round_of_a_loop_makes_its_calls_the_one_at_its_beginning_too()
    {
        var walk = new Clip("walk", 1, loops: true).Call(0, nameof(Hand.Done)).Call(0.6f, nameof(Hand.Done));
        animator.Graph = new AnimationGraph("walks").State("Walk", walk);
        GameLoop.Step();
        // The calls at 0 and 0.6 are counted at 0.25, 0.5 and so on. At exactly 1.0 the count is
        // still 2; the call that opens the second round has come by 1.25, once time has moved past
        // the seam.
        foreach (var calls in new[] { 1, 1, 2, 2, 3, 3, 4, 4, 5 })
        {
            GameLoop.Step(0.25);
            Assert.Equal(calls, hand.Heard.Count);
        }
    }

    [Fact]
    public void A_state_is_left_for_each_of_the_next_ones_in_its_own_time()
    {
        animator.Graph = new AnimationGraph("guard")
            .State("Stand", Idle).State("Scratch", Idle).State("Sit", Idle)
            .Change("Stand", "Scratch", after: 2)
            .Change("Stand", "Sit", after: 5);
        GameLoop.StepFor(2.1);
        Assert.Equal("Scratch", animator.StateName);
    }

    [Fact]
    public void A_clip_of_rotations_at_equal_intervals_reaches_the_last_one()
    {
        // Three rotations over 1 second lie at 0, 0.5 and 1, so two steps of 0.25 reach the middle
        // one.
        var salute = new Clip("salute", 1).Turn("Hip", [.. new float[] { 0, 10, 80 }.Select(x => Rotations.FromEuler(x, 0, 0))]);
        animator.Graph = new AnimationGraph("salutes").State("Salute", salute);
        GameLoop.Step();
        GameLoop.Step(0.25);
        GameLoop.Step(0.25);
        Assert.Equal(10, Rotations.ToEuler(hip.LocalRotation).X, 0.1f);
        GameLoop.StepFor(1);
        Assert.Equal(80, Rotations.ToEuler(hip.LocalRotation).X, 0.1f);
    }

    [Fact]
    public void Switched_off_it_leaves_the_bones_alone_and_a_reused_one_begins_anew()
    {
        animator.Set("Death_b", true);
        GameLoop.Step();
        animator.Enabled = false;
        hip.LocalPosition = new Vector3(7, 0, 0);
        GameLoop.Step();
        Assert.Equal(7, hip.LocalPosition.X);
        Assert.Equal("Death", animator.StateName);

        animator.Enabled = true;
        body.Active = false;
        body.Active = true;
        // By now the parameters must be cleared as well as the state; with Death_b still set, this
        // step would lead to Death again.
        GameLoop.Step();
        Assert.Equal("Idle", animator.StateName);
        Assert.Equal(Vector3.UnitY, hip.LocalPosition);
    }

    [Fact]
    public void A_wheel_turns_on_through_the_end_of_its_loop()
    {
        var wheel = new Clip("roll", 1, loops: true).Turn("Hip", (0, Vector3.Zero), (1, new Vector3(360, 0, 0)));
        animator.Graph = new AnimationGraph("wheel").State("Roll", wheel);
        GameLoop.Step();
        var last = hip.LocalRotation;
        for (var i = 0; i < 100; i++)
        {
            GameLoop.Step(0.02);
            // 0 and 360 degrees are the same rotation, so the clip has to follow the angles
            // between its keys: 360 * 0.02 = 7.2 degrees in each frame, also where the loop starts
            // again.
            Assert.Equal(7.2f, Rotations.Angle(last, hip.LocalRotation), 0);
            last = hip.LocalRotation;
        }
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        // These first seconds let one-time allocations happen before the counting begins.
        GameLoop.StepFor(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.StepFor(2);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private sealed class Hand : Component
    {
        public List<string> Heard { get; } = [];

        public void Release() => Heard.Add($"Release at {Rotations.ToEuler(Object.Find("Hip/Arm")!.LocalRotation).X:0}°");

        public void Done() => Heard.Add("Done");
    }

    private sealed class Watch : Component
    {
        public SceneObject? Bone;

        public List<float> Seen { get; } = [];

        protected internal override void OnFrame() => Seen.Add(Bone!.LocalPosition.Y);

        protected internal override void OnLateFrame() => Seen.Add(Bone!.LocalPosition.Y);
    }
}
