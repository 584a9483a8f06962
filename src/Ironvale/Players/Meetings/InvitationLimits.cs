namespace Ironvale.Players.Meetings;

/// <summary>
/// Keeps a player from disturbing others with invitations: each one covers the screen of a player who isn't in a battle.
/// </summary>
internal sealed class InvitationLimits
{
    // The seconds for which a player who has declined isn't asked again by the same one.
    private const double k_pause = 60;

    private readonly Limits m_ofSender = new(most: 6, perHour: 360);

    // When the last invitation from one player to another was declined or withdrawn, the oldest first.
    private readonly OrderedDictionary<(string From, string To), double> m_ended = [];

    /// <summary>Counts a request to invite. Returns false if the player has sent too many.</summary>
    public bool Take(GamesUser from) => m_ofSender.Take(from.Id);

    public bool MayInvite(GamesUser from, GamesUser to)
    {
        while (m_ended.Count > 0 && m_ended.GetAt(0).Value < Clock.RealTime - k_pause)
            m_ended.RemoveAt(0);
        return !m_ended.ContainsKey((from.Id, to.Id));
    }

    /// <summary>Remembers that an invitation was declined or withdrawn.</summary>
    public void End(Meeting.Invitation invitation)
    {
        m_ended.Remove((invitation.From.Id, invitation.To.Id));
        m_ended.Add((invitation.From.Id, invitation.To.Id), Clock.RealTime);
    }
}
