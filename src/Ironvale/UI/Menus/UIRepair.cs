namespace Ironvale.UI.Menus;

/// <summary>Shows the ways out for a vehicle that is too worn.</summary>
public sealed class UIRepair : Component
{
    [NotAuthored] public string tankID { get; set; } = "";

    /// <summary>Gets the vehicle that was repaired or chosen instead.</summary>
    [NotAuthored] public Action<string>? confirmAction { get; set; }

    /// <summary>Whether videos are offered as a price.</summary>
    [NotAuthored] public bool showVideo { get; set; }

    /// <summary>Whether another vehicle may be chosen instead.</summary>
    [NotAuthored] public bool showChonseVehicle { get; set; }
}
