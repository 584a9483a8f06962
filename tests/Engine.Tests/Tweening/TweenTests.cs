/*
 * Checks tweens, which are chains of timed changes, waits and calls that the game loop advances.
 * Most tests build a chain owned by the arrow object, play it, step the loop by known times and
 * compare the value reached with one worked out by hand. The alpha field is the value that Fade
 * and similar chains read and write, so a test can also set it between plays. Other tests move,
 * turn or shake the arrow itself.
 */
using Ironvale.Engine.Tweening;

namespace Ironvale.Engine.Tests.Tweening;

public class TweenTests : World
{
    private readonly SceneObject arrow;
    private float alpha;

    public TweenTests() => arrow = new SceneObject("arrow");

    [Fact]
    public void Steps_follow_one_another_without_losing_the_time_between()
    {
        var log = new List<string>();
        Fade(1, 0.25f)
            .Wait(0.5f)
            .Call(() => log.Add($"{Clock.GameTime:0.00}"))
            .To(() => alpha, a => alpha = a, 0, 0.25f, Ease.Linear)
            .Play();
        // Half of the 0.25 s fade has passed, so alpha is 0.5. The next step ends at 0.375 s,
        // inside the wait.
        GameLoop.Step(0.125);
        Assert.Equal(0.5f, alpha, 3);
        GameLoop.Step(0.25);
        Assert.Equal(1, alpha);
        GameLoop.Step(0.3); // 0.68 s have passed; the fade back begins at 0.75 s
        GameLoop.Step(0.2);
        // The call was due at 0.75 s but runs in the step that ends at 0.875 s, and the clock
        // already shows the end of that step.
        Assert.Equal(["0.88"], log);
        // The 0.125 s left over after the call goes to the fade back, which is therefore half
        // done. If it began only with the next step, alpha would still be 1.
        Assert.Equal(0.5f, alpha, 3);
        GameLoop.Step(0.2);
        Assert.Equal(0, alpha);
    }

    [Fact]
    public void It_can_be_played_again_paused_stopped_and_finished()
    {
        var landed = 0;
        var fade = Fade(1, 1).Call(() => landed++).Play();
        GameLoop.StepFor(1.1);
        Assert.False(fade.IsPlaying);

        alpha = 0.2f; // when the tween is played again, it starts from this value
        fade.Play();
        GameLoop.StepFor(0.5);
        // Half of the way from 0.2 to 1 is 0.6. The comparison has one decimal, as the steps
        // needn't meet the half second exactly.
        Assert.Equal(0.6f, alpha, 1);
        fade.Pause();
        GameLoop.StepFor(3);
        Assert.Equal(0.6f, alpha, 1);
        fade.Play();
        GameLoop.StepFor(0.25);
        // The pause didn't count, so 0.75 s of the fade have passed: 0.2 + 0.75 * 0.8 = 0.8.
        Assert.Equal(0.8f, alpha, 1);

        fade.Stop();
        GameLoop.StepFor(1);
        Assert.Equal(0.8f, alpha, 1);
        alpha = 0;
        // Restart begins at the start of the chain, with alpha read anew as 0, so a quarter of a
        // second leads to 0.25.
        fade.Restart();
        GameLoop.StepFor(0.25);
        Assert.Equal(0.25f, alpha, 1);
        fade.Finish();
        // Finish sets the end value and makes the calls still ahead. The second play was stopped
        // before its call, so this is only the second landing.
        Assert.Equal((1, 2), (alpha, landed));
        GameLoop.StepFor(1);
        Assert.Equal(2, landed);
    }

