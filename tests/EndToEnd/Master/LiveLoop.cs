using System.Diagnostics;

namespace Ironvale.EndToEnd.Master;

/// <summary>Steps the test's own game in real time, beside the programs that the test has started.</summary>
internal sealed class LiveLoop
{
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private double last;

    public void StepUntil(string what, Func<bool> condition) => Programs.WaitFor(what, () =>
    {
        Step();
        return condition();
    });

    public void StepFor(double seconds) => StepFor(seconds, static () => { });

    /// <param name="seconds">The length in seconds.</param>
    /// <param name="look">Called after each step.</param>
    public void StepFor(double seconds, Action look)
    {
        for (var end = watch.Elapsed.TotalSeconds + seconds; watch.Elapsed.TotalSeconds < end; Thread.Sleep(5))
        {
            Step();
            look();
        }
    }

    private void Step()
    {
        var now = watch.Elapsed.TotalSeconds;
        GameLoop.Step(now - last);
        last = now;
    }
}
