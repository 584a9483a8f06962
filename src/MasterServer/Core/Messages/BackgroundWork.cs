using System.Diagnostics;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>
/// For whatever a message asks of the processor that lasts longer than a moment, such as ciphers: on the main thread everybody
/// would wait for it.
/// </summary>
public static class BackgroundWork
{
    static BackgroundWork() => GameLoop.Resetting += static () => Workers = MakeWorkers();

    /// <summary>Few, so that the network's threads find a processor however much is asked. Tests have it done at once.</summary>
    internal static TaskScheduler Workers { get; set; } = MakeWorkers();

    /// <summary>
    /// Works on another thread and goes on with the result in a later frame. Until then the message's sender isn't heard, so his
    /// messages keep their order and nobody has more than one piece of work under way. A failure is logged and answered.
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
        Task.Factory.StartNew(Measure, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Workers).ContinueWith(
            done => GameLoop.Post(() =>
            {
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
    }

    private static TaskScheduler MakeWorkers()
    {
        var few = Math.Max(1, Environment.ProcessorCount / 4);
        return new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, few).ConcurrentScheduler;
    }
}
