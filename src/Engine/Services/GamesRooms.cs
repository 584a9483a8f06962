namespace Ironvale.Engine.Services;

/// <param name="Name">May be missing.</param>
public sealed record RoomMember(string Id, string? Name);

/// <param name="From">May be missing.</param>
public sealed record RoomInvitation(string Id, RoomMember? From);

/// <summary>What happens in the room that a player entered. Called on the main thread.</summary>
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

/// <summary>Gathers a few players of the <see cref="GamesService"/> and carries small messages between them.</summary>
public abstract class GamesRooms
{
    /// <summary>The members that are connected; empty outside a room.</summary>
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

    /// <param name="reliable">Whether it must arrive.</param>
    /// <param name="memberId">Null sends it to all others.</param>
    /// <param name="message">At most 1168 bytes.</param>
    public abstract void Send(bool reliable, string? memberId, byte[] message);
}
