namespace Ironvale.Garage;

/// <summary>The control that has the focus first when the garage is used with a keyboard or gamepad.</summary>
public enum enumInitialFocus
{
    /// <summary>The first piece of equipment.</summary>
    defaultFocus,

    /// <summary>The button that chooses the vehicle.</summary>
    selectButton,

    /// <summary>
    /// The area in which the player goes from one vehicle to the next. Gamepads, which have bumpers for that, begin as with
    /// <see cref="defaultFocus"/>.
    /// </summary>
    selectTank,
}
