namespace Ironvale.Net;

/// <summary>
/// Poses may get lost, since others follow. Once an object has rested for a moment, the last one is told again for certain.
/// </summary>
internal struct LastWord
{
    private const double k_Rest = 0.2;

    private double m_movedAt;

    /// <summary>False when what is told next must arrive.</summary>
    public bool IsOwed { get; private set; }

    public void Move()
    {
        m_movedAt = Clock.GameTime;
        IsOwed = true;
    }

    /// <summary>True once after each movement.</summary>
    public bool TryTake()
    {
        if (!IsOwed || !Clock.HasPassed(m_movedAt, k_Rest))
            return false;
        IsOwed = false;
        return true;
    }
}
