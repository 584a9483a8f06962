namespace Ironvale.Match.Objectives;

/// <summary>
/// Tells whether the player needs no arrows because an objective is near and in the picture. If something lies between, such as a
/// wall or water, and the player gets no nearer to the objective for some time, arrows help after all.
/// </summary>
internal sealed class PlainSight
{
    // The seconds without getting nearer after which the player needs help.
    private const double k_Patience = 8;

    // The player has given an objective up at this distance in metres.
    private const float k_GivenUp = 40;

    private MissionMark? m_Sought;
    private float m_Least;
    private double m_NearerAt;

    /// <summary>Whether the player has got no nearer to an objective that was in the picture.</summary>
    public bool IsStuck { get; private set; }

    /// <summary>Whether a player at this place needs no arrows. Call it in each frame.</summary>
    public bool Suffices(Vector3 player)
    {
        IsStuck = false;
        if (MissionMark.s_List.Exists(mark => mark.IsBefore(player)))
        {
            m_Sought = null;
            return true;
        }
        var shown = MissionMark.s_List.Find(mark => mark.IsInPicture(player));
        if (!m_Sought.IsAlive() || Vector3.Distance(m_Sought.Position, player) > k_GivenUp)
        {
            m_Sought = shown;
            m_Least = float.PositiveInfinity;
        }
        if (m_Sought is null)
            return false;
        var distance = Vector3.Distance(m_Sought.Position, player);
        if (distance < m_Least)
        {
            m_Least = distance;
            m_NearerAt = Clock.GameTime;
        }
        IsStuck = Clock.HasPassed(m_NearerAt, k_Patience);
        return shown is not null && !IsStuck;
    }
}
