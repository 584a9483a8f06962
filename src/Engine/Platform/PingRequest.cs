using System.Net.NetworkInformation;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Sends a ping to another machine. If there is no answer, it never completes, so the caller must decide how long to
/// wait.
/// </summary>
public sealed class PingRequest : Wait
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public PingRequest(string address)
    {
        Address = address;
        _ = Task.Run(Run);
    }

    /// <summary>The name or IP address of the other machine.</summary>
    public string Address { get; }

    /// <summary>Whether the answer has arrived. Set on the main thread.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The round-trip time.</summary>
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
            // The machine didn't answer, so the request doesn't complete.
        }
    }
}
