namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Limits what a client may send to the server. Normal clients stay far below the limit, even when everything arrives at once
/// after an interruption. On both sides, it limits the log lines about the other side's mistakes.
/// </summary>
public sealed partial class NetConnection
{
    private const int LoggedFaults = 10;

    /// <summary>Bytes that are added to each packet's size, so that empty packets count too.</summary>
    private const int PacketCost = 50;

    /// <summary>
    /// How many characters of a text about a client's error are logged. The text may quote what the client sent.
    /// </summary>
    private const int LongestComplaint = 2000;

    private readonly Allowance bytes = new() { Most = 256 * 1024, PerSecond = 32 * 1024 };
    private readonly Allowance messages = new() { Most = 3000, PerSecond = 600 };
    private readonly Allowance faults = new() { Most = 100, PerSecond = 1 };
    private readonly Allowance linesOnClient = new() { Most = 100, PerSecond = 0.2 };

    /// <summary>Whether the client is being disconnected. Nothing that it sends is handled any more.</summary>
    private bool isSentAway;

    /// <summary>On the server: how many wrong messages the client has sent.</summary>
    public int Faults { get; private set; }

    private bool IsGuarded => !IsToServer && !IsLocal;

    /// <summary>
    /// Notes that the other side has sent something wrong. Only a client's first errors are logged, and a client with too many is
    /// disconnected. A few errors are normal, such as a message about an object that was just removed. Because a client can
    /// reconnect immediately, the server also limits the log lines for all clients together.
    /// </summary>
    public void Blame(string text, NetLogLevel level = NetLogLevel.Warning)
    {
        if (MayLog())
            NetLog.Write(level, text.Length > LongestComplaint ? text[..LongestComplaint] + "..." : text);
        if (!IsGuarded)
            return;
        Faults++;
        if (!faults.Take())
            SendAway("it sends too much that is wrong");
    }

    private bool MayLog() => IsGuarded ? Faults < LoggedFaults && NetServer.MayComplain() : IsLocal || linesOnClient.Take();

    private bool MaySend(int count) =>
        !isSentAway && (!IsGuarded || bytes.Take(count + PacketCost) || SendAway("it sends too much"));

    private bool MaySendMessage() => !isSentAway && (!IsGuarded || messages.Take() || SendAway("it sends too many messages"));

    private bool SendAway(string reason)
    {
        if (!isSentAway && NetServer.MayComplain())
            NetLog.Warning($"{this} is sent away: {reason}.");
        isSentAway = true;
        Disconnect();
        return false;
    }
}
