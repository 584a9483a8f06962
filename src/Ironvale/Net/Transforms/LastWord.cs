namespace Ironvale.Net;

/// <summary>
/// Decides when an object's pose is sent reliably. While the object moves, messages with its pose may get lost, since newer ones
/// follow. When it has come to rest, its last pose is sent once more in a reliable message.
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
    /// Returns true once after each movement, when the object has rested for k_Rest seconds: time for the reliable message.
    /// </summary>
    public bool TryTake()
    {
        if (!IsOwed || !Clock.HasPassed(m_movedAt, k_Rest))
            return false;
        IsOwed = false;
        return true;
    }
}
