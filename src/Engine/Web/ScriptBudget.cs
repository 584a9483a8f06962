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

    // How long the present statement may take after the page was closed. It is only stopped when it takes longer, because
    // stopping it anywhere may damage data.
    private static readonly TimeSpan LastStatement = TimeSpan.FromSeconds(0.3);

    // A page that has taken less memory leaves it to the next usual collection.
    private const long MuchMemory = 50 << 20;

    private long begun;
    private int statementsAtOnce;
    private long statements;
    private long memoryBefore;
    private long memory;
    private volatile bool isSpent;
    private long closed;

    /// <summary>Whether the page's tasks have taken so much memory that it should be given back when the page is closed.</summary>
    public bool HasTakenMuch => memory > MuchMemory;

    private bool IsOverdue => Volatile.Read(ref closed) is not 0 and var since && Stopwatch.GetElapsedTime(since) > LastStatement;

    /// <summary>Ends a script that is running. Called from any thread.</summary>
    public void Close()
    {
        isSpent = true;
        Volatile.Write(ref closed, Stopwatch.GetTimestamp());
    }

    /// <summary>Runs one of the page's tasks, which may run several scripts, on the present thread.</summary>
    public void Run(Action task)
    {
        begun = Stopwatch.GetTimestamp();
        statementsAtOnce = 0;
        memoryBefore = GC.GetAllocatedBytesForCurrentThread();
        var allBefore = GC.GetTotalAllocatedBytes();
        var stop = new CancellationTokenSource();
        // A single statement can take very long or make any number of long texts, so another thread watches it. Other threads
        // need little memory meanwhile.
        using var watch = new Timer(_ =>
        {
            if (GC.GetTotalAllocatedBytes() - allBefore < MostMemoryAtOnce && !IsOverdue)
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
            if (IsOverdue)
                return;
            Log.Warning("A script of a web page takes too much memory, and is stopped.");
            GC.Collect();
        }
        finally
        {
            CountMemory();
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
        CountMemory();
        return statementsAtOnce > MostStatementsAtOnce || statements > MostStatements || memory > MostMemory
            || ((statements & 63) == 0 && Stopwatch.GetElapsedTime(begun) > MostTimeAtOnce);
    }

    private void CountMemory()
    {
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        memory += allocated - memoryBefore;
        memoryBefore = allocated;
    }
}

/// <summary>Ends a script that has done too much. Scripts can't catch it.</summary>
internal sealed class ScriptBudgetException : Exception;
