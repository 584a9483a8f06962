namespace Ironvale.Profile.Catalogue;

/// <summary>All boosters.</summary>
public sealed class ConsumableList(List<ConsumableFamily> families) : ListFamily<ConsumableFamily, ConsumableItem>(families);
