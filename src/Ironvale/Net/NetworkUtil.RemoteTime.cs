namespace Ironvale.Net;

public static partial class NetworkUtil
{
    /// <summary>
    /// The time of a time server, which players can't change as they can the device's clock. Once it is known, it advances with
    /// the time since the device was started, which nobody can change either. Any thread may read it.
    /// </summary>
    public static class RemoteTime
    {
        private const int k_waitTime = 7000;
        private static readonly DateTime s_minDate = new(1900, 1, 1);

        // Date and tick are one object, so that no thread reads a new date with an old tick. The tick is the time in milliseconds
        // from the device's start to that date.
        private static volatile Stamp? s_stamp;

        // A machine without internet is nothing unusual, so only the first failure is logged.
        private static int s_failures;

        static RemoteTime() => GameLoop.Resetting += static () =>
        {
            s_stamp = null;
            s_failures = 0;
        };

        /// <summary>Whether the time is known.</summary>
        public static bool init => s_stamp is not null;

        /// <summary>
        /// Returns the time in UTC, with an unspecified kind, or the first day of 1900 while the time is unknown.
        /// </summary>
        public static DateTime GetRemoteTime() => s_stamp is { } stamp
            ? stamp.Date.AddMilliseconds(Device.MillisecondsSinceBoot - stamp.Tick)
            : s_minDate;

        /// <summary>Asks the server now, and every seven seconds until the time is known.</summary>
        public static void StartTaskGetRemoteTime(string server)
        {
            Log.Info("StartTaskGetRemoteTime");
            KvQueueRunner.RunCoroutine(Ask(server));
        }

        internal static void Accept(NTPClient answer)
        {
            if (answer.IsResponseValid())
                s_stamp = new Stamp(answer.RemoteTimeStamp, Device.MillisecondsSinceBoot);
        }

        private static IEnumerator<Wait?> Ask(string server)
        {
            do
            {
                if (Device.HasNetwork)
                    Attempt(server);
                yield return Wait.RealSeconds(k_waitTime / 1000.0);
            }
            while (!init);
        }

        // Runs on another thread, because looking up the server's name can take seconds.
        private static void Attempt(string server) => Task.Run(() =>
        {
            try
            {
                new NTPClient(server).AsyncGet(static answer => GameLoop.Post(() => Accept(answer)));
            }
            catch (Exception e)
            {
                if (Interlocked.Increment(ref s_failures) == 1)
                    Log.Info($"The time server {server} can't be asked, so this device's clock counts: {e.Message}");
            }
        });

        private sealed record Stamp(DateTime Date, long Tick);
    }
}
