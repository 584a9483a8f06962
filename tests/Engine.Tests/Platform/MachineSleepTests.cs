/*
 * Replaces the clock that MachineSleep reads, to pretend that the machine has slept, and restores
 * it in Dispose.
 */
namespace Ironvale.Engine.Tests.Platform;

public class MachineSleepTests : World
{
    private readonly Func<long> usual = MachineSleep.Source;

    public override void Dispose()
    {
        MachineSleep.Source = usual;
        base.Dispose();
    }

    [Fact]
    public void Time_asleep_counts_and_the_program_is_told_that_it_resumes()
    {
        var sleeper = new SceneObject("sleeper").Add<Sleeper>();
        GameLoop.StepFor(5);
        var before = Device.MillisecondsSinceBoot;
        // The source jumps ahead by 600,000 ms and then stands still. The 2 seconds of StepFor add
        // 2,000, which gives the 602,000 expected below.
        var asleep = MachineSleep.Source() + 600_000;
        MachineSleep.Source = () => asleep;
        GameLoop.StepFor(2);
        Assert.Equal(602_000, Device.MillisecondsSinceBoot - before, 5f);
        Assert.Equal([true, false], sleeper.Pauses);
    }

    private sealed class Sleeper : Component
    {
        public List<bool> Pauses { get; } = [];

        protected internal override void OnPauseChanged(bool paused) => Pauses.Add(paused);
    }
}
