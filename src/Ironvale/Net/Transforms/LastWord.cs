namespace Ironvale.Net;

/// <summary>
/// Poses are sent in messages that may get lost, since newer ones follow. This makes sure that the last pose of an object that
/// has come to rest is sent once more, reliably.
/// </summary>
internal struct LastWord
{
    private const double k_Rest = 0.2;

    private double m_movedAt;

    /// <summary>Whether the reliable message is still to come. While it is, messages may get lost.</summary>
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
