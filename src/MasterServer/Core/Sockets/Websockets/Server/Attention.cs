namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// How much one client may have the server tell others, such as what he writes to them. Whoever has taken too much isn't heard
/// for a while, or he could fill another's line until that one is cut off. For the main thread.
/// </summary>
internal sealed class Attention(PeerWsServerWisp speaker)
{
    // A short message is work for everybody too.
    private const int LeastCost = 100;

    // The one whose message is being handled.
    private static Attention? handled;

    private readonly Allowance _bytes = new() { Most = 16 * 1024, PerSecond = 4 * 1024 };

    private int _longest;

    private PeerWsServerWisp Speaker => speaker;

    public bool IsSpent => !_bytes.IsLeft;

    /// <summary>Called for everything that is sent to a client.</summary>
    public static void Note(PeerWsServerWisp receiver, int length)
    {
        if (handled is not null && handled.Speaker != receiver)
            handled._longest = Math.Max(handled._longest, length);
    }

    public void Handle(ReadOnlySpan<byte> frame)
    {
        handled = this;
        _longest = 0;
        speaker.HandleDataReceived(frame, 0);
        handled = null;
        // Game servers speak for many.
        if (_longest > 0 && speaker.GetExtension<PeerSecurityExtension>() is not { PermissionLevel: > 0 })
            _bytes.Spend(Math.Max(_longest, LeastCost));
    }
}
