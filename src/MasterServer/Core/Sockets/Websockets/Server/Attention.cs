namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Limits how much a client can make the server send to other clients, for instance by chat messages. When the limit is reached,
/// the client's messages wait for a while. Otherwise the client could have so much sent to another one that the server would
/// disconnect the receiver. To be used on the main thread only.
/// </summary>
internal sealed class Attention(PeerWsServerWisp speaker)
{
    // The least number of bytes that is counted for a message, because short ones cause work too.
    private const int LeastCost = 100;

    // The client whose message is being handled.
    private static Attention? handled;

    private readonly Allowance _bytes = new() { Most = 16 * 1024, PerSecond = 4 * 1024 };

    private int _longest;

    private PeerWsServerWisp Speaker => speaker;

    public bool IsSpent => !_bytes.IsLeft;

    /// <summary>Records the length of a message. Called for everything that is sent to a client.</summary>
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
        // Connections with permissions, such as game servers, aren't limited, because they send messages for many
        // players.
        if (_longest > 0 && speaker.GetExtension<PeerSecurityExtension>() is not { PermissionLevel: > 0 })
            _bytes.Spend(Math.Max(_longest, LeastCost));
    }
}
