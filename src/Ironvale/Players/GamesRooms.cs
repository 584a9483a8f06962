namespace Ironvale.Players;

/// <param name="Name">The player's name, if it is known.</param>
public sealed record RoomMember(string Id, string? Name);

/// <param name="From">The player who sent the invitation, if known.</param>
public sealed record RoomInvitation(string Id, RoomMember? From);

/// <summary>Notified, on the main thread, about events in the room in which the player meets others before a match.</summary>
public interface IRoomListener
{
    void OnSetupProgress(float percent);

    void OnConnected(bool success);

    void OnLeft();

    void OnMemberLeft(RoomMember member);

    void OnPeersConnected(IReadOnlyList<string> ids);

    void OnPeersDisconnected(IReadOnlyList<string> ids);

    void OnMessage(bool reliable, string senderId, byte[] message);
}

/// <summary>Connects a few players of the <see cref="GamesService"/> and sends small messages between them.</summary>
public abstract class GamesRooms
{
    /// <summary>The connected players; empty outside a room.</summary>
    public abstract IReadOnlyList<RoomMember> Members { get; }

    public abstract RoomMember? Self { get; }

    public abstract void QuickGame(int minOpponents, int maxOpponents, uint variant, ulong mask, IRoomListener listener);

    public abstract void InviteByScreen(int minOpponents, int maxOpponents, uint variant, IRoomListener listener);

    public abstract void AcceptFromInbox(IRoomListener listener);

    public abstract void Accept(string invitationId, IRoomListener listener);

    public abstract void Decline(string invitationId);

    public abstract void GetInvitations(Action<IReadOnlyList<RoomInvitation>> done);

    public abstract void ShowWaitingRoom();

    public abstract void Leave();

    /// <param name="reliable">Whether the message is repeated until it arrives.</param>
    /// <param name="memberId">The receiver; null for all other members.</param>
    /// <param name="message">The message, at most 1168 bytes.</param>
    public abstract void Send(bool reliable, string? memberId, byte[] message);
}
