namespace Ironvale.Profile.Catalogue;

/// <summary>The family of all boosters.</summary>
public sealed class ConsumableFamily : FamilyUpgrade<ConsumableItem>
{
    public override ConsumableFamily With(List<ConsumableItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };
}
