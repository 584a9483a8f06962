namespace Ironvale.Garage;

/// <summary>Where the focus of keys and pads begins in the garage.</summary>
public enum enumInitialFocus
{
    defaultFocus,

    /// <summary>The button that chooses the vehicle.</summary>
    selectButton,

    /// <summary>The vehicles.</summary>
    selectTank,
}
