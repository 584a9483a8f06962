using System.Diagnostics;
using System.Runtime;
using Jint;

namespace Ironvale.Engine.Web;

/// <summary>
/// How much a page's scripts may do, in one go and while the page is open. Once they have done too much, none of them runs any
/// more, and the page stays as it is.
/// </summary>
internal sealed class ScriptBudget : Constraint
{
    private const int MostStatementsAtOnce = 5_000_000;
    private const long MostStatements = 100_000_000;
    private const long MostMemory = 512 << 20;
    private const long MostMemoryAtOnce = 2 * MostMemory;

    // In milliseconds.
    private const int WatchPeriod = 5;

    // The number of statements ends most scripts that never end. This is for those whose single steps take long.
    private static readonly TimeSpan MostTimeAtOnce = TimeSpan.FromSeconds(10);

    private long begun;
    private int statementsAtOnce;
    private long statements;
    private long memoryBefore;
    private long memory;
    private volatile bool isSpent;

    /// <summary>Ends a script that is running. Called from any thread.</summary>
    public void Close() => isSpent = true;

    /// <summary>Runs one of the page's tasks, which may run several scripts, on the present thread.</summary>
    public void Run(Action task)
    {
        begun = Stopwatch.GetTimestamp();
        statementsAtOnce = 0;
        memoryBefore = GC.GetAllocatedBytesForCurrentThread();
        var allBefore = GC.GetTotalAllocatedBytes();
        var stop = new CancellationTokenSource();
        // A single statement can make any number of long texts, so another thread watches them. Other threads need little memory
        // meanwhile.
        using var watch = new Timer(_ =>
        {
            if (GC.GetTotalAllocatedBytes() - allBefore < MostMemoryAtOnce)
                return;
            isSpent = true;
            stop.Cancel();
        }, null, WatchPeriod, WatchPeriod);
        try
        {
#pragma warning disable SYSLIB0046 // It may leave data of the stopped code damaged, which is only the page's.
            ControlledExecution.Run(task, stop.Token);
#pragma warning restore SYSLIB0046
        }
        catch (OperationCanceledException) when (stop.IsCancellationRequested)
        {
            Log.Warning("A script of a web page takes too much memory, and is stopped.");
            GC.Collect();
        }
    }

    /// <summary>Called before some scripts only, so it isn't used.</summary>
    public override void Reset() { }

    /// <summary>Called before each statement.</summary>
    public override void Check()
    {
        if (!isSpent && IsTooMuch())
        {
            isSpent = true;
            Log.Warning("The scripts of a web page take too much time or memory, and are stopped.");
        }
        if (isSpent)
            throw new ScriptBudgetException();
    }

    private bool IsTooMuch()
    {
        statements++;
        statementsAtOnce++;
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        memory += allocated - memoryBefore;
        memoryBefore = allocated;
        return statementsAtOnce > MostStatementsAtOnce || statements > MostStatements || memory > MostMemory
            || ((statements & 63) == 0 && Stopwatch.GetElapsedTime(begun) > MostTimeAtOnce);
    }
}

/// <summary>Ends a script that has done too much. Scripts can't catch it.</summary>
internal sealed class ScriptBudgetException : Exception;
