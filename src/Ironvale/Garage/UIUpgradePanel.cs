namespace Ironvale.Garage;

/// <summary>The garage, where players look at vehicles, buy, equip, paint and choose them.</summary>
public sealed partial class UIUpgradePanel : Component
{
    /// <summary>The vehicle to begin with; empty for the player's own.</summary>
    [NotAuthored] public string InitialTankId { get; set; } = "";

    /// <summary>Gets the vehicle that the player chose.</summary>
    [NotAuthored] public Action<string>? ResultSelectedTanks { get; set; }

    /// <summary>Whether it was opened to choose a vehicle for a battle.</summary>
    [NotAuthored] public bool changeVehicle { get; set; }

    [NotAuthored] public enumInitialFocus selectInitialFocus { get; set; }

    /// <summary>Whether a choice leads back.</summary>
    [NotAuthored] public bool goBackWindowsWhenSelectTank { get; set; } = true;

    /// <summary>Vehicles that are shown although the catalogue has them switched off.</summary>
    [NotAuthored] public string[]? forceEnabled { get; set; }

    /// <summary>The only vehicles to show; empty for all.</summary>
    [NotAuthored] public string[]? showVehicles { get; set; }
}
