namespace Ironvale.Profile.Catalogue;

/// <summary>The catalogue of boosters.</summary>
public sealed class ConsumableList(List<ConsumableFamily> families) : ListFamily<ConsumableFamily, ConsumableItem>(families);
