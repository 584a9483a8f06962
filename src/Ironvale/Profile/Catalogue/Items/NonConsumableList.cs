namespace Ironvale.Profile.Catalogue;

/// <summary>All upgrades that stay.</summary>
public sealed class NonConsumableList(
    List<NonConsumableFamily> families) : ListFamily<NonConsumableFamily, NonConsumableItem>(families);
