/*
 * Follows one meeting on the master server and passes its changes on to the room's listener.
 * Entering by quick game, invitation or accepted invitation stores the listener and sends a
 * request; only a refusal is handled in the answer. Progress, completion and departures arrive
 * later as whole meeting packets, and comparing each with the one before decides which callback
 * the listener gets. Leaving, a refusal or an empty meeting drops the listener, after which
 * incoming meetings and messages are ignored.
 */
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Match;
using Ironvale.Players;
using Ironvale.Players.Meetings;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Online.GamesRooms;

/// <summary>The rooms in which players of a master server meet before a game, with their screens.</summary>
public sealed class MeetingRooms : Players.GamesRooms
{
    // The most bytes of a player's name.
    private const int k_longestName = 400;

    private readonly MasterLink m_link;
    /// <summary>
    /// Null while the player is in no room. It is cleared before a final callback, since the
    /// listener may call Leave in turn, which then returns at once.
    /// </summary>
    private IRoomListener? m_listener;

    public MeetingRooms(MasterLink link)
    {
        m_link = link;
        var packet = new MessageTerms(Sender.DefaultMaster, 10_000, k_longestName);
        link.SetHandler(MeetingOpCodes.Changed, packet, message => Take(message.Deserialize(new MeetingPacket())));
        link.SetHandler(MeetingOpCodes.Say, packet, Hear);
        link.SetHandler(MeetingOpCodes.Invited, packet, static message =>
            GamesService.Invited?.Invoke(Describe(message.Deserialize(new InvitationPacket())), false));
        // The master server forgets who was in a room when the connection ends.
        link.Changed += () =>
        {
            // An empty meeting takes the same path as a room that has ended, so the listener hears
            // of a lost connection too.
            if (!link.IsConnected)
                Take(new MeetingPacket());
        };
    }

    /// <summary>Raised when the state of the meeting has changed.</summary>
    public event Action? Changed;

    public MeetingPacket Meeting { get; private set; } = new();

    /// <summary>
    /// Empty until the meeting is complete, and so Self is null until then. Code that needs those
    /// still gathering must read Meeting.Members.
    /// </summary>
    public override IReadOnlyList<RoomMember> Members => Meeting.IsComplete ? Meeting.Members : [];

    public override RoomMember? Self => Members.FirstOrDefault(member => member.Id == Meeting.Self);

    public override void QuickGame(int minOpponents, int maxOpponents, uint variant, ulong mask, IRoomListener listener) =>
        Enter(listener, MeetingOpCodes.Meet, Wish(minOpponents, maxOpponents, variant, mask));

    public override void InviteByScreen(int minOpponents, int maxOpponents, uint variant, IRoomListener listener) =>
        AskForNames(minOpponents, maxOpponents, variant, listener, problem: "");

    public override void AcceptFromInbox(IRoomListener listener) => UIInbox.Ask(id =>
    {
        if (id is null)
        {
            // Nothing was sent yet and m_listener isn't set to this listener, so it must be told
            // directly.
            listener.OnLeft();
            return;
        }
        // Otherwise the invitation still kept there could be offered again after this choice.
        InvitationManager.Instance.Clear();
        Accept(id, listener);
    });

    public override void Accept(string invitationId, IRoomListener listener) =>
        Enter(listener, MeetingOpCodes.Accept, new InvitationPacket { Id = invitationId });

    public override void Decline(string invitationId) => m_link.Send(MeetingOpCodes.Decline, new InvitationPacket { Id = invitationId }.ToBytes());

    /// <summary>
    /// A failed request gives an empty list, which the caller can't tell from having no
    /// invitations.
    /// </summary>
    public override void GetInvitations(Action<IReadOnlyList<RoomInvitation>> done) =>
        m_link.Send(MeetingOpCodes.GetInvitations, [], (status, message) => done(status == ResponseStatus.Success
            ? [.. new List<InvitationPacket>().FromBytes(message.AsBytes(), static () => new()).Select(Describe)]
            : []));

    public override void ShowWaitingRoom() => UIWaitingRoom.Open(this);

    public override void Leave()
    {
        if (m_listener is null)
            return;
        m_listener = null;
        m_link.Send(MeetingOpCodes.Leave, []);
        Show(new MeetingPacket());
    }

    public override void Send(bool reliable, string? memberId, byte[] message) => m_link.Send(
        MeetingOpCodes.Say,
        new MeetingMessagePacket { IsReliable = reliable, Member = memberId ?? "", Content = message }.ToBytes());

