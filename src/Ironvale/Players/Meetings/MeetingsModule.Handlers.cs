/*
 * Handles the requests with which signed-in players find, invite, join, leave and message each
 * other. UserOf and ReadWish send refusals themselves, so a null from them just ends the handler.
 * Entering a meeting runs in the order Leave, Respond, Join: m_meetingOfPeer holds one meeting per
 * peer, and Join tells all members of the new state. Invitations stay in their meeting until they
 * are accepted, declined, withdrawn by Leave or cleared by CompleteMeetings, which also decides
 * when a meeting is complete.
 */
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
        // Leaves before the search, so that the player can't be matched with the meeting they are
        // still in.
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
        // Counts before the names are looked up, so requests with unknown names use up the
        // allowance too.
        if (!m_limits.Take(user))
        {
            RefuseToInvite(message);
            return;
        }
        message.Work(() => wish.Invited.Select(name => (Name: name, User: m_players.Find(name))).ToList(), found =>
        {
            // The sender's own name counts as unknown, so nobody can invite themselves.
            var unknown = found.Where(one => one.User is null || one.User.Id == user.Id).Select(static one => one.Name).ToList();
            // The player may have left meanwhile.
            if (unknown.Count > 0 || UserOf(message) is null)
            {
                message.Respond(unknown.ToBytes(), ResponseStatus.Failed);
                return;
            }
            // Names that lead to the same account give one guest, and so one invitation.
            var guests = found.Select(static one => one.User!).DistinctBy(static guest => guest.Id).ToList();
            // All or nothing: a single guest who may not be asked refuses the whole request, and
            // the sender stays in their present meeting.
            if (!guests.TrueForAll(guest => MayInvite(user, guest)))
            {
                RefuseToInvite(message);
                return;
            }
            // This also withdraws the sender's open invitations, and each counts as ended in
            // m_limits.
            Leave(message.Peer);
            var meeting = new Meeting(wish, Clock.RealTime);
            m_meetings.Add(meeting);
            // The invitations must exist before Join, whose message counts them: with three guests
            // the sender sees 1 of 4, so 25 percent, and three awaited names.
            foreach (var guest in guests)
                Invite(meeting, user, guest);
            message.Respond(ResponseStatus.Success);
            Join(meeting, message.Peer, user);
        });
    }

    /// <summary>
    /// Refuses while an invitation from the same sender to the same guest is still open, or after
    /// two have ended with no pause of more than 60 seconds since the last.
    /// </summary>
    private bool MayInvite(GamesUser from, GamesUser to) => m_limits.MayInvite(from, to)
        && !m_meetings.Exists(meeting => meeting.Invitations.Exists(one => (one.From.Id, one.To.Id) == (from.Id, to.Id)));

    /// <summary>Answers without names, so that the game asks its player to wait.</summary>
    private static void RefuseToInvite(IIncommingMessage message)
    {
        PlayersModule.Complain(message.Peer.GetExtension<PlayersSession>()!, "invites others too often");
        message.Respond(new List<string>().ToBytes(), ResponseStatus.Failed);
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
        // Taken before Leave, so an invitation that no longer exists costs the player nothing:
        // they stay in their present meeting.
        if (TakeInvitation(message, user) is not var (meeting, _))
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
        if (UserOf(message) is not { } user || TakeInvitation(message, user) is not var (meeting, invitation))
            return;
        // Only declined or withdrawn invitations are counted here; accepted ones are not. Tell
        // then removes the guest from the awaited names, and if nobody came, CompleteMeetings ends
        // the meeting.
        m_limits.End(invitation);
        Tell(meeting);
    }

    private void HandleLeave(IIncommingMessage message) => Leave(message.Peer);

    private void HandleSay(IIncommingMessage message)
    {
        // Messages are dropped without an answer until the meeting is complete.
        if (m_meetingOfPeer.GetValueOrDefault(message.Peer.Id) is not { IsComplete: true } meeting)
            return;
        var said = message.Deserialize(new MeetingMessagePacket());
        if (said.Content.Length > MeetingMessagePacket.LargestContent)
            return;
        // The same packet is passed on, so the receiver is read before the sender's id replaces
        // it. That id comes from the meeting, not from the message.
        var receiver = said.Member;
        said.Member = meeting.Members.Find(member => member.Peer.Id == message.Peer.Id)!.Id;
        foreach (var member in meeting.Members)
        {
            // With members 0001, 0002 and 0003, an empty receiver from 0002 reaches 0001 and 0003;
            // the receiver 0003 reaches only that one.
            if (member.Id != said.Member && (receiver.Length == 0 || member.Id == receiver))
                member.Peer.SendMessage(MeetingOpCodes.Say, said);
        }
    }

    private void Invite(Meeting meeting, GamesUser from, GamesUser to)
    {
        var invitation = new Meeting.Invitation(Guid.NewGuid().ToString("N"), from, to);
        meeting.Invitations.Add(invitation);
        // A guest without a connected peer gets no message now, but can still ask with
        // GetInvitations while the invitation is open.
        foreach (var peer in m_players.PeersOf(to.Id))
            peer.SendMessage(MeetingOpCodes.Invited, Describe(invitation));
    }

    /// <summary>Removes an open invitation, and returns it with the meeting to which it belongs. Null if there is none.</summary>
    private (Meeting Meeting, Meeting.Invitation Invitation)? TakeInvitation(IIncommingMessage answer, GamesUser user)
    {
        var id = answer.Deserialize(new InvitationPacket()).Id;
        foreach (var meeting in m_meetings)
        {
            // The id alone isn't enough: the invitation must also be addressed to this player.
            if (meeting.Invitations.Find(one => one.Id == id && one.To.Id == user.Id) is not { } invitation)
                continue;
            meeting.Invitations.Remove(invitation);
            return (meeting, invitation);
        }
        return null;
    }

    /// <summary>Returns what a signed-in player wishes. If the request isn't allowed, refuses it and returns null.</summary>
    private (GamesUser User, MeetingRequestPacket Wish)? ReadWish(IIncommingMessage message)
    {
        if (UserOf(message) is not { } user)
            return null;
        var wish = message.Deserialize(new MeetingRequestPacket());
        // Opponents don't include the player, hence the strict comparison with the limit of
        // players. A minimum of 2 with a maximum of 1 is refused, as are 3 names with a maximum of
        // 2.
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
