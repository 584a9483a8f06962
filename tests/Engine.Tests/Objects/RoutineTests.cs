/*
 * Checks when routines resume, what ends them, and how the clock treats game time, real time and
 * one very long frame. Most tests start the routine Steps, which waits once and then stores the
 * frame number in resumedAt, where -1 means that it has not gone on. The tests drive time through
 * GameLoop.Step and StepFor, so they decide how much of it a wait gets.
 */
namespace Ironvale.Engine.Tests.Objects;

public class RoutineTests : World
{
    private readonly Component owner;
    private long resumedAt = -1;

    // A field initialiser would run before the base class has made the empty world.
    public RoutineTests() => owner = new SceneObject("owner").Add<Owner>();

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.1, 2)] // exactly 0.1 s have passed after one frame: not yet strictly more
    [InlineData(0.25, 3)]
    public void A_delay_ends_at_the_first_frame_at_which_strictly_more_time_has_passed(double seconds, long frame)
    {
        // With frames of 0.1 s, a wait of 0.25 s is still on at 0.2 and ends at 0.3, in frame 3.
        owner.StartRoutine(Steps(Wait.Seconds(seconds)));
        for (var i = 0; i < 10; i++)
            GameLoop.Step(0.1);
        Assert.Equal(frame, resumedAt);
    }

    [Fact]
    public void Game_time_stands_still_at_time_scale_0_and_real_time_and_date_go_on()
    {
        Clock.TimeScale = 0;
        owner.StartRoutine(Steps(Wait.Seconds(0.2)));
        GameLoop.StepFor(5);
        Assert.Equal(-1, resumedAt);
        Assert.Equal(0, Clock.GameTime);
        Assert.Equal(new DateTime(2030, 1, 1, 12, 0, 5, DateTimeKind.Utc), Clock.UtcNow, TimeSpan.FromSeconds(0.001));
        owner.StartRoutine(Steps(Wait.RealSeconds(0.2)));
        GameLoop.StepFor(1);
        Assert.True(resumedAt > 0);
    }

    [Fact]
    public void A_routine_outlives_its_components_switch_but_not_its_objects()
    {
        var routine = owner.StartRoutine(Steps(Wait.Until(() => false)));
        owner.Enabled = false;
        GameLoop.Step();
        Assert.True(routine.IsRunning);
        owner.Object.Active = false;
        Assert.False(routine.IsRunning);
        // This condition is true from the start, so resumedAt staying -1 after the object is
        // active again shows that a routine started on an inactive object is refused and not
        // merely put off.
        Assert.False(owner.StartRoutine(Steps(Wait.Until(() => true))).IsRunning);
        owner.Object.Active = true;
        GameLoop.Step();
        Assert.Equal(-1, resumedAt);
    }

    [Fact]
    public void A_routine_ends_with_its_component()
    {
        var routine = owner.StartRoutine(Steps(Wait.Seconds(0.1)));
        owner.Destroy();
        GameLoop.StepFor(0.5);
        Assert.Equal((false, -1), (routine.IsRunning, resumedAt));
    }

    [Fact]
    public void After_the_program_has_hung_the_game_goes_on_almost_where_it_was()
    {
        GameLoop.Step(20);
        // A frame of 20 s counts fully as real time, while game time takes at most half a second
        // of it.
        Assert.InRange(Clock.GameTime, 0.01, 0.5);
        Assert.Equal(20, Clock.RealTime, 0.001);
    }

    [Fact]
    public void A_routine_can_wait_for_another_ones_end()
    {
        var first = owner.StartRoutine(Steps(Wait.Seconds(0.5)));
        var order = new List<string>();
        owner.StartRoutine(After());
        GameLoop.StepFor(1);
        Assert.Equal(["waited"], order);

        IEnumerator<Wait?> After()
        {
            yield return first;
            // This stands before order.Add, so a routine that resumes too early leaves the list
            // empty and the test fails at its last line too.
            Assert.True(resumedAt > 0);
            order.Add("waited");
        }
    }

    private IEnumerator<Wait?> Steps(Wait wait)
    {
        yield return wait;
        resumedAt = Clock.Frame;
    }

    private sealed class Owner : Component;
}