    /// <summary>
    /// The two numbers are the values after 0.25 s and 0.75 s of a change from 0 to 1 that takes
    /// one second. For In, the first is 0.25 squared, or 0.06, and for Out it is 1 - 0.75 squared,
    /// or 0.44. Overshoot is already past its goal at 0.75 s and has to come back.
    /// </summary>
    [Theory]
    [InlineData(Ease.Out, 0.44f, 0.94f)]
    [InlineData(Ease.Linear, 0.25f, 0.75f)]
    [InlineData(Ease.In, 0.06f, 0.56f)]
    [InlineData(Ease.InOut, 0.13f, 0.88f)]
    [InlineData(Ease.Overshoot, 0.82f, 1.06f)]
    public void A_change_begins_and_ends_as_gently_as_asked(Ease ease, float early, float late)
    {
        Tween.Of(arrow).To(() => alpha, a => alpha = a, 1, 1, ease).Play();
        GameLoop.Step(0.25);
        Assert.Equal(early, alpha, 0.01f);
        GameLoop.Step(0.25);
        GameLoop.Step(0.25);
        Assert.Equal(late, alpha, 0.01f);
        GameLoop.Step(0.3);
        Assert.Equal(1, alpha);
    }

    [Fact]
    public void A_thing_on_another_one_moves_to_its_place_in_the_world_and_grows_to_all_sides()
    {
        // The parent stands at x = 5, so the arrow must end at the local position (-4, 2, 3) to
        // reach (1, 2, 3) in the world.
        arrow.SetParent(new SceneObject("tank") { Position = new Vector3(5, 0, 0) });
        Tween.Of(arrow).Move(arrow, new Vector3(1, 2, 3), 0.1f).Scale(arrow, 2, 0.1f).Play();
        GameLoop.StepFor(0.5);
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (arrow.Position, arrow.LocalScale));
    }

    [Fact]
    public void A_call_may_restart_its_own_tween()
    {
        // The variable has to exist before the chain is built, because the call inside the chain
        // refers to it.
        Tween? pulse = null;
        var rounds = 0;
        pulse = Fade(1, 0.1f).Call(() =>
        {
            // The first two calls restart the tween and the third lets it end. The restart happens
            // while the tween is being advanced, and the end of that advance must not cancel it.
            if (++rounds < 3)
                pulse!.Restart();
        }).Play();
        GameLoop.StepFor(2);
        Assert.Equal(3, rounds);
        Assert.False(pulse.IsPlaying);
    }

    [Fact]
    public void Turns_add_up_over_the_passes_of_a_loop()
    {
        Tween.Of(arrow).TurnBy(arrow, new Vector3(0, 90, 0), 1, Ease.Linear).Loop().Play();
        // Two steps make half a second, or 45 degrees. The second pass starts at 90 degrees, where
        // the first one ended, so the angle goes on to 135 instead of falling back to 45.
        foreach (var degrees in (float[])[45, 90, 135, 180, 225])
        {
            GameLoop.Step(0.25);
            GameLoop.Step(0.25);
            Assert.Equal(degrees, Rotations.ToEuler(arrow.Rotation).Y, 2);
        }
    }

    [Fact]
    public void A_loop_that_is_played_again_makes_all_its_passes_again()
    {
        var passes = 0;
        var blink = Fade(1, 0.1f).Call(() => passes++).Loop(3).Play();
        GameLoop.StepFor(1);
        Assert.Equal(3, passes);
        // The count of passes starts afresh with Play. If it were kept, the finished loop would
        // have no passes left.
        blink.Play();
        GameLoop.StepFor(1);
        Assert.Equal(6, passes);
    }

    [Theory]
    [InlineData(Ease.Out)]
    [InlineData(Ease.Linear)]
    [InlineData(Ease.In)]
    [InlineData(Ease.InOut)]
    [InlineData(Ease.Overshoot)]
    public void Every_ease_leads_from_the_beginning_to_the_end_without_a_jump(Ease ease)
    {
        // The start may miss 0 by a rounding error, but the end must be exactly 1 so that a
        // finished change rests on its goal.
        Assert.Equal((0f, 1f), (MathF.Round(ease.At(0), 4), ease.At(1)));
        // A hundredth of the time may change the value by 0.05 at most. Negative differences are
        // allowed because Overshoot goes back at its end.
        for (var t = 0.01f; t <= 1; t += 0.01f)
            Assert.InRange(ease.At(t) - ease.At(t - 0.01f), -0.05f, 0.05f);
    }

    [Fact]
    public void A_shake_calms_down()
    {
        Tween.Of(arrow).ShakeScale(arrow, 1, 1).Play();
        var farthest = new float[2];
        for (var frame = 0; frame < 59; frame++)
        {
            GameLoop.Step();
            // Frames 0 to 29 count towards the first half and frames 30 to 58 towards the second.
            farthest[frame / 30] = MathF.Max(farthest[frame / 30], Vector3.Distance(arrow.LocalScale, Vector3.One));
        }
        // The lower limit proves that the arrow still shakes in the second half, the upper one
        // that it shakes less than before.
        Assert.InRange(farthest[1], 0.1f, farthest[0] * 0.7f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Hops_and_shakes_leave_no_trace_however_they_end(bool stopped)
    {
        arrow.LocalPosition = Vector3.UnitX;
        Tween.Of(arrow).Hop(arrow, 2, 3, 1).Play();
        var shake = Tween.Of(arrow).ShakeScale(arrow, 1, 1).Play();
        var highest = 0f;
        for (var i = 0; i < 28; i++)
        {
            GameLoop.Step();
            highest = MathF.Max(highest, arrow.Position.Y);
        }
        Assert.InRange(highest, 1.9f, 2);
        Assert.NotEqual(Vector3.One, arrow.LocalScale);
        // The scale is off its rest value at this moment. A restart that took it as the new rest
        // value would leave the arrow distorted at the end.
        shake.Restart();
        GameLoop.Step();
        GameLoop.Step();
        if (stopped)
        {
            shake.Pause();
            GameLoop.StepFor(0.2);
            // StopAll must also reach the paused shake and undo its offset, not only the tweens
            // that are advancing.
            Tween.StopAll(arrow);
        }
        else
        {
            GameLoop.StepFor(1.1);
        }
        Assert.Equal((Vector3.UnitX, Vector3.One), (arrow.LocalPosition, arrow.LocalScale));
    }

    [Fact]
    public void It_ends_with_its_owner_and_keeps_the_clock_it_was_given()
    {
        // With game time standing still, only the tween on real time can move alpha.
        Clock.TimeScale = 0;
        Fade(1, 1).Play();
        GameLoop.StepFor(0.5);
        Assert.Equal(0, alpha);
        var real = Fade(1, 1).OnRealTime().Play();
        GameLoop.StepFor(0.5);
        Assert.Equal(0.5f, alpha, 1);
        arrow.Destroy();
        GameLoop.StepFor(1);
        Assert.Equal(0.5f, alpha, 1);
        Assert.False(real.IsPlaying);
    }

    [Fact]
    public void A_change_that_fails_is_logged_once_and_hurts_no_other()
    {
        Tween.Of(arrow).To(() => 0f, _ => throw new InvalidOperationException("no such panel"), 1, 1).Play();
        Fade(1, 0.5f).Play();
        GameLoop.StepFor(1);
        Assert.Equal(1, alpha);
        // The failing setter would throw in each step of that second, so a single complaint shows
        // that its tween isn't tried again.
        Assert.Single(Complaints);
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        Fade(1, 0.5f).To(() => alpha, a => alpha = a, 0, 0.5f).Loop().Play();
        Tween.Of(arrow).TurnBy(arrow, new Vector3(0, 360, 0), 8, Ease.Linear).Loop().Play();
        // The first two seconds cover both directions of the fade and its first repeat, so work
        // that is done only once isn't measured.
        GameLoop.StepFor(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.StepFor(2);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// The change is linear, so the share of the time that has passed is also the share of the way.
    /// </summary>
    private Tween Fade(float to, float seconds) => Tween.Of(arrow).To(() => alpha, a => alpha = a, to, seconds, Ease.Linear);
}
