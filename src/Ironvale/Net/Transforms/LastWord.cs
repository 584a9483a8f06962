namespace Ironvale.Net;

/// <summary>
/// Decides when an object's pose is sent, and when reliably. While the object moves, messages with its pose may get lost, since
/// newer ones follow. When it has come to rest, its last pose is sent once more in a reliable message.
/// </summary>
internal struct LastWord
{
    private const double k_Rest = 0.2;

    private double m_movedAt;

    /// <summary>Whether the last pose must still be sent reliably. Until then, messages may get lost.</summary>
    public bool IsOwed { get; private set; }

    public void Move()
    {
        m_movedAt = Clock.GameTime;
        IsOwed = true;
    }

    /// <summary>
    /// Whether the pose has to be sent now: while the object moves, and once more when it has rested for k_Rest seconds.
    /// </summary>
    /// <param name="hasMoved">Whether the object has moved since its pose was sent.</param>
    public bool IsDue(bool hasMoved)
    {
        if (hasMoved)
            Move();
        else if (!IsOwed || !Clock.HasPassed(m_movedAt, k_Rest))
            return false;
        else
            IsOwed = false;
        return true;
    }
}
