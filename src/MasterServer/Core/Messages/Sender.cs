namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Who may send a kind of message.</summary>
/// <param name="May">Whether a message may come over this connection.</param>
/// <param name="Refusal">The answer to requests of everybody else.</param>
public sealed record Sender(Func<IPeer, bool> May, string Refusal = "Unauthorized")
{
    /// <summary>
    /// Anybody who can connect to the server. This is right for messages that show who their sender is, or that may do no harm.
    /// </summary>
    public static readonly Sender Anybody = new(static _ => true);

    /// <summary>A player who has logged in to the server, be it as a guest.</summary>
    public static readonly Sender Player = new(static peer => peer.HasExtension<IUserExtension>(), "You're not logged in");

    /// <summary>To a device: the operator's master server, and not the one on a friend's device.</summary>
    public static readonly Sender DefaultMaster = new(static peer => peer is BasePeer { IsDefaultMaster: true });

    /// <summary>To a device: the master server to which it is connected, which can be a friend's device.</summary>
    public static readonly Sender AnyMaster = new(static _ => true);

    /// <summary>
    /// To a device: the master server to which it is connected now, but no later one. A handler stays when the device goes over to
    /// another master server, which knows nothing of the lobby or game that the handler is for.
    /// </summary>
    public static Sender PresentMaster(IClientSocket connection)
    {
        var master = connection.Peer;
        return new Sender(peer => peer == master);
    }

    /// <summary>Called with the connection of somebody who may not send the message.</summary>
    public Action<IPeer>? Refused { get; init; }
}
