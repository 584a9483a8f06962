using Ironvale.Combat.Control;

namespace Ironvale.Combat.Ai;

/// <summary>Something that drives along a fixed line and doesn't stop, such as a train. Bots look out for it.</summary>
public interface ITraffic
{
    /// <summary>All trains and other such traffic on the map.</summary>
    static readonly List<ITraffic> s_All = [];

    /// <summary>
    /// Whether the train comes over a place within a few seconds, or is there now. If so, <paramref name="aside"/> is the
    /// horizontal direction that leads off its line.
    /// </summary>
    bool ComesOver(Vector3 place, out Vector3 aside);
}
