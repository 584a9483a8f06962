namespace Ironvale.Profile.Catalogue;

/// <summary>Upgrades of vehicles, or one kind of equipment with its upgrades.</summary>
public sealed class NonConsumableFamily : FamilyUpgrade<NonConsumableItem>
{
    public override NonConsumableFamily With(List<NonConsumableItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };

    /// <summary>With copies of the items.</summary>
    public NonConsumableFamily Clone() => With([.. m_itemList.Select(static item => (NonConsumableItem)item.Clone()!)]);

    /// <summary>Takes items out and links the others anew. Only for a <see cref="Clone"/>: the catalogue is shared.</summary>
    public void RemoveItemUpgrade(params ReadOnlySpan<string> pItemIds)
    {
        foreach (var id in pItemIds)
            RemoveItemUpgrade(m_itemList, id);
        FillRef(m_itemList, FamilyType);
    }
}
