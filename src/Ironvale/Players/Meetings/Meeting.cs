using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Players.Meetings;

/// <summary>Players who meet for a game, on the master server.</summary>
internal sealed class Meeting(MeetingRequestPacket wish, double now)
{
    // A member's id is the order of arrival.
    private int m_arrivals;

    public List<Member> Members { get; } = [];

    /// <summary>The invited players who haven't answered yet.</summary>
    public List<Invitation> Invitations { get; } = [];

    public double LastArrival { get; private set; } = now;

    /// <summary>Whether everybody is there. From then on nobody can come in any more.</summary>
    public bool IsComplete { get; set; }

    public bool IsByInvitation => wish.Invited.Count > 0;

    public bool HasEnough => Members.Count > wish.MinOpponents;

    public bool IsFull => Members.Count > wish.MaxOpponents;

    public bool CanAlsoMeet(MeetingRequestPacket other) => !IsComplete && !IsByInvitation && !IsFull
        && (wish.Variant, wish.Mask, wish.MinOpponents, wish.MaxOpponents)
        == (other.Variant, other.Mask, other.MinOpponents, other.MaxOpponents);

    public void Add(IPeer peer, GamesUser user, double now)
    {
        Members.Add(new Member($"{++m_arrivals:D4}", peer, user));
        LastArrival = now;
    }

    public MeetingPacket Describe(Member receiver)
    {
        var expected = IsByInvitation ? Members.Count + Invitations.Count : wish.MaxOpponents + 1;
        var packet = new MeetingPacket
        {
            IsComplete = IsComplete,
            Percent = (byte)(100 * Members.Count / expected),
            Self = receiver.Id,
        };
        packet.Members.AddRange(Members.Select(static member => new RoomMember(member.Id, member.User.Name)));
        packet.Awaited.AddRange(Invitations.Select(static invitation => invitation.To.Name));
        return packet;
    }

    public sealed record Member(string Id, IPeer Peer, GamesUser User);

    public sealed record Invitation(string Id, GamesUser From, GamesUser To);
}
