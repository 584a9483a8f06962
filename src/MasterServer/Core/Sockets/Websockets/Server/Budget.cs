namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// What clients may cost the server, in milliseconds of its computing time. Everything that a client causes is paid from the
/// budget of its connection, and from that of its address, which it shares with all other clients there. While either is empty,
/// its requests wait. Any thread can use it.
/// </summary>
internal sealed class Budget(double most, double perSecond, double mostDebt = double.PositiveInfinity)
{
    /// <summary>The price of a kilobyte that the server sends to other clients for this one.</summary>
    public const double OfKilobyteForOthers = 0.5;

    /// <summary>The price of a kilobyte that waits in the server's memory because the client doesn't fetch it.</summary>
    public const double OfWaitingKilobyte = 0.1;

    private readonly Allowance _left = new() { Most = most, PerSecond = perSecond, MostDebt = mostDebt };

    public bool IsLeft
    {
        get
        {
            lock (_left)
                return _left.IsLeft;
        }
    }

    public bool IsFull
    {
        get
        {
            lock (_left)
                return _left.IsFull;
        }
    }

    public bool IsHalfFull
    {
        get
        {
            lock (_left)
                return _left.IsHalfFull;
        }
    }

    public void Spend(double milliseconds)
    {
        lock (_left)
            _left.Spend(milliseconds);
    }
}
