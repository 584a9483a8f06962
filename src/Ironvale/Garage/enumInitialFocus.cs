namespace Ironvale.Garage;

/// <summary>The control that has the focus first when the garage is used with a keyboard or gamepad.</summary>
public enum enumInitialFocus
{
    defaultFocus,

    /// <summary>The button that chooses the vehicle.</summary>
    selectButton,

    /// <summary>The panel in which the player goes from one vehicle to the next.</summary>
    selectTank,
}
