namespace Ironvale.Combat.Vehicles;

/// <summary>An object that notices others within a range. The full range is the base value times one plus the add-on.</summary>
public interface IRangeView
{
    /// <summary>The base value in metres.</summary>
    float RangeView { get; set; }

    float addOnRangeView { get; set; }
}
