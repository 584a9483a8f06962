using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;

namespace Ironvale.Players.Meetings;

public sealed partial class MeetingsModule
{
    private void HandleMeet(IIncommingMessage message)
    {
        if (ReadWish(message) is not var (user, wish))
            return;
        Leave(message.Peer);
        var meeting = m_meetings.Find(one => one.CanAlsoMeet(wish));
        if (meeting is null)
            m_meetings.Add(meeting = new Meeting(wish, Clock.RealTime));
        message.Respond(ResponseStatus.Success);
        Join(meeting, message.Peer, user);
    }

    private void HandleInvite(IIncommingMessage message)
    {
        if (ReadWish(message) is not var (user, wish) || wish.Invited.Count == 0)
            return;
        message.Work(() => wish.Invited.Select(name => (Name: name, User: m_players.Find(name))).ToList(), found =>
        {
            var unknown = found.Where(one => one.User is null || one.User.Id == user.Id).Select(static one => one.Name).ToList();
            // The player may have left meanwhile.
            if (unknown.Count > 0 || UserOf(message) is null)
            {
                message.Respond(unknown.ToBytes(), ResponseStatus.Failed);
                return;
            }
            Leave(message.Peer);
            var meeting = new Meeting(wish, Clock.RealTime);
            m_meetings.Add(meeting);
            foreach (var guest in found.Select(static one => one.User!).DistinctBy(static guest => guest.Id))
                Invite(meeting, user, guest);
            message.Respond(ResponseStatus.Success);
            Join(meeting, message.Peer, user);
        });
    }

    private void HandleGetInvitations(IIncommingMessage message)
    {
        if (UserOf(message) is { } user)
            message.Respond(
                m_meetings.SelectMany(static meeting => meeting.Invitations)
                    .Where(invitation => invitation.To.Id == user.Id)
                    .Select(Describe).ToList().ToBytes(),
                ResponseStatus.Success);
    }

    private void HandleAccept(IIncommingMessage message)
    {
        if (UserOf(message) is not { } user)
            return;
        if (TakeInvitation(message, user) is not { } meeting)
        {
            message.Respond(ResponseStatus.Failed);
            return;
        }
        Leave(message.Peer);
        message.Respond(ResponseStatus.Success);
        Join(meeting, message.Peer, user);
    }

    private void HandleDecline(IIncommingMessage message)
    {
        if (UserOf(message) is { } user && TakeInvitation(message, user) is { } meeting)
            Tell(meeting);
    }

    private void HandleLeave(IIncommingMessage message) => Leave(message.Peer);

    private void HandleSay(IIncommingMessage message)
    {
        if (m_meetingOfPeer.GetValueOrDefault(message.Peer.Id) is not { IsComplete: true } meeting)
            return;
        var said = message.Deserialize(new MeetingMessagePacket());
        if (said.Content.Length > MeetingMessagePacket.LargestContent)
            return;
        var receiver = said.Member;
        said.Member = meeting.Members.Find(member => member.Peer.Id == message.Peer.Id)!.Id;
        foreach (var member in meeting.Members)
        {
            if (member.Id != said.Member && (receiver.Length == 0 || member.Id == receiver))
                member.Peer.SendMessage(MeetingOpCodes.Say, said);
        }
    }

    private void Invite(Meeting meeting, GamesUser from, GamesUser to)
    {
        var invitation = new Meeting.Invitation(Guid.NewGuid().ToString("N"), from, to);
        meeting.Invitations.Add(invitation);
        foreach (var peer in m_players.PeersOf(to.Id))
            peer.SendMessage(MeetingOpCodes.Invited, Describe(invitation));
    }

    /// <summary>Removes an open invitation, and returns the meeting to which it belongs. Null if there is none.</summary>
    private Meeting? TakeInvitation(IIncommingMessage answer, GamesUser user)
    {
        var id = answer.Deserialize(new InvitationPacket()).Id;
        return m_meetings.Find(
            one => one.Invitations.RemoveAll(invitation => invitation.Id == id && invitation.To.Id == user.Id) > 0);
    }

    /// <summary>Returns what a signed-in player wishes. If the request isn't allowed, refuses it and returns null.</summary>
    private (GamesUser User, MeetingRequestPacket Wish)? ReadWish(IIncommingMessage message)
    {
        if (UserOf(message) is not { } user)
            return null;
        var wish = message.Deserialize(new MeetingRequestPacket());
        if (wish.MinOpponents >= 1 && wish.MinOpponents <= wish.MaxOpponents && wish.MaxOpponents < GameConsts.k_MaxPlayes
            && wish.Invited.Count <= wish.MaxOpponents)
            return (user, wish);
        message.Respond(ResponseStatus.Invalid);
        return null;
    }

    /// <summary>Returns the player who sent a message. Refuses the message if its sender hasn't signed in.</summary>
    private GamesUser? UserOf(IIncommingMessage message)
    {
        var user = m_players.UserOf(message.Peer);
        if (user is null && message.IsExpectingResponse)
            message.Respond(ResponseStatus.Unauthorized);
        return user;
    }

    private static InvitationPacket Describe(Meeting.Invitation invitation) =>
        new() { Id = invitation.Id, From = invitation.From.Name };
}
