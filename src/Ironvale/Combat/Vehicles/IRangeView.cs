namespace Ironvale.Combat.Vehicles;

/// <summary>Something that notices others within a range, which is the base value times one plus the add-on.</summary>
public interface IRangeView
{
    /// <summary>Metres.</summary>
    float RangeView { get; set; }

    float addOnRangeView { get; set; }
}
