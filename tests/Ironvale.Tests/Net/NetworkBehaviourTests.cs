/*
 * Steps the game loop by hand to check when ExecuteAfterTime runs its action, and that a pause or
 * a deactivated object holds it back.
 */
namespace Ironvale.Tests.Net;

public class NetworkBehaviourTests : GameTest
{
    private readonly Witness witness;

    public NetworkBehaviourTests() => witness = new SceneObject("witness").Add<Witness>();

    /// <summary>
    /// A delay must be exceeded, not just reached: with frames of 1/60 s, 0.05 s is three frames,
    /// so the action runs in the fourth.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0.05f, 4)]
    public void An_action_runs_once_when_more_than_its_delay_has_passed(float delay, int frames)
    {
        var ranAt = new List<long>();
        var now = Clock.Frame;
        witness.ExecuteAfterTime(delay, () => ranAt.Add(Clock.Frame - now));
        GameLoop.StepFor(0.5);
        Assert.Equal([frames], ranAt);
    }

    [Fact]
    public void No_delayed_action_runs_in_a_pause_or_after_its_object_was_deactivated()
    {
        var runs = 0;
        Clock.TimeScale = 0;
        witness.ExecuteAfterTime(0, () => runs++);
        GameLoop.StepFor(0.5);
        Assert.Equal(0, runs);
        // Time runs again after the deactivation, so an action that was still waiting would be
        // counted here.
        witness.Object.Active = false;
        Clock.TimeScale = 1;
        GameLoop.StepFor(0.5);
        Assert.Equal(0, runs);
    }
}
