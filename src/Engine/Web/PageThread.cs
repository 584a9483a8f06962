using AngleSharp.Browser;
using AngleSharp.Common;

namespace Ironvale.Engine.Web;

/// <summary>
/// The thread on which a page is read and its scripts run, one task after the other. Whatever a task throws is logged and never
/// ends the program.
/// </summary>
internal sealed class PageThread : SynchronizationContext, IEventLoop
{
    // A page can nest its elements deeply, and the library follows them recursively. Memory is only taken as the stack grows.
    private const int StackSize = 256 << 20;
    private const int MostTasks = 10_000;

    private readonly PriorityQueue<Entry, (int, long)> tasks = new();
    private readonly ScriptBudget budget;
    private readonly Action idle;
    private long count;
    private bool isClosed;

    /// <param name="budget">What the scripts of a task may do.</param>
    /// <param name="idle">Called on the thread whenever no task is left.</param>
    public PageThread(ScriptBudget budget, Action idle)
    {
        this.budget = budget;
        this.idle = idle;
        new Thread(Run, StackSize) { IsBackground = true, Name = "Web page", Priority = ThreadPriority.BelowNormal }.Start();
    }

    public override void Post(SendOrPostCallback d, object? state) => Enqueue(_ => d(state), TaskPriority.Normal);

    public void Post(Action task) => Enqueue(_ => task(), TaskPriority.Normal);

    /// <summary>Adds a task. A page that adds them faster than they run loses the newest.</summary>
    public ICancellable Enqueue(Action<CancellationToken> action, TaskPriority priority)
    {
        var entry = new Entry(action);
        lock (tasks)
        {
            if (!isClosed && tasks.Count < MostTasks)
                tasks.Enqueue(entry, (-(int)priority, count++));
            Monitor.Pulse(tasks);
        }
        return entry;
    }

    public void Spin() { }

    public void CancelAll()
    {
        lock (tasks)
            tasks.Clear();
    }

    /// <summary>Ends the thread after the present task.</summary>
    public void Close()
    {
        lock (tasks)
        {
            isClosed = true;
            tasks.Clear();
            Monitor.Pulse(tasks);
        }
    }

    private void Run()
    {
        // Exceptions of methods that return nothing to wait for come back to this thread through the context. Without it they
        // would end the program.
        SetSynchronizationContext(this);
        while (Next() is { } entry)
        {
            Try(() => budget.Run(entry.Run));
        }
        if (budget.HasTakenMuch)
            _ = GiveBack(new WeakReference<PageThread>(this));
    }

    // Without this, the program might keep the page's memory for hours. The thread holds it until it has ended, and the runtime
    // for a moment longer, so that one collection may come too early.
    private static async Task GiveBack(WeakReference<PageThread> page)
    {
        for (var seconds = 0.1; seconds < 10 && page.TryGetTarget(out _); seconds *= 2)
        {
            await Task.Delay(TimeSpan.FromSeconds(seconds)).ConfigureAwait(false);
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        }
    }

    private Entry? Next()
    {
        var isIdle = false;
        while (true)
        {
            lock (tasks)
            {
                if (isClosed)
                    return null;
                if (tasks.TryDequeue(out var entry, out _))
                    return entry;
                if (isIdle)
                {
                    Monitor.Wait(tasks);
                    continue;
                }
            }
            isIdle = true;
            Try(idle);
        }
    }

    private static void Try(Action action)
    {
        try
        {
            action();
        }
        catch (ScriptBudgetException)
        {
            // The budget has logged that already.
        }
        catch (Exception e)
        {
            Log.Warning($"A web page has failed: {e.Message}");
        }
    }

    private sealed class Entry(Action<CancellationToken> action) : ICancellable
    {
        private readonly CancellationTokenSource cancellation = new();

        public bool IsCompleted { get; private set; }

        public bool IsRunning { get; private set; }

        public void Cancel() => cancellation.Cancel();

        public void Run()
        {
            IsRunning = true;
            try
            {
                if (!cancellation.IsCancellationRequested)
                    action(cancellation.Token);
            }
            finally
            {
                IsRunning = false;
                IsCompleted = true;
            }
        }
    }
}
