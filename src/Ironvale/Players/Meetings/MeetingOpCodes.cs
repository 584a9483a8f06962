namespace Ironvale.Players.Meetings;

/// <summary>The codes of the messages with which players meet before a game.</summary>
public static class MeetingOpCodes
{
    /// <summary>Meets anybody who wants the same. The answer tells whether that is possible.</summary>
    public const short Meet = 110;

    /// <summary>
    /// Invites players by name. A refusal is a list with the names that nobody has, or an empty one if the sender must wait.
    /// </summary>
    public const short Invite = 111;

    /// <summary>Asks for the sender's open invitations.</summary>
    public const short GetInvitations = 112;

    public const short Accept = 113;
    public const short Decline = 114;
    public const short Leave = 115;

    /// <summary>To the master server, and from it to the other members: a message from one member.</summary>
    public const short Say = 116;

    /// <summary>From the master server: who is in the meeting now. Without members, the meeting is over.</summary>
    public const short Changed = 117;

    /// <summary>From the master server: a new invitation.</summary>
    public const short Invited = 118;
}
