using Ironvale.Combat.Control;

namespace Ironvale.Combat.Ai;

/// <summary>Bots wait for a train before they cross its rails, and leave the rails when it comes.</summary>
public sealed partial class BotMove
{
    /// <summary>
    /// The distances ahead of the vehicle's middle, in metres, at which a bot checks whether a train is about to pass.
    /// </summary>
    private static readonly float[] k_LooksAhead = [2.5f, 5, 7.5f];

    /// <summary>
    /// Returns the direction that leads the vehicle off the rails if a train is about to pass over it, or null.
    /// </summary>
    private Vector3? FindWayOffLine()
    {
        foreach (var traffic in ITraffic.s_All)
        {
            if (traffic.ComesOver(Position, out var aside))
                return aside;
        }
        return null;
    }

    private bool MustWaitForTraffic(Vector3 way)
    {
        foreach (var traffic in ITraffic.s_All)
        {
            foreach (var distance in k_LooksAhead)
            {
                if (traffic.ComesOver(Position + way * distance, out _))
                    return true;
            }
        }
        return false;
    }
}
