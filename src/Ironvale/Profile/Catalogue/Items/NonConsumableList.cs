namespace Ironvale.Profile.Catalogue;

/// <summary>The catalogue of permanent upgrades and equipment.</summary>
public sealed class NonConsumableList(
    List<NonConsumableFamily> families) : ListFamily<NonConsumableFamily, NonConsumableItem>(families);
