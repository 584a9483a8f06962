using System.Net.NetworkInformation;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Asks another machine for a sign of life. Unanswered, it never gets done: the caller decides how long to wait.
/// </summary>
public sealed class PingRequest : Wait
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public PingRequest(string address)
    {
        Address = address;
        _ = Task.Run(Run);
    }

    /// <summary>A name or an IP address.</summary>
    public string Address { get; }

    /// <summary>Set on the main thread when the answer is there.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Time to there and back.</summary>
    public int Milliseconds { get; private set; }

    internal override bool IsOver(in WaitStart since) => IsDone;

    private async Task Run()
    {
        try
        {
            using var ping = new Ping();
            var answer = await ping.SendPingAsync(Address, Patience).ConfigureAwait(false);
            if (answer.Status != IPStatus.Success)
                return;
            GameLoop.Post(() =>
            {
                Milliseconds = (int)answer.RoundtripTime;
                IsDone = true;
            });
        }
        catch (Exception e) when (e is PingException or ArgumentException or PlatformNotSupportedException)
        {
            // No answer, which is all that the caller needs to know.
        }
    }
}
