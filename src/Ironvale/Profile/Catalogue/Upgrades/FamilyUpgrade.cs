namespace Ironvale.Profile.Catalogue;

/// <summary>A family, a group of items in the catalogue, whose items are all of one class.</summary>
public abstract class FamilyUpgrade<T> : FamilyUpgradeBase where T : ItemUpgradeBase
{
    public List<T> m_itemList { get; init; } = [];

    public override IItemUpgrade[] itemList => [.. m_itemList];

    /// <summary>Returns the same family with other items. Their links to the items that they need stay as they are.</summary>
    public abstract FamilyUpgrade<T> With(List<T> items);
}
