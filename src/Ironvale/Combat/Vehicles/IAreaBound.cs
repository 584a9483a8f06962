namespace Ironvale.Combat.Vehicles;

/// <summary>A unit that moves within a rectangle, seen from above, or a spawner that places such units.</summary>
public interface IAreaBound
{
    Rect maxBound { get; set; }
}