    /// <summary>Leaves the room because the player doesn't want to wait any longer.</summary>
    public void GiveUp()
    {
        // Leave clears the field, so the listener is kept here to be told afterwards.
        var listener = m_listener;
        Leave();
        listener?.OnLeft();
    }

    private void AskForNames(int minOpponents, int maxOpponents, uint variant, IRoomListener listener, string problem)
    {
        // The message about waiting would cover the form.
        WindowsManager.Instance?.CloseBlockMessage();
        UIInvitePlayers.Ask(maxOpponents, problem, names =>
        {
            if (names is null)
            {
                listener.OnLeft();
                return;
            }
            var wish = Wish(minOpponents, maxOpponents, variant, mask: 0);
            wish.Invited.AddRange(names);
            // A refusal opens the form again with the same limits and the reason, until the player
            // cancels or the request is accepted.
            Enter(listener, MeetingOpCodes.Invite, wish, unknown =>
                AskForNames(minOpponents, maxOpponents, variant, listener, unknown.Length > 0
                    ? Strings.GetValue("Meeting.MsgUnknown", unknown)
                    : Strings.GetValue("Meeting.MsgTooOften")));
        });
    }

    /// <param name="unknown">
    /// Called if the master server refuses to invite: with the names that nobody has, or an empty text if the player must wait.
    /// </param>
    internal void Enter(IRoomListener listener, short opCode, ISerializablePacket wish, Action<string>? unknown = null)
    {
        // Set before sending, so that a meeting packet that comes ahead of the answer isn't
        // dropped.
        m_listener = listener;
        m_link.Send(opCode, wish.ToBytes(), (status, answer) =>
        {
            // The answer is stale if the player has left or entered with another listener
            // meanwhile; it must not end the newer attempt.
            if (status == ResponseStatus.Success || m_listener != listener)
                return;
            m_listener = null;
            if (status == ResponseStatus.Failed && unknown is not null)
            {
                // The names "Ann" and "Bob" become "Ann, Bob"; an empty list becomes an empty
                // text.
                unknown(string.Join(", ", new List<string>().FromBytes(answer.AsBytes())));
                return;
            }
            listener.OnConnected(false);
            WindowsManager.Instance?.ShowMessage(Strings.GetValue(
                status == ResponseStatus.Failed ? "Meeting.MsgOver" : "UserPanel.MsgLoginFailed"));
        });
    }

    private void Take(MeetingPacket meeting)
    {
        // The old meeting must be read before Show replaces it. Show in turn runs before the
        // callbacks, so a listener that reads Members or Self sees the new state.
        var (listener, before) = (m_listener, Meeting);
        if (listener is null)
            return;
        Show(meeting);
        if (meeting.Members.Count == 0)
        {
            m_listener = null;
            // A complete room was already reported as connected, so its end is a departure; before
            // that, it is a failed connection.
            if (before.IsComplete)
            {
                listener.OnLeft();
                return;
            }
            listener.OnConnected(false);
            WindowsManager.Instance?.ShowMessage(Strings.GetValue("Meeting.MsgNobody"));
        }
        else if (!meeting.IsComplete)
        {
            listener.OnSetupProgress(meeting.Percent);
        }
        else if (!before.IsComplete)
        {
            listener.OnConnected(true);
        }
        else if (before.Members.Except(meeting.Members).Select(static gone => gone.Id).ToList() is { Count: > 0 } gone)
        {
            listener.OnPeersDisconnected(gone);
        }
    }

    private void Show(MeetingPacket meeting)
    {
        Meeting = meeting;
        Changed?.Invoke();
    }

    private void Hear(IIncommingMessage message)
    {
        var said = message.Deserialize(new MeetingMessagePacket());
        m_listener?.OnMessage(said.IsReliable, said.Member, said.Content);
    }

    /// <summary>
    /// The limits travel as single bytes, so both must lie between 0 and 255.
    /// </summary>
    private static MeetingRequestPacket Wish(int minOpponents, int maxOpponents, uint variant, ulong mask) => new()
    {
        MinOpponents = (byte)minOpponents,
        MaxOpponents = (byte)maxOpponents,
        Variant = variant,
        Mask = mask,
    };

    private static RoomInvitation Describe(InvitationPacket invitation) =>
        new(invitation.Id, new RoomMember("", PlayerCard.CleanName(invitation.From)));
}
