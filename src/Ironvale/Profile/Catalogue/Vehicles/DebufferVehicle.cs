namespace Ironvale.Profile.Catalogue;

/// <summary>
/// What wear takes from a vehicle: curves from 0, as new, to 1, worn out, whose values are shares of the worst loss.
/// </summary>
public sealed record DebufferVehicle
{
    public Curve speed { get; init; } = new();

    public Curve armor { get; init; } = new();
}
