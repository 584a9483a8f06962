namespace Ironvale.Profile.Catalogue;

/// <summary>The upgrades of vehicles, or one kind of equipment with its upgrades.</summary>
public sealed class NonConsumableFamily : FamilyUpgrade<NonConsumableItem>
{
    public override NonConsumableFamily With(List<NonConsumableItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };

    /// <summary>Returns the same family with copies of its items.</summary>
    public NonConsumableFamily Clone() => With([.. m_itemList.Select(static item => (NonConsumableItem)item.Clone()!)]);

    /// <summary>
    /// Removes items, and links each remaining item again to the items that it requires. Call it only on a <see cref="Clone"/>,
    /// because the catalogue is shared.
    /// </summary>
    public void RemoveItemUpgrade(params ReadOnlySpan<string> pItemIds)
    {
        foreach (var id in pItemIds)
            RemoveItemUpgrade(m_itemList, id);
        FillRef(m_itemList, FamilyType);
    }
}
