namespace Ironvale.Combat.Vehicles;

/// <summary>What roams within a rectangle, seen from above, or places units that do.</summary>
public interface IAreaBound
{
    Rect maxBound { get; set; }
}
