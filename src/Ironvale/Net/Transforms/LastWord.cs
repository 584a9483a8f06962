namespace Ironvale.Net;

/// <summary>
/// Decides when the last pose of an object that has come to rest is sent once more, in a message that can't get lost.
/// </summary>
internal struct LastWord
{
    private const double k_Rest = 0.2;

    private double m_movedAt;

    /// <summary>Whether the reliable message is still to come.</summary>
    public bool IsOwed { get; private set; }

    public void Move()
    {
        m_movedAt = Clock.GameTime;
        IsOwed = true;
    }

    /// <summary>Returns true once after each movement, when the object has come to rest.</summary>
    public bool TryTake()
    {
        if (!IsOwed || !Clock.HasPassed(m_movedAt, k_Rest))
            return false;
        IsOwed = false;
        return true;
    }
}
