namespace Ironvale.Profile.Catalogue;

/// <summary>Boosters.</summary>
public sealed class ConsumableFamily : FamilyUpgrade<ConsumableItem>
{
    public override ConsumableFamily With(List<ConsumableItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };
}
