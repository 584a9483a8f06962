namespace Ironvale.Profile.Catalogue;

/// <summary>
/// How wear weakens a vehicle. Each curve goes from 0 (as new) to 1 (worn out); its value is the share of the greatest possible
/// loss.
/// </summary>
public sealed record DebufferVehicle
{
    public Curve speed { get; init; } = new();

    public Curve armor { get; init; } = new();
}
