namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// What a client may cost its server. Honest ones send a tenth of it, also when all comes at once that a bad line has held up.
/// </summary>
public sealed partial class NetConnection
{
    private const int LoggedFaults = 10;

    /// <summary>Bytes that a packet counts besides its own, so that empty ones cost something too.</summary>
    private const int PacketCost = 50;

    /// <summary>Characters of a line, which may quote what the client has sent.</summary>
    private const int LongestComplaint = 2000;

    private readonly Allowance bytes = new() { Most = 256 * 1024, PerSecond = 32 * 1024 };
    private readonly Allowance messages = new() { Most = 3000, PerSecond = 600 };
    private readonly Allowance faults = new() { Most = 100, PerSecond = 1 };
    private int faultsSoFar;

    /// <summary>Nothing is heard any more, though the connection takes a moment to end.</summary>
    private bool isSentAway;

    private bool IsGuarded => !IsToServer && !IsLocal;

    /// <summary>
    /// Notes that the other side has sent something wrong. The log tells of a client's first faults only, and whoever goes on is
    /// sent away: some come from a bad moment, such as a message about an object that has just gone. He may come back at once,
    /// again and again, so the server's log has a limit for all clients together.
    /// </summary>
    public void Blame(string text, NetLogLevel level = NetLogLevel.Warning)
    {
        if (!IsGuarded || (faultsSoFar++ < LoggedFaults && NetServer.MayComplain()))
            NetLog.Write(level, text.Length > LongestComplaint ? text[..LongestComplaint] + "..." : text);
        if (IsGuarded && !faults.Take())
            SendAway("it sends too much that is wrong");
    }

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
