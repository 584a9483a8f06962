namespace Ironvale.Net;

public static partial class NetworkUtil
{
    /// <summary>An answer to a ping.</summary>
    /// <param name="realtimeEvent">Seconds of real time since the program started, when the answer came.</param>
    /// <param name="ip">The address that answered.</param>
    /// <param name="time">Milliseconds between the ping and the answer.</param>
    public readonly record struct pingResult(float realtimeEvent, string ip, int time)
    {
        public override string ToString() => $"ip {ip}, time {time}";
    }

    /// <summary>Measures how long servers take to answer, once or repeatedly.</summary>
    public sealed class PingTest
    {
        private const double k_TimeOut = 10;
        private const string k_IP = "1.1.1.1";
        private static Routine? s_echoCoroutine;

        /// <summary>The latest answer of each address.</summary>
        public static Dictionary<string, pingResult> s_pingResults { get; } = [];

        /// <summary>Whether addresses are pinged repeatedly.</summary>
        public static bool IsEchoing => s_echoCoroutine is not null;

        /// <summary>Whether the internet answered; null until <see cref="CheckConnection"/> has finished.</summary>
        public bool? isConected { get; private set; }

        static PingTest() => GameLoop.Resetting += static () =>
        {
            s_echoCoroutine = null;
            s_pingResults.Clear();
        };

        /// <summary>
        /// A routine that pings an address for up to ten seconds. The callback gets the address, whether it answered, and the
        /// milliseconds until the answer.
        /// </summary>
        public static IEnumerator<Wait?> pingIP(string address, Action<string, bool, int>? finish)
        {
            var ping = new PingRequest(address);
            var since = Clock.RealTime;
            while (!ping.IsDone && Clock.RealTime - since < k_TimeOut)
                yield return null;
            finish?.Invoke(ping.Address, ping.IsDone, ping.Milliseconds);
        }

        public static void ping(params string[] addresses)
        {
            foreach (var address in addresses)
                KvQueueRunner.RunCoroutine(pingIP(address, Store));
        }

        /// <summary>
        /// Pings the addresses immediately, and again each time the interval, in seconds, has passed. Stops pinging the addresses
        /// of an earlier call.
        /// </summary>
        public static void echo(float interval, bool clear, params string[] addresses)
        {
            stopEcho();
            if (clear)
                s_pingResults.Clear();
            s_echoCoroutine = KvQueueRunner.RunCoroutineWaitResult(Repeat(interval, addresses));
        }

        public static void echo(float interval, params string[] addresses) => echo(interval, true, addresses);

        public static void stopEcho()
        {
            if (s_echoCoroutine is { } running)
                KvQueueRunner.StopCoroutineOnGameTrread(running);
            s_echoCoroutine = null;
        }

        /// <summary>A routine that finds out whether the internet can be reached. A fixed name that nothing uses.</summary>
        public IEnumerator<Wait?> CheckConnection(Action<bool>? finish) => pingIP(k_IP, (_, done, _) =>
        {
            isConected = done;
            finish?.Invoke(done);
        });

        private static void Store(string address, bool done, int milliseconds)
        {
            if (done)
                s_pingResults[address] = new pingResult((float)Clock.RealTime, address, milliseconds);
        }

        private static IEnumerator<Wait?> Repeat(float interval, string[] addresses)
        {
            var pause = Wait.Seconds(interval);
            while (true)
            {
                ping(addresses);
                yield return pause;
            }
        }
    }
}
