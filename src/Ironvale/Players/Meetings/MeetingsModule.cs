using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;

namespace Ironvale.Players.Meetings;

/// <summary>
/// Lets signed-in players meet on the master server before a game: by chance, or by invitation. It carries a few small messages
/// between them; the game itself is one like any other.
/// </summary>
public sealed partial class MeetingsModule : ServerModuleBehaviour
{
    // The seconds after the last arrival until a meeting by chance is complete with fewer players than it has room for.
    private const double k_patience = 8;

    // The seconds for which an invitation can be answered.
    private const double k_invitationTime = 180;

    private const float k_period = 0.5f;

    // The most bytes of a player's name.
    private const int k_longestName = 400;

    private readonly List<Meeting> m_meetings = [];
    private readonly Dictionary<int, Meeting> m_meetingOfPeer = [];
    private readonly InvitationLimits m_limits = new();
    private PlayersModule m_players = null!;

    public override void Initialize(IServer server)
    {
        m_players = server.GetModule<PlayersModule>()!;
        m_players.Left += (peer, _) => Leave(peer);
        var player = new Sender(peer => m_players.UserOf(peer) is not null);
        server.SetHandler(MeetingOpCodes.Meet, new(player, 100, 0), HandleMeet);
        server.SetHandler(MeetingOpCodes.Invite, new(player, 4000, k_longestName), HandleInvite);
        server.SetHandler(MeetingOpCodes.GetInvitations, MessageTerms.Number(player), HandleGetInvitations);
        server.SetHandler(MeetingOpCodes.Accept, new(player, 200, 100), HandleAccept);
        server.SetHandler(MeetingOpCodes.Decline, new(player, 200, 100), HandleDecline);
        server.SetHandler(MeetingOpCodes.Leave, MessageTerms.Number(player), HandleLeave);
        server.SetHandler(MeetingOpCodes.Say, new(player, 2000, 100), HandleSay);
        StartRoutine(CompleteMeetings());
    }

    protected override void OnCreated() => AddDependency<PlayersModule>();

    private IEnumerator<Wait?> CompleteMeetings()
    {
        var pause = Wait.RealSeconds(k_period);
        while (true)
        {
            foreach (var meeting in m_meetings.Where(static one => !one.IsComplete).ToArray())
                Complete(meeting);
            yield return pause;
        }
    }

    /// <summary>Ends the wait of a meeting if nobody else is expected.</summary>
    private void Complete(Meeting meeting)
    {
        var waited = Clock.RealTime - meeting.LastArrival;
        if (meeting.Invitations.Count > 0 && waited > k_invitationTime)
            meeting.Invitations.Clear();
        if (meeting.Invitations.Count > 0)
            return;
        if (meeting.HasEnough && (meeting.IsByInvitation || meeting.IsFull || waited > k_patience))
        {
            meeting.IsComplete = true;
            Tell(meeting);
        }
        else if (meeting.IsByInvitation && !meeting.HasEnough)
        {
            // Nobody came.
            End(meeting);
        }
    }

    private void Join(Meeting meeting, IPeer peer, GamesUser user)
    {
        meeting.Add(peer, user, Clock.RealTime);
        m_meetingOfPeer[peer.Id] = meeting;
        Tell(meeting);
    }

    private void Leave(IPeer peer)
    {
        if (!m_meetingOfPeer.Remove(peer.Id, out var meeting))
            return;
        var member = meeting.Members.Find(one => one.Peer.Id == peer.Id)!;
        meeting.Members.Remove(member);
        // Without the player who invited them, the others have no reason to come.
        foreach (var invitation in meeting.Invitations.Where(one => one.From.Id == member.User.Id).ToArray())
        {
            meeting.Invitations.Remove(invitation);
            m_limits.End(invitation);
        }
        if (meeting.Members.Count == 0)
            m_meetings.Remove(meeting);
        else
            Tell(meeting);
    }

    private void End(Meeting meeting)
    {
        m_meetings.Remove(meeting);
        foreach (var member in meeting.Members)
        {
            m_meetingOfPeer.Remove(member.Peer.Id);
            member.Peer.SendMessage(MeetingOpCodes.Changed, new MeetingPacket());
        }
    }

    private static void Tell(Meeting meeting)
    {
        foreach (var member in meeting.Members)
            member.Peer.SendMessage(MeetingOpCodes.Changed, meeting.Describe(member));
    }
}
