using Ironvale.Combat.Control;

namespace Ironvale.Combat.Ai;

/// <summary>Something that drives along a fixed line and doesn't stop, such as a train. Bots look out for it.</summary>
public interface ITraffic
{
    /// <summary>All that is on the map.</summary>
    static readonly List<ITraffic> s_All = [];

    /// <summary>
    /// Whether it comes over this place within a few seconds, or does so now. If so, <paramref name="aside"/> is the horizontal
    /// direction that leads off its line.
    /// </summary>
    bool ComesOver(Vector3 place, out Vector3 aside);
}
