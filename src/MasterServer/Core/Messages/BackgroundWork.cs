using System.Diagnostics;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>
/// Runs long computations for messages, such as encryption, on other threads, so that other connections needn't wait for
/// them.
/// </summary>
public static class BackgroundWork
{
    private static readonly WorkTurns Turns = new();

    static BackgroundWork() => GameLoop.Resetting += static () => Workers = MakeWorkers();

    /// <summary>
    /// The threads for the work. There are few of them, so that processors are left for the network. Tests replace them to decide
    /// when the work runs.
    /// </summary>
    internal static TaskScheduler Workers { get; set; } = MakeWorkers();

    /// <summary>
    /// Runs <paramref name="work"/> on another thread, and then calls <paramref name="then"/> with the result on the main thread.
    /// Until then the server's websocket handles no further messages of the sender, so their order is kept, and each sender has
    /// only one computation at a time. If either throws, a sender who waits for a response gets an error.
    /// </summary>
    public static void Work<T>(this IIncommingMessage message, Func<T> work, Action<T> then)
    {
        var peer = message.Peer as BasePeer;
        peer?.BeginWork();
        var took = 0.0;
        T Measure()
        {
            var begin = Stopwatch.GetTimestamp();
            try
            {
                return work();
            }
            finally
            {
                took = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
            }
        }
        var workers = Workers;
        var task = new Task<T>(Measure, TaskCreationOptions.DenyChildAttach);
        task.ContinueWith(
            done => GameLoop.Post(() =>
            {
                // The server has ended meanwhile, and a test has started the next one.
                if (workers != Workers)
                    return;
                peer?.EndWork(took);
                try
                {
                    then(done.GetAwaiter().GetResult());
                }
                catch (Exception e)
                {
                    ServerBehaviour.ReportFailure(message, e);
                }
            }),
            CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        Turns.Add(peer is { Address.Length: > 0 } ? peer.Address : $"{message.Peer.Id}", () =>
            task.RunSynchronously(TaskScheduler.Default));
        Task.Factory.StartNew(Turns.DoNext, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Workers);
    }

    private static TaskScheduler MakeWorkers()
    {
        var few = Math.Max(1, Environment.ProcessorCount / 4);
        return new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, few).ConcurrentScheduler;
    }
}
