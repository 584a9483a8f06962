/*
 * Places soldier models in a test scene, sets animator parameters, advances the game loop and
 * reads back states, bones and events. The parameter and state names are plain strings, so these
 * tests notice when a model's state machine stops matching the names that the rules use. Time
 * moves only through GameLoop, at 60 frames a second, so a parameter shows its effect only after a
 * step. Tests that read bones frame by frame set IsAlwaysPosed before they step.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Tests.Infantry;

/// <summary>Tests what the game's code expects of the soldiers' models.</summary>
public class SoldierModelTests : GameTest
{
    /// <summary>
    /// The index is the animator layer: entry 0 is expected on layer 0, and entry 8 on layer 8. The
    /// order and the nine entries must therefore match the range that the first test reads.
    /// </summary>
    private static readonly string[] Resting =
    [
        "Movement.Idle", "Head.Head", "Idles.Idle", "Jumping.Idle", "Death.Alive", "Crouch.NotCrouched", "Weapons.NoWeapon",
        "Body.Blend Tree", "Attack.Idle",
    ];

    /// <summary>
    /// Each row gives the layer to read, the state expected there and the change that should lead
    /// to it. Play takes the bare state name, while StateOn reports it with the layer's name in
    /// front.
    /// </summary>
    public static TheoryData<int, string, Action<Animator>> States => new()
    {
        { 0, "Movement.GrenadeThrow", static a => { a.Set("WeaponType_int", 10); a.Set("Shoot_b", true); } },
        { 2, "Idles.Idle_SittingOnGround", static a => a.Set("Animation_int", 9) },
        { 4, "Death.stand_up_from_back_3", static a => a.Play("stand_up_from_back_3", layer: 4) },
        { 4, "Death.standing_up_from_belly_2", static a => a.Play("standing_up_from_belly_2", layer: 4) },
        { 5, "Crouch.Crouched", static a => a.Set("Crouch_b", true) },
        { 6, "Weapons.AssultRifle01", static a => a.Set("WeaponType_int", 2) },
        { 8, "Attack.Attack_6", static a => a.Set("Attack_int", 6) },
    };

    [Fact]
    public void Every_model_stands_on_its_feet_and_rests_in_the_states_that_the_rules_know()
    {
        Assert.Equal(28, SoldierModels.All.Count);
        foreach (var model in SoldierModels.All)
        {
            var soldier = model.Place();
            GameLoop.StepFor(0.2);
            var animator = soldier.Require<Animator>();
            Assert.Equal(Resting, Enumerable.Range(0, 9).Select(layer => animator.StateOn(layer).Name));
            // Bone roles from LeftToes upwards aren't checked, so the order of the enum's values
            // decides which bones a model must have.
            Assert.All(Enum.GetValues<BoneRole>().Where(static role => role < BoneRole.LeftToes), role => Assert
                .NotNull(animator.Bone(role)));
            Assert.Equal(11, soldier.GetAllInTree<Body>().Count);
            Assert.InRange(soldier.Require<SoldierRender>().GetBounds().Min.Y, -0.02f, 0.05f);
            soldier.Destroy();
        }
        Assert.Empty(Complaints);
    }

    [Theory]
    [MemberData(nameof(States))]
    public void One_frame_after_a_parameter_changes_its_state_plays(int layer, string state, Action<Animator> change)
    {
        var animator = SoldierModels.All[4].Place().Require<Animator>();
        GameLoop.StepFor(0.2);
        change(animator);
        // A single step is the whole allowance, so a state that starts one frame late fails the
        // test. The length check below then rules out a state with next to nothing to play.
        GameLoop.Step();
        Assert.Equal(state, animator.StateOn(layer).Name);
        Assert.InRange(animator.StateOn(layer).Length, 0.1f, 5);
    }

    [Fact]
    public void A_grenade_leaves_the_hand_once_in_the_middle_of_the_throw()
    {
        var soldier = SoldierModels.All[0].Place();
        var animator = soldier.Require<Animator>();
        var thrown = new List<float>();
        // Each event adds an entry with the progress of layer 0 at that moment. A second release
        // would make two entries and fail Assert.Single, as would none at all.
        soldier.Require<SoldierRender>().onFireInAnimation += () => thrown.Add(animator.StateOn(0).Played);
        animator.Set("WeaponType_int", 13);
        animator.Set("Shoot_b", true);
        GameLoop.StepFor(0.8);
        animator.Set("Shoot_b", false);
        GameLoop.StepFor(2);
        Assert.InRange(Assert.Single(thrown), 0.4f, 0.7f);
        Assert.Equal("Movement.Idle", animator.StateOn(0).Name);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3.5f)]
    [InlineData(5.5f)]
    public void The_feet_of_a_walking_soldier_stay_where_they_are_put_down(float metresPerSecond)
    {
        var soldier = SoldierModels.All[4].Place();
        var animator = soldier.Require<Animator>();
        animator.IsAlwaysPosed = true;
        // Speed_f is a share of 5.5 metres per second: 2 gives about 0.36, and 5.5 gives 1.
        animator.Set("Speed_f", metresPerSecond / 5.5f);
        GameLoop.StepFor(1);
        var foot = animator.Bone(BoneRole.LeftFoot)!;
        var lowest = float.PositiveInfinity;
        var slides = new List<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            var before = foot.Position;
            // The test itself moves the soldier, by 0.033 metres a frame at 2 metres per second. A
            // planted foot keeps its place in the world only if the animation carries it back by
            // the same amount.
            soldier.Position += new Vector3(0, 0, metresPerSecond / 60);
            GameLoop.Step();
            lowest = MathF.Min(lowest, foot.Position.Y);
            // A foot counts as planted only if it is low both before and after the step, which
            // leaves out the frames of lifting and landing. Multiplying by 60 turns the slide of
            // one frame into metres per second.
            if (before.Y < 0.115f && foot.Position.Y < 0.115f)
                slides.Add(MathF.Abs(foot.Position.Z - before.Z) * 60);
        }
        Assert.InRange(lowest, 0.085f, 0.115f);
        // The limit grows with the speed: 0.05 when standing, 0.35 at 2 metres per second. Average
        // throws on an empty list, so a foot that is never planted fails too.
        Assert.InRange(slides.Average(), 0, 0.15f * metresPerSecond + 0.05f);
    }

    [Fact]
    public void A_soldier_points_a_weapon_straight_ahead()
    {
        // Stances 10 and 13 are the ones that the tests above throw with, so they have no steady
        // aim to measure.
        foreach (var weapon in HandWeapons.All.Where(static weapon => weapon.Stance is not (0 or 10 or 13)))
        {
            // The turn of 70 degrees makes sure that the hand follows the soldier's own direction
            // and not a fixed axis of the world.
            var soldier = SoldierModels.All[4].Place(turned: Rotations.FromEuler(0, 70, 0));
            var animator = soldier.Require<Animator>();
            animator.Set("WeaponType_int", weapon.Stance);
            animator.Set("Body_Horizontal_f", 0.9f);
            GameLoop.StepFor(2);
            var aim = animator.Bone(BoneRole.RightHand)!.Forward;
            Assert.True(Rotations.Angle(aim, soldier.Forward) < 8, $"{weapon.Kind} points to {aim}, not {soldier.Forward}.");
            soldier.Destroy();
        }
    }

    [Fact]
    public void A_soldier_moves_smoothly_from_one_pose_into_the_next_whatever_the_parameters()
    {
        var soldier = SoldierModels.All[4].Place();
        var animator = soldier.Require<Animator>();
        animator.IsAlwaysPosed = true;
        GameLoop.Step();
        var bones = SoldierBones.Places.Keys.Select(path => soldier.Find(path)!).ToList();
        var last = bones.ConvertAll(static bone => bone.LocalRotation);
        var random = new RandomSource(3);
        // 3600 frames with a new order every 40 make 90 orders. The generator starts from a fixed
        // number, so a failing frame can be reached again.
        for (var frame = 0; frame < 60 * 60; frame++)
        {
            if (frame % 40 == 0)
                Order(random.Whole(0, 7));
            GameLoop.Step();
            for (var i = 0; i < bones.Count; i++)
            {
                // Local rotations are compared, so a turning parent doesn't count against its
                // children. The stored rotation must be renewed in each frame, or the turns would
                // add up.
                var turn = Rotations.Angle(last[i], bones[i].LocalRotation);
                Assert.True(turn < 40, $"{bones[i].Parent!.Name}/{bones[i].Name} turned by {turn:0}° in frame {frame}.");
                last[i] = bones[i].LocalRotation;
            }
        }

        // Changes one thing and leaves the other parameters as earlier orders set them, so unusual
        // combinations build up, such as reloading while crouched. The default case takes every
        // number above 5.
        void Order(int what)
        {
            switch (what)
            {
                case 0:
                    animator.Set("Speed_f", random.Fraction());
                    break;
                case 1:
                    animator.Set("WeaponType_int", random.Pick([0, 1, 2, 3, 7, 8, 9]));
                    break;
                case 2:
                    animator.Set("Shoot_b", !animator.Is("Shoot_b"));
                    break;
                case 3:
                    animator.Set("Crouch_b", !animator.Is("Crouch_b"));
                    break;
                case 4:
                    animator.Set("Speed_f", 0f);
                    animator.Set("Animation_int", random.Whole(0, 10));
                    break;
                case 5:
                    animator.Set("Body_Horizontal_f", random.Pick([0, 0.9f]));
                    break;
                default:
                    animator.Set("Reload_b", !animator.Is("Reload_b"));
                    break;
            }
        }
    }

    [Fact]
    public void Marching_soldiers_produce_no_garbage()
    {
        var soldier = SoldierModels.All[6].Place();
        soldier.Require<Animator>().Set("WeaponType_int", 3);
        var zone = new SceneObject("zone");
        zone.Add(new SphereCollider { Radius = 3, IsTrigger = true });
        var speed = 0f;
        // The first three seconds let buffers and caches fill up. The two measured seconds are 120
        // frames, enough for the speed to run through its whole cycle of about 100, and may not
        // allocate a single byte on this thread.
        March(3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        March(2);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void March(float seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
            {
                speed = speed >= 1 ? 0 : speed + 0.01f;
                soldier.Require<Animator>().Set("Speed_f", speed);
                // X stays between 0 and about 1, well within the trigger's radius of 3, so the
                // measured frames include a soldier inside a trigger.
                soldier.Position = new Vector3(speed, 0, 0);
                GameLoop.Step();
            }
        }
    }
}
