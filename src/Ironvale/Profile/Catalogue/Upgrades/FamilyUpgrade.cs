namespace Ironvale.Profile.Catalogue;

/// <summary>A family whose items are all of one class.</summary>
public abstract class FamilyUpgrade<T> : FamilyUpgradeBase where T : ItemUpgradeBase
{
    public List<T> m_itemList { get; init; } = [];

    public override IItemUpgrade[] itemList => [.. m_itemList];

    /// <summary>The same family with these items, which stay linked as they are.</summary>
    public abstract FamilyUpgrade<T> With(List<T> items);
}
