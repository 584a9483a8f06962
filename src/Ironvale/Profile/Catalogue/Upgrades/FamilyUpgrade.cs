namespace Ironvale.Profile.Catalogue;

/// <summary>A family, a group of items in the catalogue, whose items are all of one class.</summary>
public abstract class FamilyUpgrade<T> : FamilyUpgradeBase where T : ItemUpgradeBase
{
    public List<T> m_itemList { get; init; } = [];

    public override IItemUpgrade[] itemList => [.. m_itemList];

    /// <summary>
    /// Returns the same family with other items. Each item stays linked to the items that it requires, even to those that aren't
    /// in the new family.
    /// </summary>
    public abstract FamilyUpgrade<T> With(List<T> items);
}
