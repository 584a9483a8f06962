namespace Ironvale.Players.Meetings;

/// <summary>
/// Keeps a player from disturbing others with invitations: each one covers the screen of a player who isn't in a battle.
/// </summary>
internal sealed class InvitationLimits
{
    // A player may decline by mistake, or ask for a moment, so only the second refusal counts.
    private const int k_refusals = 2;

    // The seconds for which a player who has declined so often isn't asked again by the same one.
    private const double k_pause = 60;

    private readonly Limits m_ofSender = new(most: 6, perHour: 360);

    // How many invitations from one player to another were declined or withdrawn lately, and when the last one was. The oldest
    // come first.
    private readonly OrderedDictionary<(string From, string To), (int Count, double Last)> m_ended = [];

    /// <summary>Counts a request to invite. Returns false if the player has sent too many.</summary>
    public bool Take(GamesUser from) => m_ofSender.Take(from.Id);

    public bool MayInvite(GamesUser from, GamesUser to)
    {
        Forget();
        return m_ended.GetValueOrDefault((from.Id, to.Id)).Count < k_refusals;
    }

    /// <summary>Remembers that an invitation was declined or withdrawn.</summary>
    public void End(Meeting.Invitation invitation)
    {
        Forget();
        m_ended.Remove((invitation.From.Id, invitation.To.Id), out var before);
        m_ended.Add((invitation.From.Id, invitation.To.Id), (before.Count + 1, Clock.RealTime));
    }

    private void Forget()
    {
        while (m_ended.Count > 0 && m_ended.GetAt(0).Value.Last < Clock.RealTime - k_pause)
            m_ended.RemoveAt(0);
    }
}
