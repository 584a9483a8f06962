/*
 * Drains an allowance and steps the game's time to check how it refills.
 */
namespace Ironvale.Engine.Tests.Objects;

public class AllowanceTests : World
{
    [Fact]
    public void What_was_taken_comes_back_with_time_up_to_the_most()
    {
        var calls = new Allowance { Most = 3, PerSecond = 2 };
        GameLoop.StepFor(5);
        Assert.Equal(3, TakeAll());
        GameLoop.StepFor(1.1);
        Assert.Equal(2, TakeAll());

        // About 0.2 is left, so this makes -3.8. After 1.5 s it is -0.8, a second later 1.2.
        calls.Spend(4);
        GameLoop.StepFor(1.5);
        Assert.False(calls.IsLeft);
        GameLoop.StepFor(1);
        Assert.True(calls.IsLeft && !calls.IsFull);
        GameLoop.StepFor(5);
        Assert.True(calls.IsFull);
        Assert.Equal(3, TakeAll());

        int TakeAll() => Enumerable.Range(0, 10).Count(_ => calls.Take());
    }
}
