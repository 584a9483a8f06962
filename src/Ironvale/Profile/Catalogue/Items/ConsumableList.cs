namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of boosters, items that help the player for a limited time and are used up when they are started.
/// </summary>
public sealed class ConsumableList(List<ConsumableFamily> families) : ListFamily<ConsumableFamily, ConsumableItem>(families);
