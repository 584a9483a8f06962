/*
 * Steps a small figure through an animation graph and compares the bend of its bones in whole
 * degrees. In the graph Figure, the layer Movement mixes standing and running, Weapons lies over
 * it but is limited to the spine's branch, and Body adds a lean. Tests set parameters, step the
 * game loop and read Bend; the constructor has already taken the first step. Clips from Pose have
 * one key per bone and hold still, so the expected angles depend on states and parameters, not on
 * the time played.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Engine.Tests.Animation;

/// <summary>Tests a figure that several layers of animations move at the same time.</summary>
public class LayerTests : World
{
    private const string Arm = "Hips/Spine/Arm";
    private const string Leg = "Hips/Leg";

    /// <summary>
    /// The rifle's clip also turns the leg by 90, which its layer may not move; a leg at 40
    /// therefore shows that the limit holds.
    /// </summary>
    private static readonly AnimationGraph Figure = new AnimationGraph("figure")
        .Layer("Movement")
            .Blend("Idle", "Speed", (0, Pose("stand", 2, (Leg, 0), (Arm, 0))), (1, Pose("run", 1, (Leg, 40), (Arm, 20))))
        .Layer("Weapons", "Hips/Spine")
            .State("NoWeapon")
            .State("Rifle", Pose("aim", 1, (Arm, 80), (Leg, 90)))
            .State("Shot", Pose("shot", 0.4f, (Arm, 60)).Call(0.1f, nameof(Ear.Bang)))
            .Change("NoWeapon", "Rifle", static a => a.Whole("Weapon") == 1, fade: 0.2f)
            .Change("Rifle", "Shot", static a => a.Is("Shoot"), fade: 0)
            .Change("Shot", "Rifle", after: 1, fade: 0)
            .Change(null, "NoWeapon", static a => a.Whole("Weapon") == 0, fade: 0.2f)
        .Layer("Body")
            .Lean("Blend Tree", ("Bow", "Hips/Spine", new Vector3(50, 0, 0)));

    private readonly SceneObject body;
    private readonly Animator animator;

    public LayerTests()
    {
        body = new SceneObject("figure");
        new SceneObject("Leg", new SceneObject("Hips", body));
        var spine = new SceneObject("Spine", body.Find("Hips")) { LocalPosition = Vector3.UnitY };
        new SceneObject("Head", spine) { LocalPosition = Vector3.UnitY };
        new SceneObject("Arm", spine);
        body.Add<Ear>();
        animator = body.Add(new Animator { Graph = Figure });
        GameLoop.Step();
    }

    [Fact]
    public void Layers_play_at_once_and_each_moves_only_what_it_may()
    {
        animator.Set("Weapon", 1);
        animator.Set("Speed", 1f);
        GameLoop.StepFor(1);
        Assert.Equal((40, 80), (Bend(Leg), Bend(Arm)));
        Assert.Equal(("Movement.Idle", 1f), (animator.StateOn(0).Name, MathF.Round(animator.StateOn(0).Length, 3)));

        // While the arm is still being lowered, the legs already follow their own layer.
        animator.Set("Weapon", 0);
        GameLoop.Step();
        animator.Set("Speed", 0f);
        GameLoop.Step(0.1);
        Assert.Equal(0, Bend(Leg));
        Assert.InRange(Bend(Arm), 10, 70);
        animator.Set("Weapon", 1);
        animator.Set("Speed", 1f);
        GameLoop.StepFor(1);

        animator.Set("Shoot", true);
        GameLoop.Step();
        Assert.Equal(("Weapons.Shot", 0.4f), (animator.StateOn(1).Name, animator.StateOn(1).Length));
        GameLoop.StepFor(0.2);
        Assert.Equal((40, 60, 1), (Bend(Leg), Bend(Arm), body.Require<Ear>().Bangs));

        // Shoot has to be off before the shot ends, or Rifle would lead straight back to Shot.
        animator.Set("Shoot", false);
        GameLoop.StepFor(0.3);
        Assert.Equal(("Weapons.Rifle", 80), (animator.StateOn(1).Name, Bend(Arm)));
        animator.Play("NoWeapon", layer: 1);
        // With Weapon still at 1, NoWeapon would change to Rifle again. NoWeapon has no clip, so
        // the arm shows the 20 degrees of the running pose in the layer below.
        animator.Set("Weapon", 0);
        GameLoop.Step();
        Assert.Equal(20, Bend(Arm));
    }

    [Fact]
    public void Poses_flow_into_each_other_without_a_jump()
    {
        animator.Set("Speed", 1f);
        var last = Bend(Arm);
        for (var frame = 0; frame < 120; frame++)
        {
            // The weapon changes before the last transition has ended.
            animator.Set("Weapon", frame / 8 % 2);
            animator.Set("Bow", frame / 30 % 2);
            GameLoop.Step();
            // A hard change between aiming at 80 and running at 20 would move the arm by 60
            // degrees in one frame.
            Assert.InRange(Bend(Arm) - last, -13, 13);
            last = Bend(Arm);
        }
    }

    [Fact]
    public void Blends_and_leans_follow_their_parameters()
    {
        animator.Set("Speed", 0.5f);
        animator.Set("Bow", 0.5f);
        // The animator smooths changes of parameters, but in such a long frame they reach their new values.
        GameLoop.Step(0.25);
        // Half of each: leg 40 / 2, arm 20 / 2, lean 50 / 2. The length is mixed too: (2 + 1) / 2
        // = 1.5 seconds.
        Assert.Equal((20, 10, 25), (Bend(Leg), Bend(Arm), Bend("Hips/Spine")));
        Assert.Equal(1.5f, animator.StateOn(0).Length, 3);

        body.Active = false;
        body.Active = true;
        GameLoop.Step();
        Assert.Equal((0, 0, 0), (Bend(Leg), Bend(Arm), Bend("Hips/Spine")));
    }

    [Theory]
    [InlineData(-1, 10)]
    [InlineData(0.5f, 20)]
    [InlineData(2, 40)]
    [InlineData(9, 50)]
    public void Of_many_clips_the_two_beside_the_value_are_mixed_and_a_lean_is_added(float speed, int bend)
    {
        const string spine = "Hips/Spine";
        // The clips are given out of order, at 3, 0 and 1, and must still be found by value. Speed
        // 2 lies halfway between walk and sprint: (30 + 50) / 2 = 40. Below 0 and above 3, the
        // nearest clip plays alone.
        animator.Graph = new AnimationGraph("runner")
            .Blend(
                "Move", "Speed", (3, Pose("sprint", 1, (spine, 50))), (0, Pose("stand", 1, (spine, 10))),
                (1, Pose("walk", 1, (spine, 30))))
            .Layer("Body")
                .Lean("Bow", ("Bow", spine, new Vector3(20, 0, 0)));
        animator.Set("Speed", speed);
        animator.Set("Bow", 1f);
        GameLoop.StepFor(1);
        Assert.Equal(bend + 20, Bend(spine));
    }

    /// <param name="movesSpine">Whether an animation moves the spine. No animation moves the head.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_figure_turns_to_what_it_looks_at_but_not_all_the_way_round(bool movesSpine)
    {
        if (!movesSpine)
            animator.Graph = new AnimationGraph("stands").State("Stand");
        animator.Skeleton = new Skeleton(new Dictionary<BoneRole, string>
        {
            [BoneRole.Head] = "Hips/Spine/Head",
            [BoneRole.Spine] = "Hips/Spine",
        });
        var target = new Vector3(10, 2, 0);
        var look = new LookWeights(1, Body: 0.2f, Head: 0.5f, Clamp: 0.5f);
        // A look has to be asked for in each frame; once the weight is 0, no call is made and the
        // bones turn back.
        animator.Reaching.Add(() =>
        {
            if (look.Weight > 0)
                animator.LookAt(target, look);
        });
        GameLoop.Step();
        // The target is 90 degrees to the side. The spine takes 0.2 of that, which is 18. The head
        // adds 0.5, which is 45, to the turn it inherits from the spine, since Turn reads world
        // rotations: 63.
        Assert.Equal((18f, 63f), (Turn(BoneRole.Spine), Turn(BoneRole.Head)));
        target = new Vector3(1, 2, -10);
        GameLoop.Step();
        // This target is almost behind the figure, but a clamp of 0.5 stops the turn at 180 * 0.5
        // = 90. The equal numbers also show that turns don't pile up from frame to frame.
        Assert.Equal((18f, 63f), (Turn(BoneRole.Spine), Turn(BoneRole.Head)));
        Assert.Null(animator.Bone(BoneRole.LeftToes));

        look = look with { Clamp = 0.8f };
        GameLoop.StepFor(0.2);
        // A clamp of 0.8 leaves 180 * 0.2 = 36 degrees: 36 * 0.2 = 7.2 for the spine and 36 * 0.7
        // = 25.2 for the head.
        Assert.Equal((7f, 25f), (Turn(BoneRole.Spine), Turn(BoneRole.Head)));
        if (movesSpine)
        {
            // Only the graph Figure has a lean for Bow. Its 50 degrees must survive the turn to
            // the target.
            animator.Set("Bow", 1f);
            GameLoop.StepFor(1);
            Assert.InRange(Rotations.Angle(animator.Bone(BoneRole.Spine)!.Up, Vector3.UnitY), 45, 51);
            animator.Set("Bow", 0f);
            GameLoop.StepFor(1);
        }
        look = default;
        GameLoop.Step();
        Assert.Equal((0f, 0f), (Turn(BoneRole.Spine), Turn(BoneRole.Head)));

        float Turn(BoneRole role) => MathF.Round(Rotations.ToEuler(animator.Bone(role)!.Rotation).Y);
    }

    [Fact]
    public void Unseen_the_bones_rest_most_of_the_time_but_states_go_on()
    {
        animator.IsAlwaysPosed = false;
        var moved = 0;
        animator.Posed.Add(() => moved++);
        animator.Set("Speed", 1f);
        var poses = 0;
        for (var frame = 0; frame < 80; frame++)
        {
            var version = body.Find(Leg)!.PoseVersion;
            _ = body.Find(Leg)!.Rotation;
            GameLoop.Step();
            poses += body.Find(Leg)!.PoseVersion == version ? 0 : 1;
        }
        // Posed runs in all 80 frames, but the leg gets a new pose in only one of eight.
        Assert.Equal((80, 10), (moved, poses));
        Assert.Equal(40, Bend(Leg));
    }

    private static Clip Pose(string name, float length, params (string Bone, float Degrees)[] bones)
    {
        var clip = new Clip(name, length);
        foreach (var (bone, degrees) in bones)
            clip.Turn(bone, (0, new Vector3(degrees, 0, 0)));
        return clip;
    }

    /// <summary>
    /// The local rotation leaves out what the parents add, such as the lean of the spine above the
    /// arm.
    /// </summary>
    private int Bend(string bone) => (int)MathF.Round(Rotations.ToEuler(body.Find(bone)!.LocalRotation).X);

    private sealed class Ear : Component
    {
        public int Bangs { get; private set; }

        public void Bang() => Bangs++;
    }
}
