namespace Ironvale.Combat.Vehicles;

/// <summary>
/// An object that notices others within a range. The full range is <see cref="RangeView"/> × (1 + <see cref="addOnRangeView"/>).
/// </summary>
public interface IRangeView
{
    /// <summary>The base value in metres.</summary>
    float RangeView { get; set; }

    float addOnRangeView { get; set; }
}
